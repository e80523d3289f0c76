import { addDays, type Day, mondayOf, weekdayOf } from '../../../../../shared/days';
import { daysInMonth, monthNames, monthOf, monthTitle, shiftMonths, writeYear } from '../../../../../shared/months';
import { count, list, record, text } from '../../../../../shared/read';
import { answered, readingsOf } from '../../../store/reading';
import type { Bar } from '../../charts/Bars';
import type { HeatRange } from '../../charts/heat';
import { lastDays, readDays } from '../../charts/trend';

interface Run {
  readonly current: number;
  readonly longest: number;
}

/** The work of a group. Focus is in minutes. */
export interface GroupFigures {
  /** By day. */
  readonly daily: Readonly<Record<Day, number>>;
  /** By hour of the day, all days together. */
  readonly hourly: readonly number[];
  /** Days in a row on which the group has done what it owes. */
  readonly totalStreak: Run;
  /** Days in a row on which everybody has focused. */
  readonly allStreak: Run;
  readonly totalTodayMinutes: number;
  readonly totalTargetToday: number;
  /** The work of each member since they came, in the service's order. */
  readonly contributions: readonly { name: string; minutes: number }[];
}

const HOURS = 24;

const readRun = (value: unknown): Run => {
  const { current, longest } = record(value);
  return { current: count(current), longest: count(longest) };
};

export function readFigures(answer: unknown): GroupFigures {
  const { daily, hourly, totalStreak, allStreak, totalTodayMinutes, totalTargetToday, contributions } = record(answer);
  const hours = Array.isArray(hourly) ? hourly : [];
  return {
    daily: readDays(daily),
    hourly: Array.from({ length: HOURS }, (_, hour) => count(hours[hour])),
    totalStreak: readRun(totalStreak),
    allStreak: readRun(allStreak),
    totalTodayMinutes: count(totalTodayMinutes),
    totalTargetToday: count(totalTargetToday),
    contributions: list(contributions, (entry) => {
      const { name, minutes } = record(entry);
      return { name: text(name), minutes: count(minutes) };
    }),
  };
}

/** Those of each group, as they were last heard of. */
export const figuresOf = readingsOf(async (groupId) => readFigures(answered(await window.api.groups.charts(groupId))));

type Daily = GroupFigures['daily'];

export const OVER_TIME = ['week', 'month', 'year'] as const;
export type OverTime = (typeof OVER_TIME)[number];

const WEEKS = 8;
const MONTHS = 12;

const sumOf = (daily: Daily, isIn: (day: Day) => boolean): number =>
  Object.entries(daily).reduce((sum, [day, minutes]) => (isIn(day) ? sum + minutes : sum), 0);

/** The last weeks or months, the present one last; or each year that has any focus. */
export function overTime(daily: Daily, span: OverTime, today: Day, lang: string): Bar[] {
  if (span === 'week') {
    const monday = mondayOf(today);
    return Array.from({ length: WEEKS }, (_, at) => {
      const from = addDays(monday, 7 * (at - WEEKS + 1));
      const next = addDays(from, 7);
      const label = `${Number(from.slice(5, 7))}/${Number(from.slice(8))}`;
      return { label, value: sumOf(daily, (day) => day >= from && day < next) };
    });
  }
  if (span === 'month') {
    const names = monthNames(lang);
    const first = `${today.slice(0, 7)}-01`;
    return Array.from({ length: MONTHS }, (_, at) => {
      const month = shiftMonths(first, at - MONTHS + 1).slice(0, 7);
      const label = names[Number(month.slice(5)) - 1] ?? month;
      return {
        label,
        name: monthTitle(Number(month.slice(0, 4)), Number(month.slice(5)) - 1, lang),
        value: sumOf(daily, (day) => day.startsWith(month)),
      };
    });
  }
  const years = [...new Set(Object.keys(daily).map((day) => day.slice(0, 4)))].sort();
  return years.map((year) => ({
    label: writeYear(Number(year), lang),
    value: sumOf(daily, (day) => day.startsWith(year)),
  }));
}

/** When members focus, on a day on which any of them does. */
export function byHour({ hourly, daily }: Pick<GroupFigures, 'hourly' | 'daily'>): Bar[] {
  const days = Math.max(1, Object.values(daily).filter((minutes) => minutes > 0).length);
  return hourly.map((minutes, hour) => ({
    label: hour % 6 === 0 ? String(hour) : '',
    name: `${hour}:00`,
    value: Math.round(minutes / days),
  }));
}

const YEAR_DAYS = 371;

/** The days of a calendar. A month begins below as many free places as its first day is away from Sunday. */
export function heatDays(range: HeatRange, today: Day): { dates: Day[]; skips: number } {
  if (range === 'year') return { dates: lastDays(today, YEAR_DAYS), skips: 0 };
  const first = `${today.slice(0, 7)}-01`;
  const { year, month } = monthOf(first) ?? { year: 0, month: 0 };
  const dates = Array.from({ length: daysInMonth(year, month) }, (_, at) => addDays(first, at));
  return { dates, skips: weekdayOf(first) };
}
