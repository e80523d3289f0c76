import { type RefObject, useEffect, useState } from 'react';
import { reducedMotion } from '../../kit/motion';

/** How far the eyes go, in the box of the free skin. */
const MAX_X = 11;
const MAX_Y = 7;
/** How far from its middle the pet notices the pointer, by its own width and height. */
const REACH_X = 1;
const REACH_Y = 0.85;
/** From this share of the reach on, the eyes go as far as they can. */
const RAMP = 0.5;
/** Of what is left, in each frame. */
const LERP = 0.2;
const ARRIVED = 0.05;

interface Point {
  x: number;
  y: number;
}
const AHEAD: Point = { x: 0, y: 0 };

/** Where the eyes go for a pointer there; null when it is out of reach. */
export function lookTo(pointer: Point, box: DOMRectReadOnly, shape: 'oval' | 'circle'): Point | null {
  const x = (pointer.x - box.x - box.width / 2) / (REACH_X * box.width);
  const y = (pointer.y - box.y - box.height / 2) / (shape === 'circle' ? REACH_X * box.width : REACH_Y * box.height);
  const far = Math.hypot(x, y);
  if (far > 1) return null;
  const strength = Math.min(1, far / RAMP);
  const angle = Math.atan2(y, x);
  return { x: Math.cos(angle) * strength * MAX_X, y: Math.sin(angle) * strength * MAX_Y };
}

interface GazeOptions {
  enabled: boolean;
  /** It looks straight ahead for now. */
  paused?: boolean;
  shape: 'oval' | 'circle';
}

/**
 * The pet's eyes follow the pointer while it is near, and drift back when it has gone. Each step goes straight to the
 * element, where the drawing finds it; React hears only whether they follow.
 */
export function usePetGaze(pet: RefObject<HTMLElement | null>, { enabled, paused = false, shape }: GazeOptions) {
  const [engaged, setEngaged] = useState(false);
  const [gaze] = useState(() => createGaze(pet, setEngaged));
  useEffect(() => {
    if (!enabled || paused || reducedMotion()) return;
    const follow = (event: PointerEvent) => {
      const box = pet.current?.getBoundingClientRect();
      if (!box) gaze.aim(null);
      else if (box.width > 0 && box.height > 0) gaze.aim(lookTo(event, box, shape));
    };
    const leave = () => gaze.aim(null);
    const ended = new AbortController();
    const { signal } = ended;
    window.addEventListener('pointermove', follow, { passive: true, signal });
    document.documentElement.addEventListener('pointerleave', leave, { signal });
    window.addEventListener('blur', leave, { signal });
    return () => {
      ended.abort();
      leave();
    };
  }, [gaze, pet, enabled, paused, shape]);
  useEffect(() => gaze.end, [gaze]);
  return engaged;
}

function createGaze(pet: RefObject<HTMLElement | null>, onEngaged: (engaged: boolean) => void) {
  let near = false;
  let target = AHEAD;
  let at = AHEAD;
  let frame: number | undefined;

  function step(): void {
    const next = { x: at.x + LERP * (target.x - at.x), y: at.y + LERP * (target.y - at.y) };
    const arrived = Math.abs(target.x - next.x) <= ARRIVED && Math.abs(target.y - next.y) <= ARRIVED;
    at = arrived ? target : next;
    pet.current?.style.setProperty('--look-x', `${at.x.toFixed(2)}px`);
    pet.current?.style.setProperty('--look-y', `${at.y.toFixed(2)}px`);
    frame = arrived ? undefined : requestAnimationFrame(step);
    if (arrived && !near) onEngaged(false);
  }
  return {
    /** With null the eyes go back to the middle. */
    aim(to: Point | null): void {
      near = to !== null;
      target = to ?? AHEAD;
      if (near) onEngaged(true);
      frame ??= requestAnimationFrame(step);
    },
    end(): void {
      if (frame !== undefined) cancelAnimationFrame(frame);
    },
  };
}
