import type { Day } from '../../../shared/days';
import type { ProgressionDocument } from '../document';

// Seam: nobody can declare time off yet.

/** The days up to today that count as time off: declared so, and nothing was done on them. */
export const timeOffDates = (_document: ProgressionDocument, _today: Day): ReadonlySet<Day> => new Set();

/** Whether the day, which is today, is time off now. */
export const isTimeOff = (_document: ProgressionDocument, _day: Day, _today: Day): boolean => false;
