import type { Lookup } from '../../../../i18n/translate';
import { addDays, type Day, isDay, today } from '../../../../shared/days';
import { daysInMonth, shiftMonths, writeDay, writeYear } from '../../../../shared/months';
import { count, map } from '../../../../shared/read';
import type { Bar } from './Bars';

/** The figures that charts read of a day; a missing one counts as none. */
export interface FocusDay {
  readonly focusSeconds?: number;
  readonly breakSeconds?: number;
}
export type FocusDays = Readonly<Record<Day, FocusDay>>;

/** Minutes by day, as the programs of others tell them: a chart has a place for each year that any of them names. */
export const readDays = (value: unknown): Readonly<Record<Day, number>> =>
  map(value, (minutes, day) => (isDay(day) && day > '2000' && day <= addDays(today(), 1) ? count(minutes) : undefined));

export type Granularity = 'day' | 'week' | 'month' | 'year';

export const focusMinutes = (days: FocusDays, date: Day): number => (days[date]?.focusSeconds ?? 0) / 60;

/** The last of so many days, from the first to `today`. */
export const lastDays = (today: Day, count: number): Day[] =>
  Array.from({ length: count }, (_, at) => addDays(today, at - count + 1));

/** "Mar 5", "Mar. W2", "Mar. 26", "2026". */
export function fmtTrend(t: Lookup<'unit.weekShort'>, lang: string, gran: Granularity, date: Day): string {
  if (gran === 'year') return writeYear(Number(date.slice(0, 4)), lang);
  if (gran === 'day') return writeDay(date, lang, { month: 'short', day: 'numeric' });
  // Other languages shorten a month otherwise, or not at all.
  const dot = lang === 'en' ? '.' : '';
  if (gran === 'month' && !dot) return writeDay(date, lang, { month: 'short', year: '2-digit' });
  const month = writeDay(date, lang, { month: 'short' }) + dot;
  const week = Math.floor((Number(date.slice(8)) - 1) / 7) + 1;
  return `${month} ${gran === 'month' ? date.slice(2, 4) : t('unit.weekShort', { n: week })}`;
}

/** From its first day to its last; it is called after one of them. */
interface Bucket {
  from: Day;
  to: Day;
  named: Day;
}

const monthOf = (first: Day): Bucket => {
  const [year, month] = first.split('-').map(Number) as [number, number];
  return { from: first, to: addDays(first, daysInMonth(year, month - 1) - 1), named: first };
};

const BUCKETS: Readonly<Record<Granularity, (today: Day, days: FocusDays, timeOff: ReadonlySet<Day>) => Bucket[]>> = {
  day: (today) => lastDays(today, 14).map((day) => ({ from: day, to: day, named: day })),
  /** They end on today's weekday. */
  week: (today) =>
    Array.from({ length: 12 }, (_, at) => {
      const last = addDays(today, 7 * (at - 11));
      return { from: addDays(last, -6), to: last, named: last };
    }),
  month: (today) => Array.from({ length: 12 }, (_, at) => monthOf(shiftMonths(`${today.slice(0, 7)}-01`, at - 11))),
  year: (_, days, timeOff) =>
    [...new Set([...Object.keys(days), ...timeOff].map((date) => date.slice(0, 4)))]
      .sort()
      .map((year) => ({ from: `${year}-01-01`, to: `${year}-12-31`, named: `${year}-01-01` })),
};

function datesOf({ from, to }: Bucket): Day[] {
  const dates: Day[] = [];
  for (let date = from; date <= to; date = addDays(date, 1)) dates.push(date);
  return dates;
}

/**
 * Focus over time, the oldest first. A stretch without focus of which every day is off stands at the height of an average one:
 * it is a calm day, not an empty one.
 */
export function buildTrendBars(
  days: FocusDays,
  timeOff: ReadonlySet<Day>,
  gran: Granularity,
  today: Day,
  t: Lookup<'unit.weekShort'>,
  lang: string,
): Bar[] {
  const bars = BUCKETS[gran](today, days, timeOff).map((bucket) => {
    const dates = datesOf(bucket);
    const value = dates.reduce((sum, date) => sum + focusMinutes(days, date), 0);
    const past = value > 0 ? [] : dates.filter((date) => date <= today);
    const rest = past.length > 0 && past.every((date) => timeOff.has(date));
    return { label: fmtTrend(t, lang, gran, bucket.named), value, rest };
  });
  const active = bars.filter(({ value }) => value > 0);
  const average = active.reduce((sum, { value }) => sum + value, 0) / Math.max(1, active.length);
  return bars.map((bar) => (bar.rest ? { ...bar, value: average } : bar));
}
