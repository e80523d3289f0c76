import { addDays, type Day, weekdayOf } from '../../../shared/days';

/** Weeks begin on Monday and are named by it. */
export const weekOf = (day: Day): Day => addDays(day, -((weekdayOf(day) + 6) % 7));

export const daysOfWeek = (monday: Day): Day[] => [0, 1, 2, 3, 4, 5, 6].map((day) => addDays(monday, day));

/** The same day of an earlier month; where that month is too short, as many days into the next. */
export function monthsBack(day: Day, months: number): Day {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return new Date(Date.UTC(year, month - 1 - months, date)).toISOString().slice(0, 10);
}

/** The days from the first to the last, both included; only the latest of a range that is longer than any real one. */
export function daysFrom(first: Day, last: Day, most: number): Day[] {
  const days: Day[] = [];
  for (let day = last; day >= first && days.length < most; day = addDays(day, -1)) days.push(day);
  return days;
}
