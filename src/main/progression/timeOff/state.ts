import { addDays, type Day, mondayOf, weekdayOf } from '../../../shared/days';
import type { RestDay, RestWeek, TimeOffState } from '../../../shared/progression/timeOff';
import type { ProgressionDocument } from '../document';
import type { Growth, Instant } from '../growth';
import { isStreakDay } from '../streak';
import { daysOfWeek } from './calendar';
import { declaredDates, isEmptyDay, isOnLeave, pausesTemplates, restDates, timeOffDates } from './dates';
import { leaveStatus, normalLeaves } from './leaves';
import { isOpenWeek } from './restDays';

/** Gives back the freezes spent on days that became time off, or on which the user has focused at another device. */
export function releaseFrozenRestDays({ document, today }: Growth): void {
  const off = declaredDates(document, today);
  const frozen = Object.entries(document.frozenDays);
  const kept = frozen.filter(([day]) => !off.has(day) && !isStreakDay(document.days, day, {}));
  if (kept.length < frozen.length) document.frozenDays = Object.fromEntries(kept);
}

/** Brings what is stored in order, so that the places of the leaves in the state hold for a change. */
export function settleTimeOff(growth: Growth): void {
  growth.document.leaves = normalLeaves(growth.document.leaves, growth.now);
  releaseFrozenRestDays(growth);
}

export function timeOffState(document: ProgressionDocument, { today }: Instant): TimeOffState {
  const resting = restDates(document, today);
  const thisWeek = mondayOf(today);

  function restDay(date: Day, editable: boolean): RestDay {
    const isEmpty = isEmptyDay(document.days, date);
    const blocked = isEmpty ? (isOnLeave(document, date, today) ? 'leave' : null) : 'activity';
    return { date, weekday: weekdayOf(date), rest: isEmpty && resting.has(date), editable, blocked };
  }
  function week(weekStart: Day, kind: RestWeek['kind']): RestWeek {
    const editable = isOpenWeek({ document, today }, weekStart);
    return { weekStart, kind, editable, days: daysOfWeek(weekStart).map((date) => restDay(date, editable)) };
  }

  return {
    today,
    restSchedule: document.restSchedule,
    weeks: [week(addDays(thisWeek, -7), 'previous'), week(thisWeek, 'current')],
    leaves: document.leaves.map(({ from, to, note }, index) => {
      const status = leaveStatus({ from, to }, today);
      const locks = { locked: status === 'past', startLocked: status === 'active', deletable: status === 'future' };
      return { index, from, to, ...(note && { note }), status, ...locks };
    }),
    timeOffDays: [...timeOffDates(document, today)].sort(),
    templatesPausedToday: pausesTemplates(document, today),
    templatesPausedTomorrow: pausesTemplates(document, addDays(today, 1)),
    lastFocusAt: document.lastFocusAt,
  };
}
