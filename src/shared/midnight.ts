import { dayOf, startOfDay } from './days';
import { satSeconds, type TimerSnapshot } from './timer';

/** The part of a focus that lay before the day of `now` began. A focus that sat paused over a night lay there whole. */
export function secondsBeforeMidnight(seconds: number, startedAt: number, now: number, zone: string): number {
  const midnight = startOfDay(dayOf(now, zone), zone);
  return startedAt > 0 && startedAt < midnight ? Math.min(seconds, Math.round((midnight - startedAt) / 1000)) : 0;
}

/** The seconds that the running focus adds to today. */
export function liveTodaySeconds(timer: TimerSnapshot | null, now: number, zone: string): number {
  if (timer?.kind !== 'focus' || !timer.isRunning) return 0;
  const elapsed = satSeconds(timer);
  return elapsed - secondsBeforeMidnight(elapsed, timer.startedAt ?? 0, now, zone);
}
