import { expect, test } from 'vitest';
import type { Template } from '../../../../shared/templates';
import { aTask } from '../../testing/fixtures';
import { previewsOf, tasksOn } from './lists';

const TODAY = '2026-03-04';
const TOMORROW = '2026-03-05';

test('a task is on the list of its day, or on that of all days ahead', () => {
  const tasks = [
    aTask('any'),
    aTask('past', { plannedFor: '2026-03-01' }),
    aTask('today', { plannedFor: TODAY }),
    aTask('far', { plannedFor: '2026-04-01' }),
  ];
  const on = (...args: [mode: 'today' | 'tomorrow', day: string | null]) =>
    tasksOn(args[0], tasks, args[1]).map(({ title }) => title);
  expect(on('today', TODAY)).toEqual(['any', 'past', 'today']);
  expect(on('tomorrow', TODAY)).toEqual(['far']);
  expect(on('today', null)).toEqual(['any']);
});

test('tomorrow shows what templates will make, once', () => {
  const run: Template = {
    id: 'run',
    title: 'Run',
    minutes: 20,
    chunks: [{ title: 'Stretch' }],
    recurrence: { type: 'daily', times: ['09:00', '07:30'] },
    lastSpawned: TODAY,
  };
  const holidays: Template = {
    ...run,
    id: 'rest',
    recurrence: { type: 'daily' },
    periods: [{ from: TOMORROW, minutes: 90 }],
  };
  const late: Template = { ...run, id: 'late', periods: [{ from: '2026-06-01' }] };
  const planned = aTask('Run', { templateId: 'run', plannedFor: TOMORROW, scheduledAt: `${TOMORROW}T07:30:00` });
  const previews = (tasks = [planned]) => previewsOf([run, holidays, late], tasks, TODAY, TOMORROW);
  expect(previews([]).map(({ id }) => id)).toEqual([
    'tpl-preview-run-07:30',
    'tpl-preview-run-09:00',
    'tpl-preview-rest',
  ]);
  expect(previews()).toMatchObject([
    { scheduledAt: `${TOMORROW}T09:00:00`, chunks: [{ id: 'tpl-preview-run-09:00-0', done: false }] },
    { id: 'tpl-preview-rest', minutes: 20, plannedFor: TOMORROW },
  ]);
});
