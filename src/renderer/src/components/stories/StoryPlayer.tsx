/*
 * Plays the slides of one story, with the timer, pointer, keyboard and dots all moving the same
 * index. `useStoryTimer` owns that index and the pauses; the player draws the slide it points to
 * and passes its moves on to the tap zones, the keys and the slide's own actions. Being covered
 * stops the keys and is told to the timer. The tone of the current background is also written to
 * the document's root, for what lies outside the story.
 */
import { type PointerEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { StoryAction } from '../../../../shared/stories/document';
import type { Slide } from '../../../../shared/stories/slides';
import { usePageMark } from '../../pageMarks';
import { listen } from '../../store/connect/source';
import { useTovrin } from '../../store/index';
import { usePalette } from '../../usePalette';
import { useT } from '../../useT';
import { BackChevron } from '../kit/BackChevron';
import { IconButton } from '../kit/IconButton';
import { useWays } from '../panel/ways';
import { wayOn } from './destinations';
import { isHold } from './playing';
import { StoryBackdrop } from './StoryBackdrop';
import { StorySlideView } from './StorySlideView';
import { groundTone } from './tone';
import { useStoryScene, useStoryScenes } from './useStoryScene';
import { useStoryTimer } from './useStoryTimer';

interface StoryPlayerProps {
  id: string;
  slides: readonly Slide[];
  startAt: number;
  /** No newer page lies over it, and it is not on its way out. */
  front: boolean;
  /** It slides out, as it is. */
  leaving: boolean;
  onClose: () => void;
  onComplete: () => void;
}

/** Up to this size a slide covers the window; in a larger one it stands in the middle, upright. */
const COVER_MAX = { width: 768, height: 1024 };

export function StoryPlayer({ id, slides, startAt, front, leaving, onClose, onComplete }: StoryPlayerProps) {
  const t = useT();
  const ways = useWays();
  const stage = useRef<HTMLDivElement>(null);
  const bars = useRef<HTMLDivElement>(null);
  const { fit, bleed } = useFit(stage);
  // The hook stands first because it has to run on every render; behind `!front ||` it would
  // sometimes be skipped.
  const covered = useCovered() || !front;
  const timer = useStoryTimer(slides, { startAt, covered, bars, onComplete, onClose });
  const { index, paused, userPaused, setHold, next, prev } = timer;
  useKeys(!covered, { next, prev, close: onClose, pause: timer.toggleUserPause });

  useStoryScenes(slides);
  // Needs at least one slide and an index within the list, as the background is read from it at
  // once.
  const slide = slides[index] as Slide;
  const { background } = slide;
  const scene = useStoryScene(background);
  const { light } = usePalette();
  // Worked out anew once the scene has a url, since the ground under the words is another one
  // then.
  const tone = groundTone(background, { themeIsLight: light, sceneShown: scene.url !== undefined });
  // On its way out the page is no longer in front but still seen, so the tone stays until it has
  // gone. Under a newer page it is taken away.
  const named = front || leaving;
  // The title bar lies over it.
  useLayoutEffect(() => {
    if (!named) return;
    const { dataset } = document.documentElement;
    dataset.storyTone = tone;
    return () => {
      delete dataset.storyTone;
    };
  }, [tone, named]);

  const isLast = index === slides.length - 1;
  // Undefined means that the action leads nowhere from here.
  function actionOf(action: StoryAction): (() => void) | undefined {
    switch (action.kind) {
      case 'next':
        return next;
      case 'close':
        // On the last slide this takes the same path as tapping onwards, rather than leaving
        // directly.
        return isLast ? next : onClose;
      case 'url':
        return () => void window.api.app.openExternal(action.href);
      case 'openPage': {
        // The story and slide go along as the place that the user comes from.
        const go = wayOn(action, ways, { id, slide: index });
        return (
          go &&
          (() => {
            // Finishes the story before the page changes, while the player is still there.
            timer.finish();
            go();
          })
        );
      }
    }
  }

  // In a frame it is drawn twice: once around it, always held, and once inside, which pauses with
  // the story.
  const backdrop = (hold: boolean) => <StoryBackdrop bg={background} scene={scene} hold={hold} />;
  // The position is part of the key because slide ids may repeat within a story.
  const places = slides.map(({ id: name }, at) => ({ key: `${name} ${at}`, at }));
  // `undefined` leaves the attribute out; React would write `false` as the text "false", which a
  // selector for `data-held` still matches.
  return (
    <div ref={stage} className={`story is-${fit} bleeds-${bleed}`} data-tone={tone} data-held={paused || undefined}>
      {fit === 'frame' && (
        <div className="story-around" data-held aria-hidden="true">
          {backdrop(true)}
        </div>
      )}
      {/* A press of the pointer leaves the keyboard where it is: the space bar goes on pausing. */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: nothing is pressed here itself. */}
      <div className="story-frame" onMouseDown={(event) => event.preventDefault()}>
        <div className="story-ground">{backdrop(paused)}</div>
        <TapZone side="back" label={t('stories.prev')} onTap={prev} onHold={setHold} />
        <TapZone side="on" label={t('stories.next')} onTap={next} onHold={setHold} />
        <div className="story-slide" aria-live="polite">
          <div key={`${slide.id} ${index}`} className="story-parts">
            <StorySlideView slide={slide} active={!paused} actionOf={actionOf} />
          </div>
        </div>
        <div className="story-reel no-drag">
          <BackChevron title={t('common.close')} onClick={onClose} />
          <div ref={bars} className="story-bars" aria-hidden="true">
            {places.map(({ key, at }) => (
              <i key={key} className={at < index ? 'is-seen' : at === index ? 'is-here' : ''} />
            ))}
          </div>
          <IconButton
            label={t(userPaused ? 'stories.resume' : 'stories.pause')}
            icon={userPaused ? 'focus_now' : 'pause'}
            onClick={timer.toggleUserPause}
          />
        </div>
        <div className="story-foot">
          {/* A user who looks for a slide is given the time to. */}
          <div className="story-dots" onPointerEnter={() => setHold(true)} onPointerLeave={() => setHold(false)}>
            {places.map(({ key, at }) => (
              <button
                key={key}
                type="button"
                aria-label={t('stories.slideOf', { n: at + 1, total: slides.length })}
                aria-current={at === index ? 'step' : undefined}
                onClick={() => timer.jump(at)}
              />
            ))}
          </div>
          <p className={paused && front ? '' : 'invisible'}>{t('stories.paused')}</p>
        </div>
      </div>
    </div>
  );
}

interface TapZoneProps {
  side: 'back' | 'on';
  label: string;
  onTap: () => void;
  onHold: (on: boolean) => void;
}

/** A short press turns the slide, a long one holds it for as long as it lasts. */
function TapZone({ side, label, onTap, onHold }: TapZoneProps) {
  // When the press began; null while no pointer is down.
  const since = useRef<number | null>(null);
  const press = (event: PointerEvent) => {
    // Other buttons leave `since` null, so their release does nothing either.
    if (event.button !== 0) return;
    // Without the capture, a pointer let go outside the button would never report here and the
    // story would stay held.
    event.currentTarget.setPointerCapture(event.pointerId);
    since.current = performance.now();
    onHold(true);
  };
  // A cancelled press ends the hold but turns nothing. The click that follows an ordinary release
  // has a `detail` of 1 or more and is passed over below, so one press turns one slide.
  const release = (turns: boolean) => {
    const began = since.current;
    since.current = null;
    if (began === null) return;
    // Ends the hold before turning, so that the next slide does not start out held.
    onHold(false);
    if (turns && !isHold(performance.now() - began)) onTap();
  };
  return (
    <button
      type="button"
      className={`story-zone is-${side}`}
      aria-label={label}
      onPointerDown={press}
      onPointerUp={() => release(true)}
      onPointerCancel={() => release(false)}
      // By the keyboard or a screen reader: no pointer was down.
      onClick={({ detail }) => detail === 0 && onTap()}
    />
  );
}

/** Nobody sees the window, or something has to be answered first. */
function useCovered(): boolean {
  // The event tells only of changes, so the first value is read directly.
  const [hidden, setHidden] = useState(document.hidden);
  useEffect(() => listen(document, 'visibilitychange', () => setHidden(document.hidden)), []);
  // The story counts as open itself.
  const asked = useTovrin((state) => state.modalOpen > 1 || state.bottomSheetCount > 0);
  // The mark's hook goes first for the same reason: hooks must not be short-circuited.
  return usePageMark('data-unseen') || hidden || asked;
}

function useFit(stage: { current: HTMLElement | null }) {
  const [size, setSize] = useState({ width: 0, height: 0 });
  // Measured before the first paint; the starting size of 0 by 0 would count as `cover` and flash
  // in a large window.
  useLayoutEffect(() => {
    const { current: box } = stage;
    if (!box) return;
    const measure = () => setSize({ width: box.clientWidth, height: box.clientHeight });
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(box);
    return () => observer.disconnect();
  }, [stage]);
  const { width, height } = size;
  // Both limits must hold: 768 by 1024 covers, 800 by 1000 gets a frame. The bleed compares with 9
  // / 16 = 0.5625: 800 / 1000 = 0.8 gives `x`, 400 / 800 = 0.5 gives `y`. A height of 0 is taken
  // as 1, so there is no division by zero.
  return {
    fit: width <= COVER_MAX.width && height <= COVER_MAX.height ? 'cover' : 'frame',
    bleed: width / Math.max(height, 1) > 9 / 16 ? 'x' : 'y',
  } as const;
}

interface Moves {
  next: () => void;
  prev: () => void;
  close: () => void;
  pause: () => void;
}

/** Menus and fields have keys of their own. */
const TAKES_KEYS = '[role="menu"], [role="dialog"], input, textarea, select';

function useKeys(active: boolean, moves: Moves): void {
  const latest = useRef(moves);
  // Renewed on each render, so the one listener works with the current slide and need not be
  // attached again.
  latest.current = moves;
  useEffect(() => {
    if (!active) return;
    return listen(window, 'keydown', (event) => {
      const press = event as KeyboardEvent;
      // An event sent to the window itself has no element to ask.
      const target = press.target instanceof Element ? press.target : null;
      const { altKey, ctrlKey, metaKey, key } = press;
      // Shortcuts with a modifier belong to the system or the program, and a key that somebody has
      // already handled is not used twice.
      if (altKey || ctrlKey || metaKey || press.defaultPrevented || target?.closest(TAKES_KEYS)) return;
      const { next, prev, close, pause } = latest.current;
      if (key === 'ArrowRight') next();
      if (key === 'ArrowLeft') prev();
      // An open menu hears of it too, and closes instead.
      if (key === 'Escape') setTimeout(() => press.defaultPrevented || close());
      // A button that the keyboard has reached is pressed by it.
      if ((key === ' ' || key === 'Spacebar') && !target?.closest('button, a')) {
        // Keeps the space bar from scrolling. This goes for repeats too, but only the first press
        // pauses, or holding the key would switch back and forth.
        press.preventDefault();
        if (!press.repeat) pause();
      }
    });
  }, [active]);
}
