import { dayOf, startOfDay } from '../../shared/days';

/** The part of a focus that lay before the day of `now` began. A focus that sat paused over a night lay there whole. */
export function secondsBeforeMidnight(seconds: number, startedAt: number, now: number, zone: string): number {
  const midnight = startOfDay(dayOf(now, zone), zone);
  return startedAt > 0 && startedAt < midnight ? Math.min(seconds, Math.round((midnight - startedAt) / 1000)) : 0;
}
