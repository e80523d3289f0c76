import { addDays, type Day, mondayOf, weekdayOf } from '../../../shared/days';
import { own } from '../../../shared/read';
import type { ProgressionDocument } from '../document';
import { daysFrom } from './calendar';

/** Far beyond any real schedule or leave: a damaged date must not hold up the program. */
const LONGEST_SCHEDULE = 4000;
const LONGEST_LEAVE = 100_000;

/** Whether nothing was done on the day that ends a rest; breaks and check-offs do not. */
export function isEmptyDay(days: ProgressionDocument['days'], day: Day): boolean {
  const record = own(days, day);
  if (!record) return true;
  const { focusSeconds, sessions, activitySeconds, socialSeconds, activityMinutes, socialMinutes } = record;
  const done = [focusSeconds, sessions, activitySeconds, socialSeconds, activityMinutes, socialMinutes];
  return !done.some((amount = 0) => amount > 0);
}

/** Whether a leave covers the day; one without an end reaches as far as `open`. */
export const isOnLeave = ({ leaves }: ProgressionDocument, day: Day, open: Day): boolean =>
  leaves.some(({ from, to }) => from <= day && day <= (to ?? open));

/** The days marked or scheduled for rest, up to the end of this week, but for those declared working days. */
export function restDates({ restDays, restSchedule, restDaysOff }: ProgressionDocument, today: Day): Set<Day> {
  const dates = new Set(Object.keys(restDays));
  if (restSchedule) {
    const { weekdays, since = addDays(mondayOf(today), -7) } = restSchedule;
    for (const day of daysFrom(since, addDays(mondayOf(today), 6), LONGEST_SCHEDULE)) {
      if (weekdays.includes(weekdayOf(day))) dates.add(day);
    }
  }
  for (const day of Object.keys(restDaysOff)) dates.delete(day);
  return dates;
}

/** The days up to today that were declared time off. The streak goes on over them, whatever was done there. */
export function declaredDates(document: ProgressionDocument, today: Day): ReadonlySet<Day> {
  const declared = new Set([...restDates(document, today)].filter((day) => day <= today));
  for (const { from, to } of document.leaves) {
    const last = to !== null && to < today ? to : today;
    for (const day of daysFrom(from, last, LONGEST_LEAVE)) declared.add(day);
  }
  return declared;
}

/** Those of them that count as time off: nothing was done there. */
export const timeOffDates = (document: ProgressionDocument, today: Day): ReadonlySet<Day> =>
  new Set([...declaredDates(document, today)].filter((day) => isEmptyDay(document.days, day)));

/** Whether the day, which is today, is time off now. A declared working day is not, also on leave. */
export const isTimeOff = (document: ProgressionDocument, day: Day, today: Day): boolean =>
  !own(document.restDaysOff, day) &&
  isEmptyDay(document.days, day) &&
  (restDates(document, today).has(day) || isOnLeave(document, day, today));

/** Whether recurring tasks stay away on the day: the declared days decide, whatever the user does on them. */
export const pausesTemplates = (document: ProgressionDocument, day: Day): boolean =>
  !own(document.restDaysOff, day) && (restDates(document, day).has(day) || isOnLeave(document, day, day));
