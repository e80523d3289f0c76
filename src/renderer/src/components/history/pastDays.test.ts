import { expect, test } from 'vitest';
import { aStep, aTask } from '../../testing/fixtures';
import { applyHistoryFind, dayBreakdown, dayTaskMinutes, type HistoryFind, NO_FIND, withPlaces } from './pastDays';

const days = withPlaces([
  {
    date: '2026-03-12',
    tasks: [aTask('Laundry'), aTask('Read', { chunks: [aStep('Deep work')] })],
    freeFocusSeconds: 0,
  },
  { date: '2026-03-11', tasks: [aTask('Call')], freeFocusSeconds: 0 },
  { date: '2026-02-01', tasks: [aTask('Deeper'), aTask('Laundry')], freeFocusSeconds: 0 },
]);

test.each<[find: Partial<HistoryFind>, found: string]>([
  [{ q: '  ' }, '12 0:Laundry 1:Read | 11 0:Call | 01 0:Deeper 1:Laundry'],
  [{ q: ' DEEP ' }, '12 1:Read | 01 0:Deeper'],
  [{ q: 'deep', from: '2026-03-01' }, '12 1:Read'],
  [{ q: ' ', from: '2026-03-11', to: '2026-03-11' }, '11 0:Call'],
  [{ to: '2026-03-11' }, '11 0:Call | 01 0:Deeper 1:Laundry'],
  [{ q: 'nothing' }, ''],
])('%o finds %s', (find, found) => {
  const shown = applyHistoryFind(days, { ...NO_FIND, ...find }).map(({ date, tasks }) =>
    [date.slice(8), ...tasks.map(({ index, title }) => `${index}:${title}`)].join(' '),
  );
  expect(shown.join(' | ')).toBe(found);
});

test('a day is summed up by what was done, and a task by its steps', () => {
  const done = { done: true, minutes: 25 };
  const open = { done: false, minutes: 40 };
  const tasks = [
    aTask('done', done),
    aTask('open', open),
    aTask('all steps', { done: false, minutes: 90, chunks: [aStep('one', done), aStep('two', { done: true })] }),
    aTask('a step', { done: true, chunks: [aStep('one', done), aStep('two', open), aStep('three', open)] }),
    aTask('no step', { done: true, minutes: 5, chunks: [aStep('one', open)] }),
  ];
  expect(dayBreakdown(tasks)).toEqual({ total: 5, full: 2, partial: 1, undone: 2 });
  expect(dayTaskMinutes(tasks)).toBe(75);
});
