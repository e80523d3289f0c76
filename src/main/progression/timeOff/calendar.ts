import { addDays, type Day } from '../../../shared/days';

/** Weeks begin on Monday and are named by it. */
export const daysOfWeek = (monday: Day): Day[] => [0, 1, 2, 3, 4, 5, 6].map((day) => addDays(monday, day));

/** The days from the first to the last, both included; only the latest of a range that is longer than any real one. */
export function daysFrom(first: Day, last: Day, most: number): Day[] {
  const days: Day[] = [];
  for (let day = last; day >= first && days.length < most; day = addDays(day, -1)) days.push(day);
  return days;
}
