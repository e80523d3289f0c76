import { addDays, type Day, isDay, weekdayOf } from './days';
import { listed } from './joined';
import { dateFormat, localeOf } from './locale';

/** Months as calendars show them. They count from 0, January, as everywhere in the language. */

export interface Month {
  year: number;
  month: number;
}

/** Days and months out of range lead into the months around: day 0 is the last of the month before. */
export const toYmd = (year: number, month: number, day: number): Day =>
  new Date(Date.UTC(year, month, day)).toISOString().slice(0, 10);

export const monthOf = (day: Day): Month | undefined =>
  isDay(day) ? { year: Number(day.slice(0, 4)), month: Number(day.slice(5, 7)) - 1 } : undefined;

export const shiftMonth = (year: number, month: number, by: number): Month => {
  const first = toYmd(year, month + by, 1);
  return { year: Number(first.slice(0, 4)), month: Number(first.slice(5, 7)) - 1 };
};

/** The same day of another month; where that month is too short, as many days into the next. */
export const shiftMonths = (day: Day, by: number): Day =>
  toYmd(Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1 + by, Number(day.slice(8)));

export const daysInMonth = (year: number, month: number): number => Number(toYmd(year, month + 1, 0).slice(8));

export interface CalendarCell {
  date: Day;
  day: number;
  /** False for the days of the months around. */
  inMonth: boolean;
}

/** Always as many, so that a calendar keeps its height. */
const CALENDAR_WEEKS = 6;

/** The weeks of a month, from its first week on. A week begins with `firstWeekday`; 0 is Sunday. */
export function monthGrid(year: number, month: number, firstWeekday: number): CalendarCell[] {
  const first = toYmd(year, month, 1);
  const lead = (weekdayOf(first) - firstWeekday + 7) % 7;
  return Array.from({ length: CALENDAR_WEEKS * 7 }, (_, at) => {
    const date = addDays(first, at - lead);
    return { date, day: Number(date.slice(8)), inMonth: date.slice(0, 7) === first.slice(0, 7) };
  });
}

/** Browsers have moved from the one to the other. */
interface WeekInfo {
  weekInfo?: { firstDay?: number };
  getWeekInfo?(): { firstDay?: number };
}

/** The day with which weeks begin there; Monday where nobody knows. */
export function localeWeekStart(locale: string): number {
  try {
    const known = new Intl.Locale(localeOf(locale)) as Intl.Locale & WeekInfo;
    const { firstDay = 1 } = known.weekInfo ?? known.getWeekInfo?.() ?? {};
    return firstDay >= 1 && firstDay <= 7 ? firstDay % 7 : 1;
  } catch {
    return 1;
  }
}

/** Days as the locale writes them; `otherwise` where it cannot. */
function written(days: Day[], locale: string, how: Intl.DateTimeFormatOptions, otherwise: (at: number) => string) {
  try {
    const format = dateFormat(locale, { ...how, timeZone: 'UTC' });
    return days.map((day) => format.format(new Date(day)));
  } catch {
    return days.map((_, at) => otherwise(at));
  }
}

/** Seven short names, from `firstWeekday` on. */
export function weekdayNames(locale: string, firstWeekday: number): string[] {
  const weekdays = Array.from({ length: 7 }, (_, at) => (firstWeekday + at) % 7);
  // The week that began on Sunday, 7 January 2024.
  const days = weekdays.map((weekday) => addDays('2024-01-07', weekday));
  return written(days, locale, { weekday: 'short' }, (at) => String(weekdays[at]));
}

export const monthNames = (locale: string): string[] =>
  written(
    Array.from({ length: 12 }, (_, month) => toYmd(2024, month, 1)),
    locale,
    { month: 'short' },
    (at) => String(at + 1),
  );

/** "March 2026". */
export function monthTitle(year: number, month: number, locale: string): string {
  const first = toYmd(year, month, 1);
  return written([first], locale, { month: 'long', year: 'numeric' }, () => first.slice(0, 7)).join('');
}

/** "2026"; Thai counts 543 years more. */
export function writeYear(year: number, locale: string): string {
  const parts = dateFormat(locale, { year: 'numeric', timeZone: 'UTC' }).formatToParts(Date.UTC(year, 0));
  return parts.find(({ type }) => type === 'year')?.value ?? String(year);
}

/** A day with the parts that are asked for; as it is stored, where the locale cannot write it. */
export const writeDay = (day: Day, locale: string, how: Intl.DateTimeFormatOptions): string =>
  written([day], locale, how, () => day).join('');

/** "March 14". */
export const fmtUntilDate = (day: Day, locale: string): string =>
  writeDay(day, locale, { month: 'long', day: 'numeric' });

/** "Mar 14". */
const fmtDay = (day: Day, locale: string): string => writeDay(day, locale, { month: 'short', day: 'numeric' });

/** "Mar 4, Mar 5, and Mar 6". */
export const fmtDays = (days: readonly Day[], locale: string): string =>
  listed(
    days.map((day) => fmtDay(day, locale)),
    locale,
  );

/** "Mar 4 – Mar 6"; "Mar 4" when that is all. */
export function fmtStretch(from: Day, to: Day, locale: string): string {
  const [first, last] = [fmtDay(from, locale), fmtDay(to, locale)];
  return first === last ? first : `${first} – ${last}`;
}

/** "Mar 14, 2026". */
export const formatShort = (day: Day, locale: string): string =>
  writeDay(day, locale, { day: 'numeric', month: 'short', year: 'numeric' });

/** "14 Mar", "14 Mar 2026": the day comes first in every English, elsewhere as the locale has it. */
export function groupDate(day: Day, locale: string, withYear: boolean): string {
  const how: Intl.DateTimeFormatOptions = { day: 'numeric', month: 'short', ...(withYear && { year: 'numeric' }) };
  if (!/^en(-|$)/.test(locale)) return writeDay(day, locale, how);
  return Object.entries(how)
    .map(([part, form]) => writeDay(day, locale, { [part]: form }))
    .join(' ');
}

/** "3 – 9 Mar", "30 Mar – 5 Apr"; the month stands once, where the locale has it: "3月3日 – 9日". */
export function fmtWeek(from: Day, to: Day, locale: string): string {
  const [first, last] = [groupDate(from, locale, false), groupDate(to, locale, false)];
  if (from.slice(0, 7) !== to.slice(0, 7)) return `${first} – ${last}`;
  const [start, end] = [writeDay(from, locale, { day: 'numeric' }), writeDay(to, locale, { day: 'numeric' })];
  return last.startsWith(end) ? `${start} – ${last}` : `${first} – ${end}`;
}
