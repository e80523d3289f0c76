import { expect, test } from 'vitest';
import { readTaskDocument } from './readTasks';

test('a list reads as something that a page can draw, whatever is stored', () => {
  const step = { id: 's', title: 'Step', done: true, minutes: 5, tags: ['t', 7], manualSeconds: 300 };
  const sound = {
    id: 'a',
    title: 'A',
    done: false,
    createdAt: '2026',
    chunks: [step, null, { title: 'no id' }],
    later: 1,
  };
  const broken = {
    id: 'b',
    title: 5,
    done: 'yes',
    chunks: 'none',
    minutes: '25',
    priority: 'urgent',
    plannedFor: '2026-02-30',
  };
  const { tasks, ...rest } = readTaskDocument({
    tasks: [sound, broken, 7, { id: '' }],
    activeId: 5,
    currentDay: 'today',
  });
  expect(rest).toEqual({ activeId: null, currentDay: undefined });
  expect(tasks).toEqual([
    { ...sound, chunks: [{ ...step, tags: ['t'] }] },
    { id: 'b', title: '', done: false, createdAt: '', chunks: [] },
  ]);
  for (const nothing of [null, 'list', { tasks: {} }]) expect(readTaskDocument(nothing).tasks).toEqual([]);
});
