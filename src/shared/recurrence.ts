import { alarmTime } from './alarms';
import { type Day, daysBetween, isDay, weekdayOf } from './days';
import { daysInMonth, monthOf } from './months';
import type { Task } from './tasks';
import type { Recurrence, Template, TemplatePeriod } from './templates';

/** On which days a template makes its task. */

/** Both ends are included, and one that is not given is open. */
export const withinRange = (date: Day, from?: Day, to?: Day): boolean => (!from || date >= from) && (!to || date <= to);

const periodCovers = ({ from, to }: TemplatePeriod, date: Day): boolean => withinRange(date, from, to);

type Rules = Pick<Template, 'recurrence' | 'periods' | 'archived' | 'lastSpawned'>;

/** The template as it is on a day, with what its period says otherwise; undefined when none of its periods has the day. */
export function effectiveOn<T extends Pick<Template, 'recurrence' | 'periods'>>(template: T, date: Day): T | undefined {
  if (!template.periods?.length) return template;
  const period = template.periods.find((one) => periodCovers(one, date));
  if (!period) return undefined;
  const { recurrence, minutes, priority } = period;
  const changes = Object.entries({ recurrence, minutes, priority }).filter(([, value]) => value !== undefined);
  return changes.length > 0 ? { ...template, ...Object.fromEntries(changes) } : template;
}

/** A rule for a day that the month does not have falls on its last. */
function isMonthly(wanted: number, date: Day): boolean {
  const day = Number(date.slice(8));
  const { year, month } = monthOf(date) ?? { year: 0, month: 0 };
  return day === Math.min(wanted, daysInMonth(year, month));
}

/** Whether the rule names the day; every few days counts otherwise today than ahead. */
function falls(rule: Recurrence, date: Day, everyNDays: (n: number) => boolean): boolean {
  switch (rule.type) {
    case 'daily':
      return true;
    case 'everyNDays':
      return everyNDays(rule.n);
    case 'weekly':
      return rule.weekdays.includes(weekdayOf(date));
    case 'monthly':
      return isMonthly(rule.day, date);
    default:
      // Of another version.
      return false;
  }
}

/** Whether the template should make its task today. A task that was due while the program was closed still is. */
export function isDue(template: Rules, today: Day): boolean {
  const { archived, lastSpawned } = template;
  const rule = effectiveOn(template, today)?.recurrence;
  if (archived || lastSpawned === today || !rule) return false;
  // A last day far ahead was made by a wrong clock, and holds nothing up until then.
  return falls(rule, today, (n) => !lastSpawned || Math.abs(daysBetween(lastSpawned, today)) >= n);
}

/** Whether it will make one on a day ahead. */
export function projectsOnto(template: Rules, date: Day): boolean {
  const { archived, lastSpawned } = template;
  if (archived || !isDay(date)) return false;
  const rule = effectiveOn(template, date)?.recurrence;
  if (!rule) return false;
  return falls(rule, date, (n) => {
    const days = lastSpawned ? daysBetween(lastSpawned, date) : 0;
    return days > 0 && days % Math.max(1, n) === 0;
  });
}

const isTime = (time: string): boolean => /^\d\d:\d\d$/.test(time);

/** The times of day of a rule, in order and each once. */
export const normalizedTimes = ({ times = [] }: Recurrence): string[] => [...new Set(times.filter(isTime))].sort();

/** The template and the time of day of a task that it made; a day has at most one task for each. */
export const slotOf = ({ templateId, scheduledAt }: Pick<Task, 'templateId' | 'scheduledAt'>): string =>
  `${templateId}|${alarmTime(scheduledAt)}`;

/** "1st", "22nd", "113th". */
export function ordinal(n: number): string {
  const rest = n % 100;
  const last = rest > 3 && rest < 20 ? 0 : rest % 10;
  return `${n}${['th', 'st', 'nd', 'rd'][last] ?? 'th'}`;
}

/** The parts from which the label of a rule is made. */
export interface RuleWords {
  daily: string;
  everyOther: string;
  everyN: (n: number) => string;
  weekly: (days: string) => string;
  weeklyNone: string;
  monthly: (day: number) => string;
  /** More of them than can be named. */
  times: (n: number) => string;
  /** Short names, from Sunday on. */
  weekdays: readonly string[];
}

const ENGLISH: RuleWords = {
  daily: 'Every day',
  everyOther: 'Every other day',
  everyN: (n) => `Every ${n} days`,
  weekly: (days) => `Weekly · ${days}`,
  weeklyNone: 'Weekly (no days)',
  monthly: (day) => `Monthly · ${ordinal(day)}`,
  times: (n) => `${n}×/day`,
  weekdays: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],
};

function ruleLabel(rule: Recurrence, words: RuleWords): string {
  switch (rule.type) {
    case 'everyNDays':
      return rule.n === 2 ? words.everyOther : words.everyN(rule.n);
    case 'weekly': {
      const days = rule.weekdays.toSorted().map((weekday) => words.weekdays[weekday]);
      return days.length > 0 ? words.weekly(days.join(', ')) : words.weeklyNone;
    }
    case 'monthly':
      return words.monthly(rule.day);
    default:
      return words.daily;
  }
}

/** A short label: "Weekly · Mon, Fri · 09:00". */
export function recurrenceLabel(rule: Recurrence, words = ENGLISH): string {
  const times = (rule.times ?? []).filter(isTime).sort();
  const label = ruleLabel(rule, words);
  if (times.length === 0) return label;
  return `${label} · ${times.length > 3 ? words.times(times.length) : times.join(', ')}`;
}
