import { addDays, type Day } from '../../shared/days';
import { without } from '../../shared/maps';
import type { DaySet } from '../../shared/progression/document';
import { own } from '../../shared/read';
import { registerDay } from './bond';
import type { ProgressionDocument } from './document';
import { availableFreezes, FREEZE_MAX } from './freezes';
import type { Growth, Instant } from './growth';
import { isStreakDay } from './streak';
import { timeOffDates } from './timeOff/dates';

/** The frozen days with the one or two missed days before today, if freezes can carry the streak over all of them. */
function bridgeMissedDays(document: ProgressionDocument, today: Day): DaySet {
  const { days, frozenDays } = document;
  const timeOff = timeOffDates(document, today);
  const counts = (day: Day): boolean => isStreakDay(days, day, frozenDays) || timeOff.has(day);
  const gap: Day[] = [];
  let day = addDays(today, -1);
  for (; gap.length < FREEZE_MAX && !counts(day); day = addDays(day, -1)) gap.push(day);
  if (gap.length === 0 || !counts(day) || gap.length > availableFreezes(document, frozenDays)) return frozenDays;
  return { ...frozenDays, ...Object.fromEntries(gap.map((missed) => [missed, true as const])) };
}

/** Spends freezes on missed days, once a day, and not while a focus may still save yesterday. */
export function settleBridge({ document, today, overnight }: Growth): void {
  if (overnight || document.bridgeDay === today) return;
  document.frozenDays = bridgeMissedDays(document, today);
  document.bridgeDay = today;
}

/**
 * Looks again at the days that seemed missed when another device tells of focus there; `known` is what was known before.
 * Otherwise a gap stays as it was settled: freezes that are earned later do not reach back.
 */
export function revisitBridge({ document, today, overnight }: Growth, known: ProgressionDocument['days']): void {
  if (overnight || document.bridgeDay !== today) return;
  const near = Array.from({ length: FREEZE_MAX + 1 }, (_, back) => addDays(today, -1 - back));
  const isNews = near.some((day) => isStreakDay(document.days, day, {}) && !isStreakDay(known, day, {}));
  if (isNews) document.frozenDays = bridgeMissedDays(document, today);
}

/**
 * A page tells what a focus was for once that is over, and the bridge settled: a day that needed no freeze after all gives it
 * back. `known` is what was known before.
 */
export function saveDay(growth: Growth, day: Day, known: ProgressionDocument['days']): void {
  const { document, today, overnight } = growth;
  if (overnight || document.bridgeDay !== today) return;
  if (isStreakDay(document.days, day, {}) && !isStreakDay(known, day, {})) {
    document.frozenDays = without(document.frozenDays, day);
  }
  revisitBridge(growth, known);
}

/**
 * The frozen days as they will be once a focus that holds the bridge up has ended. A day that is not over has spent no freeze:
 * the clock or the zone was wrong when it seemed missed.
 */
export function frozenNow(document: ProgressionDocument, { today, overnight }: Instant): DaySet {
  const frozen = overnight && document.bridgeDay !== today ? bridgeMissedDays(document, today) : document.frozenDays;
  const over = Object.entries(frozen).filter(([day]) => day < today);
  return over.length < Object.keys(frozen).length ? Object.fromEntries(over) : frozen;
}

/** The user's day has changed: opens the time in which yesterday's focus can still be sorted. */
export function rollDayOver(growth: Growth): void {
  const { document, today, now } = growth;
  if (document.graceDay !== today) {
    document.graceDay = today;
    document.dayRolledAt = now;
  }
  // A user who never quits shows up all the same.
  if (!own(document.days, today)) registerDay(growth);
  settleBridge(growth);
}
