import type { Day } from '../../../../shared/days';
import type { PastDay } from '../history/pastDays';

/** Past days on which something was done, for the dots below them. */
export interface Worked {
  done: ReadonlySet<Day>;
  free: ReadonlySet<Day>;
}

export function workedDays(past: readonly PastDay[]): Worked {
  const on = (holds: (day: PastDay) => boolean) => new Set(past.filter(holds).map(({ date }) => date));
  return {
    done: on(({ tasks }) => tasks.some((task) => task.done || task.chunks.some(({ done }) => done))),
    free: on(({ freeFocusSeconds }) => freeFocusSeconds > 0),
  };
}
