import { addDays, type Day, mondayOf } from '../../../shared/days';
import { without } from '../../../shared/maps';
import { MAX_REST_DAYS_PER_WEEK } from '../../../shared/progression/timeOff';
import { own } from '../../../shared/read';
import type { Growth } from '../growth';
import { laterStep } from '../marks';
import { daysOfWeek } from './calendar';
import { isEmptyDay, isOnLeave, restDates } from './dates';
import { clearWorkDay, setWorkDay } from './workDays';

/** This week stays open; the one before takes a single correction. */
export const isOpenWeek = ({ document, today }: Pick<Growth, 'document' | 'today'>, monday: Day): boolean =>
  monday === mondayOf(today) || (monday === addDays(mondayOf(today), -7) && !own(document.restWeekCorrected, monday));

function closeWeek({ document, today }: Growth, monday: Day): void {
  if (monday < mondayOf(today)) document.restWeekCorrected = { ...document.restWeekCorrected, [monday]: true };
}

const canRest = ({ document, today }: Growth, day: Day): boolean =>
  isEmptyDay(document.days, day) && !isOnLeave(document, day, today);

function rest(growth: Growth, day: Day): void {
  growth.document.restDays = { ...growth.document.restDays, [day]: true };
  clearWorkDay(growth, day);
}

/** A merge brings the mark back from other devices: only the declared working day keeps the day from being one of rest. */
function work(growth: Growth, day: Day): void {
  growth.document.restDays = without(growth.document.restDays, day);
  setWorkDay(growth, day);
}

/** Changes nothing where the rules refuse it. */
export function setRestDay(growth: Growth, day: Day, on: boolean): void {
  const { document, today } = growth;
  const monday = mondayOf(day);
  if (!isOpenWeek(growth, monday)) return;
  if (on) {
    const resting = restDates(document, today);
    const taken = daysOfWeek(monday).filter((other) => resting.has(other)).length;
    if (!canRest(growth, day) || (!resting.has(day) && taken >= MAX_REST_DAYS_PER_WEEK)) return;
    rest(growth, day);
  } else {
    work(growth, day);
  }
  closeWeek(growth, monday);
}

/** Makes these the week's only rest days. Those that cannot be are left out. */
export function setRestWeek(growth: Growth, day: Day, wanted: readonly Day[]): void {
  const monday = mondayOf(day);
  if (!isOpenWeek(growth, monday)) return;
  const week = daysOfWeek(monday);
  const chosen = week.filter((date) => wanted.includes(date) && canRest(growth, date));
  if (chosen.length > MAX_REST_DAYS_PER_WEEK) return;
  const before = restDates(growth.document, growth.today);
  for (const date of week) {
    // Nobody can choose a day on which something was done: it stays off if it was, and the streak goes on over it.
    if (!isEmptyDay(growth.document.days, date)) continue;
    if (chosen.includes(date)) rest(growth, date);
    else if (before.has(date)) work(growth, date);
    else growth.document.restDays = without(growth.document.restDays, date);
  }
  closeWeek(growth, monday);
}

/** From next Monday on. Every rest day that the schedule before it brought stays one. */
export function setRestSchedule({ document, now, today }: Growth, weekdays: readonly number[]): void {
  const kept = [...restDates(document, today)].map((day) => [day, true as const]);
  document.restDays = { ...document.restDays, ...Object.fromEntries(kept) };
  const chosen = [...new Set(weekdays)].slice(0, MAX_REST_DAYS_PER_WEEK).sort();
  document.restSchedule = chosen.length > 0 ? { weekdays: chosen, since: addDays(mondayOf(today), 7) } : null;
  document.restScheduleAt = laterStep(now, document.restScheduleAt);
}
