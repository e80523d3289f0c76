import type { Slide } from '../../../../shared/stories/slides';

/**
 * Where a story stands. Each move answers a new state.
 *
 *             the time of the last slide is up
 *   playing ─────────────────────────────────▶ done: it stays open, and no slide turns by itself any more
 *     ▲ │
 *     │ ▼ held, paused by the reader, or not in front
 *   paused
 */
export interface StoryPlayState {
  index: number;
  /** Milliseconds on this slide. */
  elapsed: number;
  paused: boolean;
  /** It has been played to its end. Stays so. */
  done: boolean;
}

type Timed = readonly Pick<Slide, 'ms'>[];

interface Step {
  state: StoryPlayState;
  /** The reader has gone on past the end. */
  close: boolean;
}

/** A press from this long on holds the story; a shorter one turns the slide. */
const HOLD_MS = 220;
export const isHold = (pressMs: number): boolean => pressMs >= HOLD_MS;

export const initialState = (index = 0): StoryPlayState => ({
  index: Math.max(0, Math.trunc(index)),
  elapsed: 0,
  paused: false,
  done: false,
});

const timeOf = (slides: Timed, index: number): number => slides[index]?.ms ?? 0;

export function advance(state: StoryPlayState, slides: Timed, manual: boolean): Step {
  const last = slides.length - 1;
  if (state.index < last) return { state: { ...state, index: state.index + 1, elapsed: 0 }, close: false };
  return { state: { ...state, index: last, elapsed: timeOf(slides, last), done: true }, close: manual };
}

/** The first slide begins again. */
export const back = (state: StoryPlayState): StoryPlayState => ({
  ...state,
  index: Math.max(0, state.index - 1),
  elapsed: 0,
});

export const goTo = (state: StoryPlayState, slides: Timed, index: number): StoryPlayState => ({
  ...state,
  index: Math.max(0, Math.min(slides.length - 1, index)),
  elapsed: 0,
});

/** However long it was, one slide at most goes by. */
export function tick(state: StoryPlayState, slides: Timed, dt: number): StoryPlayState {
  if (state.paused || state.done || dt <= 0) return state;
  const elapsed = state.elapsed + dt;
  return elapsed < timeOf(slides, state.index) ? { ...state, elapsed } : advance(state, slides, false).state;
}

export const progress = ({ index, elapsed }: StoryPlayState, slides: Timed): number =>
  Math.min(1, Math.max(0, elapsed / (timeOf(slides, index) || 1)));
