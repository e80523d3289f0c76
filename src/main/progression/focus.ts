import { addDays, type Day } from '../../shared/days';
import type { UnsortedGrace } from '../../shared/progression/view';
import { own } from '../../shared/read';
import { saveDay } from './bridge';
import { reduce } from './counters';
import type { ProgressionDocument } from './document';
import { drainEnergy } from './energy';
import { grantXp, revokeXp } from './experience';
import type { Growth, Instant } from './growth';

/** For the first session of a day. */
export const XP_DAILY_DISCIPLINE = 90;
/** How long yesterday's unsorted focus can still be sorted. */
const GRACE_MS = 30 * 60_000;

export const yesterdayOf = ({ today }: Instant): Day => addDays(today, -1);

/**
 * One session of focus; with a source, its experience can be taken back. `begun` is known of one that has just stopped, and
 * not of what a user claims for a task: that was done at any time.
 */
export function recordFocusSession(growth: Growth, seconds: number, sourceId?: string, begun?: number): void {
  const { document } = growth;
  const today = growth.day();
  const isFirst = today.sessions === 0;
  document.lastFocusAt = growth.now;
  today.focusSeconds += seconds;
  drainEnergy(growth, seconds, begun);
  today.sessions += 1;
  document.totalFocusSeconds += seconds;
  document.freezeBankSeconds += seconds;
  document.sessionsCompleted += 1;
  const hour = String(new Date(growth.now).getHours());
  document.hourly = { ...document.hourly, [hour]: (own(document.hourly, hour) ?? 0) + seconds };
  grantXp(growth, 'mind', seconds / 60, sourceId);
  if (isFirst) grantXp(growth, 'discipline', XP_DAILY_DISCIPLINE);
}

/** Focus is taken back from today, also when an earlier day had earned it. */
export function removeFocusSession(growth: Growth, seconds: number, sourceId?: string): void {
  const { document } = growth;
  const today = growth.day();
  if (sourceId) revokeXp(growth, sourceId);
  reduce(today, 'focusSeconds', seconds);
  reduce(document, 'freezeBankSeconds', seconds);
  drainEnergy(growth, -seconds);
  reduce(today, 'sessions', 1);
  reduce(document, 'totalFocusSeconds', seconds);
  reduce(document, 'sessionsCompleted', 1);
}

/** Focus that lay before midnight belongs to the day on which it was sat; its session stays with today. */
export function shiftFocusToPrevDay(growth: Growth, seconds: number, day = yesterdayOf(growth)): void {
  const today = growth.day();
  const moved = Math.min(Math.round(seconds), today.focusSeconds);
  if (moved <= 0) return;
  reduce(today, 'focusSeconds', moved);
  const known = growth.document.days;
  growth.day(day).focusSeconds += moved;
  saveDay(growth, day, known);
}

/** Focus without a task, which a session has credited already: it can be sorted onto tasks later. */
export function recordFreeFocus(growth: Growth, seconds: number, day?: Day): void {
  const record = growth.day(day);
  record.freeFocusSeconds += seconds;
  record.unsortedFocusSeconds += seconds;
  growth.document.lastFocusAt = growth.now;
}

export function graceBank(document: ProgressionDocument, instant: Instant): UnsortedGrace | null {
  const expiresAt = (document.dayRolledAt ?? 0) + GRACE_MS;
  if (document.graceDay !== instant.today || !document.dayRolledAt || instant.now >= expiresAt) return null;
  const day = yesterdayOf(instant);
  const seconds = own(document.days, day)?.unsortedFocusSeconds ?? 0;
  return seconds > 0 ? { day, seconds, expiresAt } : null;
}

/** Sorts unsorted focus onto a task, and answers how much there was; with `orNothing`, it takes none where that is less. */
export function allocateUnsorted(growth: Growth, seconds: number, day?: Day, orNothing = false): number {
  const { document, today } = growth;
  if (day && day !== today && graceBank(document, growth)?.day !== day) return 0;
  if (day && !own(document.days, day)) return 0;
  const record = growth.day(day);
  const moved = Math.min(seconds, record.unsortedFocusSeconds);
  if (orNothing && moved < seconds) return 0;
  reduce(record, 'unsortedFocusSeconds', moved);
  reduce(record, 'freeFocusSeconds', moved);
  return moved;
}

/** Focus comes back from a task: to today, wherever it was from. */
export function refundUnsorted(growth: Growth, seconds: number): void {
  const today = growth.day();
  today.unsortedFocusSeconds += seconds;
  today.freeFocusSeconds += seconds;
}
