import { without } from '../../shared/maps';
import { frozenNow, settleBridge } from './bridge';
import type { ProgressionDocument } from './document';
import type { Growth, Instant } from './growth';
import { currentStreak, isStreakDay } from './streak';
import { declaredDates } from './timeOff/dates';

/** The streak as pages show it, with the freezes and the time off in force. */
export const streakNow = (document: ProgressionDocument, instant: Instant): number =>
  currentStreak(document.days, frozenNow(document, instant), declaredDates(document, instant.today), instant.today);

const countsToday = (document: ProgressionDocument, instant: Instant): boolean =>
  isStreakDay(document.days, instant.today, frozenNow(document, instant));

/**
 * Call it before focus is credited, and its answer afterwards: that tells when today begins to count and makes the
 * streak longer.
 */
export function watchStreak(growth: Growth): () => void {
  const { document, today } = growth;
  const counted = countsToday(document, growth);
  return () => {
    settleBridge(growth);
    if (counted || !countsToday(document, growth)) return;
    const streak = streakNow(document, growth);
    // A day off counted before anything was done on it.
    const opening = streakNow({ ...document, days: without(document.days, today) }, growth);
    if (streak > opening) growth.tell({ type: 'streakExtended', moment: { date: today, streak } });
  };
}
