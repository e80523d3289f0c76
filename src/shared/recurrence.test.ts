/*
 * Pins down on which days a template makes its task and how its rule is worded. `isDue` answers
 * for today and `projectsOnto` for days ahead; they differ for rules of every few days, so each is
 * run over a span of days with the `days` helper. The remaining tests cover how a period overrides
 * its template, the labels and the ordinals.
 */
import { expect, test } from 'vitest';
import { addDays, type Day } from './days';
import { effectiveOn, isDue, ordinal, projectsOnto, recurrenceLabel } from './recurrence';
import type { Recurrence, Template } from './templates';

const template = (recurrence: Recurrence, more: Partial<Template> = {}): Template => ({
  id: 't',
  title: 'Water the plants',
  chunks: [],
  recurrence,
  ...more,
});

/** The days of a span on which a test holds. */
const days = (from: Day, count: number, holds: (day: Day) => boolean): Day[] =>
  Array.from({ length: count }, (_, at) => addDays(from, at)).filter(holds);

// Each row gives a first day, how many days to try from there, and those of them on which the task
// is due.
test.each<[what: string, Template, from: Day, count: number, due: Day[]]>([
  [
    'the 31st falls on the last day of a shorter month',
    template({ type: 'monthly', day: 31 }),
    '2024-01-20',
    110,
    ['2024-01-31', '2024-02-29', '2024-03-31', '2024-04-30'],
  ],
  ['so does the 30th', template({ type: 'monthly', day: 30 }), '2025-02-20', 20, ['2025-02-28']],
  ['weekdays', template({ type: 'weekly', weekdays: [0, 3] }), '2026-03-04', 7, ['2026-03-04', '2026-03-08']],
  [
    'what is a few days old is due until it has been made',
    template({ type: 'everyNDays', n: 3 }, { lastSpawned: '2026-03-01' }),
    '2026-03-01',
    6,
    ['2026-03-04', '2026-03-05', '2026-03-06'],
  ],
  [
    'what a clock that was weeks ahead has made is due again once it is right',
    template({ type: 'everyNDays', n: 3 }, { lastSpawned: '2026-04-01' }),
    '2026-03-04',
    1,
    ['2026-03-04'],
  ],
  ['made today already', template({ type: 'daily' }, { lastSpawned: '2026-03-04' }), '2026-03-04', 1, []],
  ['archived', template({ type: 'daily' }, { archived: true }), '2026-03-04', 3, []],
  [
    'a period has its own rule, and days between periods have none',
    template(
      { type: 'daily' },
      {
        periods: [
          { to: '2026-03-02' },
          { from: '2026-03-05', to: '2026-03-10', recurrence: { type: 'weekly', weekdays: [5] } },
        ],
      },
    ),
    '2026-03-01',
    12,
    ['2026-03-01', '2026-03-02', '2026-03-06'],
  ],
  ['a rule of another version', template({ type: 'yearly' } as never), '2026-03-04', 3, []],
])('due: %s', (_, one, from, count, due) => {
  // `lastSpawned` stays the same over the whole span, as if the task were never made; that is why
  // the rule of 3 days, last made on 03-01, is due on 03-04 and on each day tried after it.
  expect(days(from, count, (day) => isDue(one, day))).toEqual(due);
});

test('a rule of a few days lands ahead on every such day after the last, and nowhere without one', () => {
  const rule: Recurrence = { type: 'everyNDays', n: 3 };
  // Unlike `isDue`, this wants an exact multiple of `n` days since the last task: 3, 6 and 9 days
  // after 03-01.
  const lands = (one: Template) => days('2026-03-01', 11, (day) => projectsOnto(one, day));
  expect(lands(template(rule, { lastSpawned: '2026-03-01' }))).toEqual(['2026-03-04', '2026-03-07', '2026-03-10']);
  // With no last day there is nothing to count from, although `isDue` would call the same template
  // due at once.
  expect(lands(template(rule))).toEqual([]);
  // Even a daily rule does not land on a text that is no day.
  expect(projectsOnto(template({ type: 'daily' }), 'tomorrow')).toBe(false);
});

test('a period changes only what it names', () => {
  // A period without bounds covers every day. It names no priority, so the template's 'low' has to
  // remain.
  const one = template({ type: 'daily' }, { minutes: 10, priority: 'low', periods: [{ minutes: 20 }] });
  expect(effectiveOn(one, '2026-03-04')).toEqual({ ...one, minutes: 20 });
  const bounds = template({ type: 'daily' }, { periods: [{ from: '2026-03-01' }] });
  // A period that changes nothing gives back the very same object, not a copy, hence `toBe`.
  expect(effectiveOn(bounds, '2026-03-04')).toBe(bounds);
});

// Up to three times are listed in order, and more are only counted. In the last row '9' is no
// valid time, so five entries count as four.
test.each<[Recurrence, string]>([
  [{ type: 'daily' }, 'Every day'],
  [{ type: 'everyNDays', n: 2, times: ['18:30', '09:00'] }, 'Every other day · 09:00, 18:30'],
  [{ type: 'everyNDays', n: 5 }, 'Every 5 days'],
  [{ type: 'weekly', weekdays: [5, 1, 3] }, 'Weekly · Mon, Wed, Fri'],
  [{ type: 'weekly', weekdays: [] }, 'Weekly (no days)'],
  [{ type: 'monthly', day: 22, times: ['01:00', '02:00', '9', '03:00', '04:00'] }, 'Monthly · 22nd · 4×/day'],
])('%j reads "%s"', (rule, label) => {
  expect(recurrenceLabel(rule)).toBe(label);
});

test('ordinals', () => {
  // 11 to 13 and 111 take 'th' in spite of their last digit, while 121 goes by its last digit
  // again.
  const numbers = [0, 1, 2, 3, 4, 11, 12, 13, 20, 21, 22, 23, 30, 31, 111, 121];
  expect(numbers.map(ordinal).join(' ')).toBe(
    '0th 1st 2nd 3rd 4th 11th 12th 13th 20th 21st 22nd 23rd 30th 31st 111th 121st',
  );
});
