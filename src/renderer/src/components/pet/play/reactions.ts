import type { Emotion } from '../../../../../shared/pet/look';
import { reducedMotion } from '../../kit/motion';
import {
  dragPose,
  elasticBound,
  farOrigin,
  onBody,
  onCheek,
  type PetPose,
  pokePeak,
  poseToTransform,
  REDUCED_HINT,
  REST,
  type Spot,
  scalePose,
  settleKeyframes,
  TAP_PEAKS,
  TICKLE_PEAK,
  tapKeyframes,
  tickleKeyframes,
} from './poses';

/**
 * The pet answers the pointer like a soft toy.
 *
 *              held for 180 ms              moves by more than 6 px
 *   pressed ───────────────────▶ poking ────────────────────────────▶ dragging
 *      │ let go                     │ let go                             │ let go
 *      ▼                            ▼                                    ▼
 *   a tap; the third soon          springs back                         springs back
 *   after the others tickles
 *
 * A press that moves at once is a drag at once. During a focus all is smaller and slower, and shows on no face.
 */

const TICKLE_TAPS = 3;
const TICKLE_WINDOW_MS = 1500;
const HOLD_MS = 180;
const DRAG_THRESHOLD_PX = 6;
const FOCUS_AMPLITUDE = 0.45;
const FOCUS_DURATION = 1.7;
const FOCUS_BLUSH = 0.35;
const TAP_MS = 620;
const TICKLE_MS = 760;
const POKE_PRESS_MS = 150;
const POKE_SETTLE_MS = 560;
const DRAG_SETTLE_MS = 640;
const REDUCED_MS = 220;
const REDUCED_ACCENT_MS = 420;
/** A face lasts no longer than this, however long the pet is held. */
const POKE_ACCENT_MS = 4000;
const DRAG_ACCENT_MS = 8000;
const CALM_DOWN_MS = 260;
/** How far it can be pulled, by the shorter side of its box. */
const REACH = 0.3;
/** The body is heavier than a cheek. */
const BODY_WEIGHT = 0.6;
const FEET = '50% 88%';
const CENTER = '50% 50%';

type Kind = 'tap' | 'tickle' | 'poke' | 'cheek-drag' | 'body-drag';
const BLUSH: Readonly<Record<Kind, number>> = { 'cheek-drag': 0.9, tickle: 0.75, tap: 0.45, poke: 0.3, 'body-drag': 0 };
const FACE: Partial<Record<Kind, Emotion>> = { tap: 'delighted', tickle: 'laugh' };

interface Gesture extends Spot {
  pointer: number;
  x: number;
  y: number;
  /** In pixels. */
  reach: number;
  phase: 'pressed' | 'poking' | 'dragging';
  /** In which it is held, around `origin`. */
  pose: PetPose;
  origin: string;
}

export interface Accent {
  face?: Emotion;
  /** 0 to 1. */
  blush: number;
}
export const NO_ACCENT: Accent = { blush: 0 };

interface ReactionOptions {
  /** A focus is open. */
  calm: boolean;
  isTired: () => boolean;
  /** Hears how the pet takes it. */
  onAccent: (accent: Accent) => void;
}

