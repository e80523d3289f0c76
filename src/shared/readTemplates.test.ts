/*
 * Checks that `readTemplate` turns whatever was stored into a template that can be scheduled. Two
 * tables cover the parts with rules of their own, the recurrence and the periods; the tests after
 * them cover what a period keeps and a template in which nearly every field is broken. Values are
 * mended or dropped one by one, and input without a textual id gives undefined.
 */
import { expect, test } from 'vitest';
import { readTemplate } from './readTemplates';

// Numbers are rounded and brought into range, so 61 gives 60 and 7.6 gives 8, but the text '7'
// counts as no number and gives the fallback, 2.
test.each<[string, unknown, unknown]>([
  ['no rule', undefined, { type: 'daily' }],
  ['an unknown rule', { type: 'yearly', n: 3 }, { type: 'daily' }],
  ['too often', { type: 'everyNDays', n: 1 }, { type: 'everyNDays', n: 2 }],
  ['too seldom', { type: 'everyNDays', n: 61 }, { type: 'everyNDays', n: 60 }],
  ['a fraction', { type: 'everyNDays', n: 7.6, day: 4 }, { type: 'everyNDays', n: 8 }],
  ['a text', { type: 'everyNDays', n: '7' }, { type: 'everyNDays', n: 2 }],
  ['odd weekdays', { type: 'weekly', weekdays: [5, 1, 5, 7, 2.5] }, { type: 'weekly', weekdays: [1, 5] }],
  ['no weekday', { type: 'weekly', weekdays: [7] }, { type: 'daily' }],
  ['no day of the month', { type: 'monthly' }, { type: 'monthly', day: 1 }],
  [
    'odd times',
    { type: 'daily', times: ['9:00', '09:00', '24:00', '07:30', '09:00', 930] },
    { type: 'daily', times: ['07:30', '09:00'] },
  ],
  ['no sound time', { type: 'daily', times: ['noon'] }, { type: 'daily' }],
])('of %s a page gets a sound one', (_, recurrence, expected) => {
  expect(readTemplate({ id: 'a', recurrence })?.recurrence).toEqual(expected);
});

const monthly = { type: 'monthly', day: 40 };
test.each<[string, unknown, unknown]>([
  ['a later start ends the period before it', ['05-01 05-31', '05-20 06-10'], ['05-01 05-19', '05-20 06-10']],
  ['of two with one start the later one counts', ['05-10 ', '05-10 05-12'], ['05-10 05-12']],
  ['a reversed period is turned', ['06-10 06-01'], ['06-01 06-10']],
  ['only one reaches back without end', ['05-01 ', ' 05-03', ' 06-01'], [' 04-30', '05-01 ']],
  ['those apart stay apart', ['07-01 07-02', '05-01 05-02'], ['05-01 05-02', '07-01 07-02']],
])('periods have no day in common: %s', (_, given, expected) => {
  // Splitting at the space leaves an empty text for an open end: ' 05-03' becomes a period with
  // only a `to`, and '05-01 ' one with only a `from`.
  const period = (days: string) => {
    const [first, last] = days.split(' ');
    return { ...(first && { from: `2025-${first}` }), ...(last && { to: `2025-${last}` }) };
  };
  const periods = (all: unknown) => (all as string[]).map(period);
  expect(readTemplate({ id: 'a', periods: periods(given) })?.periods).toEqual(periods(expected));
});

test('a period keeps what it changes, and is left out when its days are no dates', () => {
  const sound = { from: '2025-06-01', minutes: 10, recurrence: monthly };
  // Apart from the first, each entry has a bound that is no date or is no record at all, and is
  // dropped whole.
  const periods = [sound, { from: '2025-6-1' }, { from: '2025-02-30' }, { to: 5 }, null];
  expect(readTemplate({ id: 'a', periods })?.periods).toEqual([{ ...sound, recurrence: { type: 'monthly', day: 31 } }]);
  // Absent periods stay absent, while a value that is no list becomes an empty one.
  expect(readTemplate({ id: 'a' })).not.toHaveProperty('periods');
  expect(readTemplate({ id: 'a', periods: 'none' })?.periods).toEqual([]);
});

test('a recurring task reads as one that can make its tasks, whatever is stored', () => {
  // `later` is a field that the reader does not know, and it has to survive.
  const broken = { id: 'a', later: 1, title: 5, minutes: '25', tags: 'none', archived: 'no', lastSpawned: 'today' };
  expect(readTemplate(broken)).toEqual({ id: 'a', later: 1, title: '', chunks: [], recurrence: { type: 'daily' } });
  const chunks = [{ title: 'Step', minutes: 5, later: 1 }, null, { tags: ['t', 7] }];
  expect(readTemplate({ id: 'a', chunks })?.chunks).toEqual([chunks[0], { title: '', tags: ['t'] }]);
  for (const nothing of [null, 'a', {}, { id: 5 }]) expect(readTemplate(nothing)).toBeUndefined();
});
