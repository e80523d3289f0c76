import { useEffect, useState } from 'react';
import type { Day } from '../../../../shared/days';

/** A task of a past day, by its place in it. */
export interface PastPlace {
  date: Day;
  taskIndex: number;
}

/** By then its day has opened. */
const OPENED_MS = 340;
const SHOWN_MS = 3000;

/** Leads the user to a task, once the days are there: its day opens, and for a moment the task is the answer. */
export function useReveal(place: PastPlace | undefined, ready: boolean, open: (date: Day) => void): PastPlace | null {
  const [shown, setShown] = useState<PastPlace | null>(null);
  const { date, taskIndex = 0 } = place ?? {};
  useEffect(() => {
    if (!ready || date === undefined) return;
    open(date);
    const timers = [setTimeout(setShown, OPENED_MS, { date, taskIndex }), setTimeout(setShown, SHOWN_MS, null)];
    return () => timers.forEach(clearTimeout);
  }, [date, taskIndex, ready, open]);
  return shown;
}
