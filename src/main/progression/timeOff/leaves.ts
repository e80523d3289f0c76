import { isDeepStrictEqual } from 'node:util';
import { addDays, type Day } from '../../../shared/days';
import { without } from '../../../shared/maps';
import { shiftMonths } from '../../../shared/months';
import type { Leave } from '../../../shared/progression/document';
import { type LeavePatch, type LeaveStatus, TIME_OFF_REACH_MONTHS } from '../../../shared/progression/timeOff';
import { own } from '../../../shared/read';
import type { Growth } from '../growth';
import { laterStep } from '../marks';
import { clearWorkDay } from './workDays';

/** Compares as the last day of a leave that has none. */
export const endOf = ({ to }: Pick<Leave, 'to'>): Day => to ?? '9999-12-31';

export function leaveStatus({ from, to }: Range, today: Day): LeaveStatus {
  if (to !== null && to < today) return 'past';
  return from > today ? 'future' : 'active';
}

/** In order and without a day in common: a later start ends the leave before it. Answers the list itself if it is so. */
export function normalLeaves(leaves: readonly Leave[], now: number): readonly Leave[] {
  const sorted = leaves
    .map((leave) => (endOf(leave) < leave.from ? { ...leave, to: leave.from } : leave))
    .sort((a, b) => compare(a.from, b.from) || compare(endOf(b), endOf(a)));
  const normal: Leave[] = [];
  for (const leave of sorted) {
    const last = normal.at(-1);
    if (last && endOf(last) >= leave.from) {
      const isCovered = last.to !== null && leave.to !== null && leave.to <= last.to;
      if (leave.from === last.from || isCovered) continue;
      normal[normal.length - 1] = { ...last, to: addDays(leave.from, -1), editedAt: laterStep(now, last.editedAt) };
    }
    normal.push(leave);
  }
  return isDeepStrictEqual(normal, leaves) ? leaves : normal;
}

const compare = (a: Day, b: Day): number => (a < b ? -1 : Number(a > b));

type Range = Pick<Leave, 'from' | 'to'>;

/** The range, ended before the next leave begins; null when another leave covers its start. */
function fitBetween(others: readonly Leave[], { from, to }: Range): Range | null {
  if (others.some((other) => other.from <= from && from <= endOf(other))) return null;
  const next = others.find((other) => other.from > from)?.from;
  return { from, to: next && next <= endOf({ to }) ? addDays(next, -1) : to };
}

const earliestStart = ({ today }: Growth): Day => shiftMonths(today, -TIME_OFF_REACH_MONTHS);

const later = (a: Day, b: Day): Day => (a > b ? a : b);

/** Puts the leave in its place, newer than all that other devices may know of one that began on the same day. */
function store({ document, now }: Growth, others: readonly Leave[], leave: Leave): Leave {
  const stored = { ...leave, editedAt: laterStep(now, leave.editedAt, own(document.leavesRemoved, leave.from)) };
  document.leaves = normalLeaves([...others, stored], now);
  document.leavesRemoved = without(document.leavesRemoved, leave.from);
  return stored;
}

/** Marks that no leave begins on this day any more. */
function bury({ document, now }: Growth, { from, editedAt }: Leave): void {
  const removedAt = Math.max(now, editedAt, own(document.leavesRemoved, from) ?? 0);
  document.leavesRemoved = { ...document.leavesRemoved, [from]: removedAt };
}

/** Files a leave, ahead or after the fact, and answers what was stored of it. */
export function addLeave(growth: Growth, first: Day, last: Day | null, note = ''): Leave | undefined {
  const { document, now, today } = growth;
  const isBackwards = last !== null && last < first;
  const from = later(isBackwards ? last : first, earliestStart(growth));
  const end = isBackwards ? first : last;
  const others = normalLeaves(document.leaves, now);
  const range = fitBetween(others, { from, to: end && later(end, from) });
  if (!range) return undefined;

  const leave = store(growth, others, { ...range, ...noted(note), editedAt: 0 });
  for (const day of Object.keys(document.restDaysOff)) {
    if (leave.from <= day && day <= endOf(leave)) clearWorkDay(growth, day);
  }
  if (leave.from > today) document.plannedGetaways += 1;
  return leave;
}

const noted = (note: string): Pick<Leave, 'note'> => (note.trim() ? { note: note.trim() } : {});

/** The asked range, as far as the leave's days can still be changed. */
function wantedRange(growth: Growth, leave: Leave, { from, to = leave.to }: LeavePatch): Range {
  switch (leaveStatus(leave, growth.today)) {
    case 'past':
      return leave;
    case 'active':
      return { from: leave.from, to: to && later(to, growth.today) };
    case 'future':
      return { from: from ? later(from, earliestStart(growth)) : leave.from, to };
  }
}

export function updateLeave(growth: Growth, index: number, patch: LeavePatch): void {
  const { leaves } = growth.document;
  const leave = leaves[index];
  if (!leave) return;
  const others = leaves.filter((other) => other !== leave);
  const { from, to } = fitBetween(others, wantedRange(growth, leave, patch)) ?? leave;
  if (from !== leave.from) bury(growth, leave);
  const { note = leave.note ?? '' } = patch;
  store(growth, others, { from, to: to && later(to, from), ...noted(note), editedAt: leave.editedAt });
}

/** The user is back: the leave ended yesterday, or never began. */
export function endLeave(growth: Growth, index: number): void {
  const { document, today } = growth;
  const leave = document.leaves[index];
  if (!leave || leaveStatus(leave, today) === 'past') return;
  if (leave.from >= today) drop(growth, leave);
  else {
    const others = document.leaves.filter((other) => other !== leave);
    store(growth, others, { ...leave, to: addDays(today, -1) });
  }
  document.leavesReturned += 1;
}

/** Only a leave that is still ahead can be taken back. */
export function removeLeave(growth: Growth, index: number): void {
  const leave = growth.document.leaves[index];
  if (leave && leaveStatus(leave, growth.today) === 'future') drop(growth, leave);
}

function drop(growth: Growth, leave: Leave): void {
  bury(growth, leave);
  growth.document.leaves = growth.document.leaves.filter((other) => other !== leave);
}
