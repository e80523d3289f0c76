import { listeners } from '../../lib/listeners';
import type { TimerKind } from '../../shared/timer';
import type { PomodoroEngine } from '../timer/engine';

/** The period as others are told of it: they count down by themselves. */
export interface Period {
  kind: TimerKind | null;
  isRunning: boolean;
  /** In milliseconds; null while nothing runs. */
  endsAt: number | null;
  /** In seconds. */
  remaining: number;
}

export interface TimerWatch {
  now(): Period;
  /** Told when a period begins, pauses, goes on, ends, or will end at another time. */
  onChange(listener: (period: Period) => void): () => void;
}

/** From tick to tick the end moves by a second, as whole seconds are counted. */
const JITTER_MS = 3_000;

/** Whether a period ends at another time than was said. */
export const hasMoved = (one: number | null, other: number | null): boolean =>
  Math.abs((one ?? 0) - (other ?? 0)) > JITTER_MS;

/** Looks at the timer only while somebody wants to know. */
export function createTimerWatch({ engine }: { engine: Pick<PomodoroEngine, 'snapshot' | 'onState'> }): TimerWatch {
  const changes = listeners<[period: Period]>();
  let last: Period | undefined;
  let end: (() => void) | undefined;

  function now(): Period {
    const { kind, isRunning, remaining } = engine.snapshot();
    return { kind, isRunning, remaining, endsAt: isRunning ? Date.now() + remaining * 1000 : null };
  }
  function look(): void {
    const period = now();
    const isNews =
      !last || last.kind !== period.kind || last.isRunning !== period.isRunning || hasMoved(last.endsAt, period.endsAt);
    if (!isNews) return;
    last = period;
    changes.call(period);
  }
  return {
    now,
    onChange(listener) {
      if (changes.size === 0) {
        last = now();
        end = engine.onState(look);
      }
      const remove = changes.add(listener);
      return () => {
        remove();
        if (changes.size > 0) return;
        end?.();
        end = undefined;
      };
    },
  };
}
