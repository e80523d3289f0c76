import { addDays, type Day } from '../../../../shared/days';
import { shiftMonths } from '../../../../shared/months';
import {
  type LeaveEntry,
  type LeavePatch,
  TIME_OFF_REACH_MONTHS,
  type TimeOffState,
} from '../../../../shared/progression/timeOff';
import { withinRange } from '../../../../shared/recurrence';
import { isRestingOnDate } from '../../store/timeOff';

/** A leave that is being filed or changed. */
export interface LeaveDraft {
  /** The first day of the leave that is changed, by which it is known; null for a new one. */
  of: Day | null;
  from: Day;
  /** Empty while nobody knows when it ends. */
  to: Day;
  note: string;
  /** The dates come from a notice. */
  prefilled?: boolean;
  /** The core would not have it. */
  refused?: boolean;
  /** Tells one opening of the form from the next. */
  key: number;
}

let opened = 0;
export const newDraft = (): LeaveDraft => ({ of: null, from: '', to: '', note: '', key: ++opened });
export const draftOf = ({ from, to, note = '' }: LeaveEntry): LeaveDraft => ({
  of: from,
  from,
  to: to ?? '',
  note,
  key: ++opened,
});

/** The longest leave that can be planned. */
const MAX_LEAVE_MONTHS = 6;
const MONTHS_AHEAD = 12;

/** The days that a leave can have, from the first to the last. */
export const leaveWindow = (today: Day) => ({
  first: shiftMonths(today, -TIME_OFF_REACH_MONTHS),
  last: shiftMonths(today, MONTHS_AHEAD),
});

export const latestEnd = (from: Day): Day | undefined => (from ? shiftMonths(from, MAX_LEAVE_MONTHS) : undefined);

/** The days off that no leave brings, among those that a leave can have. */
export function standingRest(timeOff: TimeOffState): Set<Day> {
  const { first, last } = leaveWindow(timeOff.today);
  const off = new Set(timeOff.timeOffDays);
  const isOnLeave = (day: Day) => timeOff.leaves.some(({ from, to }) => withinRange(day, from, to ?? timeOff.today));
  const standing = { timeOff: { ...timeOff, leaves: [] }, workOverrideDay: null };
  const days = new Set<Day>();
  for (let day = first; day <= last; day = addDays(day, 1)) {
    if (day <= timeOff.today ? off.has(day) && !isOnLeave(day) : isRestingOnDate(standing, day)) days.add(day);
  }
  return days;
}

/** On its last day, a leave is as good as over. */
export function shownStatus({ status, to }: LeaveEntry, today: Day): 'past' | 'resting' | 'planned' {
  if (status === 'past' || (status === 'active' && to !== null && to <= today)) return 'past';
  return status === 'active' ? 'resting' : 'planned';
}

/** The fields of the leave that can still change. */
export function patchOf({ status }: LeaveEntry, { from, to, note }: LeaveDraft): LeavePatch {
  const text = note.trim();
  if (status === 'past') return { note: text };
  return status === 'active' ? { to: to || null, note: text } : { from, to: to || null, note: text };
}

/**
 * Whether the core has filed the leave: it answers a refusal with the leaves as they were. The filed one may end
 * earlier, on the day before the next leave.
 */
export const isFiled = (
  { leaves }: TimeOffState,
  { from, to, note }: Pick<LeaveDraft, 'from' | 'to' | 'note'>,
): boolean =>
  leaves.some((leave) => {
    const end = leave.to ?? '';
    const isCut = end !== '' && (!to || end < to) && leaves.some((next) => next.from === addDays(end, 1));
    return leave.from === from && (leave.note ?? '') === note.trim() && (end === to || isCut);
  });

/** The latest first. */
export const latestFirst = (leaves: readonly LeaveEntry[]): LeaveEntry[] =>
  leaves.toSorted((a, b) => (a.from === b.from ? b.index - a.index : a.from < b.from ? 1 : -1));
