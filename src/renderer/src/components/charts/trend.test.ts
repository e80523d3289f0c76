import { expect, test } from 'vitest';
import { translator } from '../../../../i18n/translate';
import { addDays, today } from '../../../../shared/days';
import { buildTrendBars, type FocusDays, fmtTrend, type Granularity, readDays } from './trend';

const t = translator('en', { 'unit.weekShort': 'W{n}' });
const TODAY = '2026-03-14';
const bars = (gran: Granularity, days: FocusDays = {}, off: readonly string[] = [], today = TODAY) =>
  buildTrendBars(days, new Set(off), gran, today, t, 'en');
const minutes = (n: number) => ({ focusSeconds: n * 60 });
const before = (count: number, last = TODAY) => Array.from({ length: count }, (_, ago) => addDays(last, -ago));

test('a stretch is called as short as it can be', () => {
  const named = (['day', 'week', 'month', 'year'] as const).map((gran) => fmtTrend(t, 'en', gran, '2026-03-05'));
  expect(named).toEqual(['Mar 5', 'Mar. W1', 'Mar. 26', '2026']);
  expect(['07', '08', '29', '31'].map((day) => fmtTrend(t, 'en', 'week', `2026-03-${day}`))).toEqual(
    [1, 2, 5, 5].map((week) => `Mar. W${week}`),
  );
});

test.each([
  { gran: 'day', count: 14, first: 'Mar 1', last: 'Mar 14', value: 30 },
  { gran: 'week', count: 12, first: 'Dec. W4', last: 'Mar. W2', value: 30 + 20 },
  { gran: 'month', count: 12, first: 'Apr. 25', last: 'Mar. 26', value: 30 + 20 + 10 },
  { gran: 'year', count: 2, first: '2024', last: '2026', value: 30 + 20 + 10 },
] as const)('focus by $gran, the oldest first', ({ gran, count, first, last, value }) => {
  const days = { [TODAY]: minutes(30), '2026-03-08': minutes(20), '2026-03-07': minutes(10), '2024-06-01': minutes(5) };
  const all = bars(gran, days);
  expect([all.length, all[0]?.label, all.at(-1)]).toEqual([count, first, { label: last, value, rest: false }]);
});

test('of the days that others tell, those up to tomorrow count', () => {
  const days = { '2024-02-29': 5, [today()]: 20, [addDays(today(), 1)]: 10 };
  expect(readDays({ ...days, [addDays(today(), 2)]: 1, '9999-12-31': 1, '0001-01-01': 1, never: 1 })).toEqual(days);
});

test('only a stretch that is off as a whole is time off, as high as an average one with focus', () => {
  const days = { '2026-03-12': minutes(20), '2026-03-13': minutes(40) };
  const daily = bars('day', days, ['2026-03-11', '2026-03-12', TODAY]);
  expect(daily.slice(-5)).toMatchObject([
    { value: 0, rest: false },
    { value: 30, rest: true },
    { value: 20, rest: false },
    { value: 40, rest: false },
    { value: 30, rest: true },
  ]);
  expect(bars('week', {}, before(5)).at(-1)).toMatchObject({ value: 0, rest: false });
  expect(bars('week', {}, before(7)).at(-1)).toMatchObject({ value: 0, rest: true });
  // Days to come say nothing.
  expect(bars('month', {}, ['2026-03-01'], '2026-03-01').at(-1)).toMatchObject({ rest: true });
  expect(bars('year', {}, before(73)).at(-1)).toMatchObject({ label: '2026', rest: true });
  expect(bars('year')).toEqual([]);
});
