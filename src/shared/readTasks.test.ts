import { expect, test } from 'vitest';
import { readPastDay, readTaskDocument } from './readTasks';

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
    later: 1,
  });
  expect(rest).toEqual({ activeId: null, later: 1 });
  expect(tasks).toEqual([
    { ...sound, chunks: [{ ...step, tags: ['t'] }] },
    { id: 'b', title: '', done: false, createdAt: '', chunks: [] },
  ]);
  for (const nothing of [null, 'list', { tasks: {} }]) expect(readTaskDocument(nothing).tasks).toEqual([]);
});

test('a damaged task of a past day costs itself only, and one without ids keeps its place', () => {
  const early = { title: 'A', done: true, later: 1, chunks: [{ title: 'Step', done: true }] };
  const tasks = [early, null, { id: 'b', title: null, chunks: [5, { tags: 'none' }], tags: {} }];
  const read = [early, { id: 'b', title: '', done: false, chunks: [{ title: '', done: false }] }];
  expect(readPastDay({ tasks, freeFocusSeconds: '60', later: 1 })).toEqual({
    tasks: read,
    freeFocusSeconds: 0,
    later: 1,
  });
  expect(readPastDay(tasks)).toEqual({ tasks: read, freeFocusSeconds: 0 });
});
