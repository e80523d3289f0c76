import { expect, test } from 'vitest';
import { DEFAULT_TASK_VIEW, type TaskView } from '../../../../../shared/taskView';
import { aStep, aTask } from '../../../testing/fixtures';
import { applyTaskView } from './applyTaskView';

const tasks = [
  aTask('essay', { projectId: 'school', priority: 'high', minutes: 20, tags: ['deep'] }),
  aTask('Call', { priority: 'low', minutes: 10 }),
  aTask('biology', {
    projectId: 'school',
    minutes: 90,
    chunks: [aStep('read', { minutes: 15, tags: ['deep'] }), aStep('sum up')],
  }),
  aTask('dishes', { projectId: 'home', priority: 'low', minutes: 10, tags: ['quick'] }),
];

test.each<[why: string, view: Partial<TaskView>, titles: string]>([
  ['as it is', {}, 'essay Call biology dishes'],
  ['a task without a project is in the default one', { projects: ['default', 'home'] }, 'Call dishes'],
  ['a task without a priority has none', { priorities: ['none', 'high'] }, 'essay biology'],
  ['the tag of a step counts', { tags: ['deep', 'gone'] }, 'essay biology'],
  ['all three must hold', { projects: ['school'], tags: ['deep'], priorities: ['none'] }, 'biology'],
  ['nothing passes an empty filter', { tags: [] }, ''],
  ['names as people sort them', { sort: 'name' }, 'biology Call dishes essay'],
  ['equal ones keep their order', { sort: 'priority' }, 'biology Call dishes essay'],
  ['also downwards', { sort: 'priority', dir: 'desc' }, 'essay Call dishes biology'],
  ['most steps first', { sort: 'subtasks', dir: 'desc' }, 'biology essay Call dishes'],
  ['with steps, only their time counts', { sort: 'time' }, 'Call dishes biology essay'],
  ['the own order has one direction', { sort: 'manual', dir: 'desc' }, 'essay Call biology dishes'],
])('a list of tasks: %s', (_, view, titles) => {
  const shown = applyTaskView(tasks, { ...DEFAULT_TASK_VIEW, ...view }, 'en');
  expect(shown.map(({ title }) => title).join(' ')).toBe(titles);
});
