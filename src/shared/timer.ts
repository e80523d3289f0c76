import type { Day } from './days';

/** The longest planned length that a focus block may grow to. */
export const STRANGER_BLOCK_MAX_MINUTES = 180;

export type TimerKind = 'focus' | 'break';

/** A part of a period that ran without a rest, in seconds, and when it ended. */
export interface Stretch {
  seconds: number;
  until: number;
}

/** The state of the timer, as it shows it. `startedAt` is there only while a period is open. */
export interface TimerSnapshot {
  kind: TimerKind | null;
  /** Whole seconds. */
  remaining: number;
  total: number;
  /** True also while the computer sleeps. */
  isRunning: boolean;
  startedAt?: number;
  /** Seconds of the open focus that are unsorted focus, or a task's, already; absent where there are none. */
  banked?: number;
  /** What ran before the last pause or sleep; absent where there was none. */
  stretches?: readonly Stretch[];
}

/** The part of the open period that has run, in seconds. */
export const satSeconds = ({ total, remaining }: Pick<TimerSnapshot, 'total' | 'remaining'>) =>
  Math.max(0, total - remaining);

/** Whole minutes. */
export interface BreakSuggestion {
  type: 'short' | 'long';
  suggested: number;
  min: number;
  max: number;
}

/** The part of a focus that was sat before the last local midnight, in seconds, and the day on which that was. */
export interface SatBefore {
  beforeMidnight: number;
  dayBefore: Day;
}

/** A focus whose program did not live to its end, as far as it had come. */
export interface RecoveredFocus extends SatBefore {
  startedAt?: number;
  seconds: number;
}

export interface FocusComplete extends SatBefore {
  seconds: number;
  suggestion: BreakSuggestion;
  /** The part that has become unsorted focus, or a task's, while it ran; absent where there is none. */
  banked?: number;
}
