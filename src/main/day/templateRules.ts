import { addDays, isDay } from '../../shared/days';
import { isRecord, type Json, list, record, text, whole } from '../../shared/read';
import type { Recurrence, Template, TemplatePeriod } from '../../shared/templates';

const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;
const isTime = (value: unknown): value is string => typeof value === 'string' && TIME.test(value);
const isWeekday = (value: unknown): value is number => [0, 1, 2, 3, 4, 5, 6].includes(value as number);

/** The entries that fit, in order and each once. */
const ordered = <T>(value: unknown, fits: (entry: unknown) => entry is T): T[] =>
  [...new Set(list(value, (entry) => (fits(entry) ? entry : undefined)))].sort();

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

function cleanPeriod(value: unknown): TemplatePeriod | undefined {
  if (!isRecord(value)) return undefined;
  const { from, to, recurrence, ...rest } = value;
  const bounds = [from, to].map((bound) => bound ?? undefined);
  if (!bounds.every((bound) => bound === undefined || isDay(bound))) return undefined;
  const [first, last] = from && to && from > to ? [to, from] : [from, to];
  return {
    ...rest,
    ...(isDay(first) && { from: first }),
    ...(isDay(last) && { to: last }),
    ...(isRecord(recurrence) && { recurrence: cleanRecurrence(recurrence) }),
  };
}

/** In order and without a day in common: a period that begins later ends the one before it. */
function cleanPeriods(value: unknown): TemplatePeriod[] {
  const start = ({ from = '' }: TemplatePeriod) => from;
  const periods = list(value, cleanPeriod).sort((one, other) =>
    start(one) < start(other) ? -1 : Number(start(one) > start(other)),
  );
  const apart: TemplatePeriod[] = [];
  for (const period of periods) {
    const last = apart.at(-1);
    if (last && (!last.to || start(period) <= last.to)) {
      if (!period.from) continue;
      const to = addDays(period.from, -1);
      apart.pop();
      if (start(last) <= to) apart.push({ ...last, to });
    }
    apart.push(period);
  }
  return apart;
}

/** A template that pages can rely on; what the core does not look at stays as it is. */
export function cleanTemplate(value: unknown): Template | undefined {
  if (!isRecord(value) || !text(value.id)) return undefined;
  const { periods, ...template } = value as unknown as Template;
  return {
    ...template,
    recurrence: cleanRecurrence(template.recurrence),
    ...(periods !== undefined && { periods: cleanPeriods(periods) }),
  };
}