/** Lets the element around the pet react; returns the function that ends it and eases the pet back to rest. */
export function reactToPointer(element: HTMLElement, { calm, isTired, onAccent }: ReactionOptions): () => void {
  const { style } = element;
  const amplitude = calm ? FOCUS_AMPLITUDE : 1;
  const lasting = (ms: number) => (calm ? Math.round(ms * FOCUS_DURATION) : ms);

  let gesture: Gesture | undefined;
  let running: Animation | undefined;
  let hold: ReturnType<typeof setTimeout> | undefined;
  let fade: ReturnType<typeof setTimeout> | undefined;
  let taps: number[] = [];
  let lastVariant = -1;

  function stop(): void {
    running?.cancel();
    running = undefined;
  }
  function clear(): void {
    for (const property of ['transform', 'transform-origin', 'will-change']) style.removeProperty(property);
  }
  function play(frames: Keyframe[], duration: number, origin?: string): void {
    stop();
    // Left on the element, the pose of a drag would be back as soon as a press cuts this off.
    style.removeProperty('transform');
    if (origin) style.transformOrigin = origin;
    running = element.animate(frames, { duration, easing: 'ease-out', fill: 'forwards' });
    running.onfinish = () => {
      clear();
      stop();
    };
  }

  function accent(kind: Kind, ms: number): void {
    clearTimeout(fade);
    const blush = calm ? Math.min(BLUSH[kind], FOCUS_BLUSH) : BLUSH[kind];
    onAccent(isTired() ? NO_ACCENT : { face: calm ? undefined : FACE[kind], blush });
    fade = setTimeout(onAccent, ms, NO_ACCENT);
  }
  function answer(kind: Kind, frames: Keyframe[], ms: number, origin: string): void {
    const reduced = reducedMotion();
    if (reduced) play(REDUCED_HINT, REDUCED_MS, CENTER);
    else play(frames, lasting(ms), origin);
    accent(kind, reduced ? REDUCED_ACCENT_MS : lasting(ms));
  }

  function poke(): void {
    if (gesture?.phase !== 'pressed') return;
    gesture.phase = 'poking';
    gesture.pose = scalePose(pokePeak(gesture), amplitude);
    gesture.origin = farOrigin(gesture);
    stop();
    style.transformOrigin = gesture.origin;
    const frames = [REST, gesture.pose].map((pose) => ({ transform: poseToTransform(pose) }));
    // It stays dented for as long as it is pressed.
    running = element.animate(frames, { duration: POKE_PRESS_MS, easing: 'ease-out', fill: 'forwards' });
    accent('poke', POKE_ACCENT_MS);
  }

  function tickle(): void {
    taps = [];
    const peak = scalePose(TICKLE_PEAK, amplitude);
    answer('tickle', tickleKeyframes(peak, calm), TICKLE_MS, FEET);
  }
  function tap(): void {
    const drawn = Math.floor(Math.random() * TAP_PEAKS.length);
    lastVariant = drawn === lastVariant ? (drawn + 1) % TAP_PEAKS.length : drawn;
    const peak = scalePose(TAP_PEAKS[lastVariant] ?? REST, amplitude);
    answer('tap', tapKeyframes(peak, calm), TAP_MS, FEET);
  }

  const spotOf = ({ clientX, clientY }: PointerEvent) => {
    const box = element.getBoundingClientRect();
    const [width, height] = [box.width || 1, box.height || 1];
    return { nx: (clientX - box.x) / width, ny: (clientY - box.y) / height, reach: REACH * Math.min(width, height) };
  };

  function onPointerDown(event: PointerEvent): void {
    if (gesture || (event.pointerType === 'mouse' && event.button !== 0)) return;
    const spot = spotOf(event);
    if (!onBody(spot)) return;
    const { pointerId: pointer, clientX: x, clientY: y } = event;
    gesture = { ...spot, pointer, x, y, phase: 'pressed', pose: REST, origin: CENTER };
    try {
      element.setPointerCapture(pointer);
    } catch {
      // The pointer may be gone already.
    }
    style.cursor = 'grabbing';
    style.willChange = 'transform';
    stop();
    if (!reducedMotion()) hold = setTimeout(poke, HOLD_MS);
  }

  function onPointerMove(event: PointerEvent): void {
    if (!gesture) style.cursor = onBody(spotOf(event)) ? 'grab' : 'default';
    if (gesture?.pointer !== event.pointerId) return;
    const { reach } = gesture;
    const [dx, dy] = [event.clientX - gesture.x, event.clientY - gesture.y];
    const cheek = onCheek(gesture);
    if (gesture.phase !== 'dragging') {
      if (Math.hypot(dx, dy) <= DRAG_THRESHOLD_PX) return;
      clearTimeout(hold);
      gesture.phase = 'dragging';
      gesture.origin = cheek ? farOrigin(gesture) : CENTER;
      style.transformOrigin = gesture.origin;
      accent(cheek ? 'cheek-drag' : 'body-drag', DRAG_ACCENT_MS);
    }
    if (reducedMotion()) return;
    stop();
    const bound = (way: number) => elasticBound(way, reach);
    gesture.pose = dragPose(bound(dx), bound(dy), reach, (cheek ? 1 : BODY_WEIGHT) * amplitude);
    style.transform = poseToTransform(gesture.pose);
  }

  function onPointerUp({ pointerId }: PointerEvent): void {
    if (gesture?.pointer !== pointerId) return;
    const { phase, pose, origin } = gesture;
    const cheek = onCheek(gesture);
    gesture = undefined;
    clearTimeout(hold);
    style.cursor = 'grab';
    const frames = settleKeyframes(pose, calm);
    if (phase === 'pressed') {
      const now = performance.now();
      taps = [...taps, now].filter((at) => now - at <= TICKLE_WINDOW_MS);
      if (taps.length < TICKLE_TAPS) tap();
      else tickle();
    } else if (phase === 'poking') answer('poke', frames, POKE_SETTLE_MS, origin);
    else answer(cheek ? 'cheek-drag' : 'body-drag', frames, DRAG_SETTLE_MS, origin);
  }

  // A finger that pulls the pet does not scroll the page.
  style.touchAction = 'none';
  const ended = new AbortController();
  const { signal } = ended;
  element.addEventListener('pointerdown', onPointerDown, { signal });
  element.addEventListener('pointermove', onPointerMove, { signal });
  element.addEventListener('pointerup', onPointerUp, { signal });
  element.addEventListener('pointercancel', onPointerUp, { signal });
  return () => {
    ended.abort();
    clearTimeout(hold);
    clearTimeout(fade);
    onAccent(NO_ACCENT);
    const { transform, transformOrigin } = getComputedStyle(element);
    stop();
    clear();
    style.removeProperty('cursor');
    style.removeProperty('touch-action');
    if (!transform || transform === 'none') return;
    const frames = [transform, 'none'].map((transform) => ({ transform, transformOrigin }));
    element.animate(frames, { duration: CALM_DOWN_MS, easing: 'ease-out' });
  };
}
