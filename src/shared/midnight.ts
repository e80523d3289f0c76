import { type Day, dayOf, startOfDay } from './days';
import { clamp } from './read';
import { type SatBefore, type Stretch, satSeconds, type TimerSnapshot } from './timer';

/**
 * The part of a focus that was sat before the day of `now` began, however long it rested since, and on which day. What the
 * stretches leave of its `seconds` was sat last, just now unless it ended earlier.
 */
export function splitAtMidnight(
  seconds: number,
  stretches: readonly Stretch[],
  now: number,
  zone: string,
  endedAt = now,
): SatBefore {
  const midnight = startOfDay(dayOf(now, zone), zone);
  const known = stretches.reduce((sum, stretch) => sum + stretch.seconds, 0);
  let before = 0;
  let lastAt = midnight - 1;
  for (const stretch of [...stretches, { seconds: Math.max(0, seconds - known), until: endedAt }]) {
    const early = clamp(stretch.seconds - (stretch.until - midnight) / 1000, 0, stretch.seconds);
    if (early > 0) lastAt = Math.min(stretch.until, midnight - 1);
    before += early;
  }
  return { beforeMidnight: Math.min(seconds, Math.round(before)), dayBefore: dayOf(lastAt, zone) };
}

/** What has not been paid yet of a focus, from its start on, for the day on which it was sat: today where none is named. */
export function unpaidParts(
  seconds: number,
  paid: number,
  { beforeMidnight = 0, dayBefore }: Partial<SatBefore>,
): { seconds: number; day?: Day }[] {
  const parts = [
    { seconds: seconds - Math.max(beforeMidnight, paid) },
    { seconds: beforeMidnight - paid, day: dayBefore },
  ];
  return parts.filter((part) => part.seconds > 0);
}

/** The seconds that the running focus adds to today. */
export function liveTodaySeconds(timer: TimerSnapshot | null, now: number, zone: string): number {
  if (timer?.kind !== 'focus' || !timer.isRunning) return 0;
  const sat = satSeconds(timer);
  return sat - splitAtMidnight(sat, timer.stretches ?? [], now, zone).beforeMidnight;
}
