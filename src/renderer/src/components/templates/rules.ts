import { addDays, type Day, weekdayOf } from '../../../../shared/days';
import { projectsOnto } from '../../../../shared/recurrence';
import type { Recurrence, Template } from '../../../../shared/templates';

export const REC_ORDER = ['daily', 'everyNDays', 'weekly', 'monthly'] as const;
export type RuleType = (typeof REC_ORDER)[number];

/** A rule of another kind. It begins with the user's own day, and keeps its times. */
export function ruleOf(type: RuleType, { times }: Recurrence, today: Day): Recurrence {
  const begin = {
    daily: { type: 'daily' },
    everyNDays: { type: 'everyNDays', n: 2 },
    weekly: { type: 'weekly', weekdays: [weekdayOf(today)] },
    monthly: { type: 'monthly', day: Number(today.slice(8)) },
  } as const satisfies Record<RuleType, unknown>;
  const rule: Recurrence = structuredClone(begin[type]) as Recurrence;
  return times ? { ...rule, times } : rule;
}

/** The list without the day, or with it; a week has at least one. */
export function toggleWeekday(weekdays: readonly number[], day: number): readonly number[] {
  if (!weekdays.includes(day)) return [...weekdays, day];
  return weekdays.length > 1 ? weekdays.filter((other) => other !== day) : weekdays;
}

/** The next half hour that is not there yet, through the night if need be. */
export function nextTime(times: readonly string[], now = new Date()): string {
  const soon = now.getHours() * 2 + Math.floor(now.getMinutes() / 30) + 1;
  const halves = Array.from({ length: 48 }, (_, at) => (soon + at) % 48);
  const free = halves.map((half) => `${String(half >> 1).padStart(2, '0')}:${half % 2 ? '30' : '00'}`);
  return free.find((time) => !times.includes(time)) ?? (free[0] as string);
}

/** The weekdays on which a copy lands within the next seven days. */
export const weekAhead = (template: Template, today: Day): readonly number[] =>
  [1, 2, 3, 4, 5, 6, 7]
    .map((days) => addDays(today, days))
    .filter((date) => projectsOnto(template, date))
    .map(weekdayOf);
