/*
 * Turns stored data of any form into a `Template` whose rule and periods can be scheduled.
 * `readTemplate` gives each field its cleaner; `cleanRecurrence` serves the template as well as
 * its periods. `cleanPeriods` cleans the entries first, then sorts and trims them, so that a day
 * belongs to at most one period.
 */
import { addDays } from './days';
import { type Fields, flag, isRecord, type Json, list, listOf, mend, number, record, text, whole } from './read';
import { day, LOOK, STEP, withId } from './readTasks';
import type { Recurrence, Template, TemplatePeriod } from './templates';

/** Reads recurring tasks as `readTasks.ts` reads tasks. */

const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;
export const isTime = (value: unknown): value is string => typeof value === 'string' && TIME.test(value);
const isWeekday = (value: unknown): value is number => [0, 1, 2, 3, 4, 5, 6].includes(value as number);

/** The entries that fit, in order and each once. */
const ordered = <T>(value: unknown, fits: (entry: unknown) => entry is T): T[] =>
  [...new Set(list(value, (entry) => (fits(entry) ? entry : undefined)))].sort();

/**
 * A weekly rule without a valid weekday falls through to daily, as does an unknown type.
 */
function cleanRule({ type, n, weekdays, day }: Json): Recurrence {
  const days = ordered(weekdays, isWeekday);
  if (type === 'everyNDays') return { type, n: whole(n, 2, 60, 2) };
  if (type === 'weekly' && days.length > 0) return { type, weekdays: days };
  if (type === 'monthly') return { type, day: whole(day, 1, 31, 1) };
  return { type: 'daily' };
}

function cleanRecurrence(value: unknown): Recurrence {
  const times = ordered(record(value).times, isTime);
  return { ...cleanRule(record(value)), ...(times.length > 0 && { times }) };
}

const PERIOD: Fields<TemplatePeriod> = {
  from: day,
  to: day,
  // An absent rule has to stay undefined: `cleanRecurrence` would make it daily, which would then
  // replace the template's own rule during the period.
  recurrence: (value) => (isRecord(value) ? cleanRecurrence(value) : undefined),
  minutes: number,
  priority: LOOK.priority,
};

function cleanPeriod(value: unknown): TemplatePeriod | undefined {
  const isBound = (bound: unknown) => bound === null || day(bound) === bound;
  // A bad bound drops the whole period, because a period that merely lost the bound would be open
  // at that end.
  if (!isRecord(value) || !isBound(value.from) || !isBound(value.to)) return undefined;
  const period = mend(value, PERIOD);
  const { from, to } = period;
  return from && to && from > to ? { ...period, from: to, to: from } : period;
}

/** In order and without a day in common: a period that begins later ends the one before it. */
function cleanPeriods(value: unknown): TemplatePeriod[] {
  // A missing start sorts before every day.
  const start = ({ from = '' }: TemplatePeriod) => from;
  const periods = list(value, cleanPeriod).sort((one, other) =>
    start(one) < start(other) ? -1 : Number(start(one) > start(other)),
  );
  const apart: TemplatePeriod[] = [];
  for (const period of periods) {
    const last = apart.at(-1);
    // In this order a period can only meet the last one kept. If 05-01 to 05-31 is followed by
    // 05-20 to 06-10, it is cut to end on 05-19. With equal starts the cut would end it before it
    // begins, so it goes and the one listed later stays.
    if (last && (!last.to || start(period) <= last.to)) {
      // Both lack a start here, so neither can end the other, and the one kept first stays.
      if (!period.from) continue;
      const to = addDays(period.from, -1);
      apart.pop();
      if (start(last) <= to) apart.push({ ...last, to });
    }
    apart.push(period);
  }
  return apart;
}

export const readTemplate = withId<Template>({
  ...STEP,
  ...LOOK,
  id: text,
  chunks: listOf((value) => (isRecord(value) ? mend(value, STEP) : undefined)),
  recurrence: cleanRecurrence,
  periods: (value) => (value === undefined ? undefined : cleanPeriods(value)),
  archived: flag,
  lastSpawned: day,
});
