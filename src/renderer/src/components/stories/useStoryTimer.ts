import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { Slide } from '../../../../shared/stories/slides';
import { useReducedMotion } from '../../pageMarks';
import { advance, back, goTo, initialState, progress, type StoryPlayState, tick } from './playing';

const TICK_MS = 60;

interface Options {
  startAt: number;
  /** Something else is in front, or nobody sees the window. */
  covered: boolean;
  /** Carries `--seen`, how far the slide has played: that is all that the clock changes while a slide stays. */
  bars: RefObject<HTMLElement | null>;
  /** Once, when it has been played or turned to its end, or has led the reader on. */
  onComplete: () => void;
  onClose: () => void;
}

/** Plays the slides of one story, for as long as it is shown. */
export function useStoryTimer(slides: readonly Slide[], options: Options) {
  const { covered, bars } = options;
  const still = useReducedMotion();
  const [held, setHold] = useState(false);
  const [userPaused, setUserPaused] = useState(false);
  const paused = held || userPaused || covered;

  const [shown, setShown] = useState<StoryPlayState>(() => goTo(initialState(), slides, Math.trunc(options.startAt)));
  /** The same, with the time that has gone by since it was drawn. */
  const now = useRef(shown);
  const latest = useRef(options);
  latest.current = options;
  const completed = useRef(false);

  const paint = () => bars.current?.style.setProperty('--seen', `${still ? 1 : progress(now.current, slides)}`);
  function become(next: StoryPlayState): void {
    const before = now.current;
    now.current = next;
    if (next.index !== before.index || next.done !== before.done) setShown(next);
    paint();
  }
  function complete(): void {
    if (!completed.current) latest.current.onComplete();
    completed.current = true;
  }
  useLayoutEffect(paint);

  // biome-ignore lint/correctness/useExhaustiveDependencies: what it calls reads everything anew.
  useEffect(() => {
    now.current = { ...now.current, paused };
    if (paused || shown.done || still) return;
    let last = performance.now();
    const clock = setInterval(() => {
      const at = performance.now();
      become(tick(now.current, slides, at - last));
      last = at;
      if (now.current.done) complete();
    }, TICK_MS);
    return () => clearInterval(clock);
  }, [paused, shown.done, still, slides]);

  return {
    index: shown.index,
    paused,
    userPaused,
    setHold,
    toggleUserPause: () => setUserPaused((is) => !is),
    next() {
      const { state, close } = advance(now.current, slides, true);
      become(state);
      if (!close) return;
      complete();
      latest.current.onClose();
    },
    prev: () => become(back(now.current)),
    jump: (index: number) => become(goTo(now.current, slides, index)),
    /** It has led the reader on. */
    finish() {
      become({ ...now.current, done: true });
      complete();
    },
  };
}
