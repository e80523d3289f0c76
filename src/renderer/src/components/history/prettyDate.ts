import { type Day, isDay } from '../../../../shared/days';

// Made once: a long history asks for hundreds of days, and to set one up takes longer than to write a date.
const format = new Intl.DateTimeFormat(undefined, {
  weekday: 'short',
  month: 'short',
  day: 'numeric',
  timeZone: 'UTC',
});

/** "Wed, Mar 4", as the user's system writes it. */
export const prettyDate = (date: Day): string => (isDay(date) ? format.format(new Date(date)) : date);
