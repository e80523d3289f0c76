import { addDays, type Day } from '../../shared/days';
import type { DaySet, SyncedProgression } from '../../shared/progression/document';
import { own } from '../../shared/read';

/** The focus that a day needs to count. */
export const STREAK_MIN_SECONDS = 900;
/** Earlier days count with a single session. */
const STREAK_CUTOFF_DATE: Day = '2026-07-06';

type Days = SyncedProgression['days'];

export function isStreakDay(days: Days, day: Day, frozen: DaySet): boolean {
  if (own(frozen, day)) return true;
  const record = own(days, day);
  if (!record) return false;
  return day < STREAK_CUTOFF_DATE ? record.sessions > 0 : record.focusSeconds >= STREAK_MIN_SECONDS;
}

/** Days in a row up to today, which cannot break the streak before it ends. */
export function currentStreak(days: Days, frozen: DaySet, timeOff: ReadonlySet<Day>, today: Day): number {
  const counts = (day: Day): boolean => isStreakDay(days, day, frozen) || timeOff.has(day);
  let day = counts(today) ? today : addDays(today, -1);
  let streak = 0;
  for (; counts(day); day = addDays(day, -1)) streak += 1;
  return streak;
}

export function longestStreak(days: Days, frozen: DaySet, timeOff: ReadonlySet<Day>): number {
  const focused = Object.keys(days).filter((day) => isStreakDay(days, day, frozen));
  const counted = [...new Set([...focused, ...Object.keys(frozen), ...timeOff])].sort();
  let longest = 0;
  let run = 0;
  let next = '';
  for (const day of counted) {
    run = day === next ? run + 1 : 1;
    longest = Math.max(longest, run);
    next = addDays(day, 1);
  }
  return longest;
}
