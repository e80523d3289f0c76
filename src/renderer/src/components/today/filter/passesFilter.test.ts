import { expect, test } from 'vitest';
import { NON_TAG_ID } from '../../../../../shared/tags';
import { aStep, aTask } from '../../../testing/fixtures';
import { isNarrowing, passesFilter } from './passesFilter';

const projects = [
  { id: 'default', name: 'Default' },
  { id: 'school', name: 'School' },
];
const tags = [
  { id: 'deep', name: 'deep work', color: '#2dd4bf' },
  { id: 'quick', name: 'quick', color: '#fbbf24' },
];
const tasks = [
  aTask('deep', { tags: ['deep'] }),
  aTask('both', { projectId: 'school', tags: ['deep', 'quick'] }),
  aTask('plain'),
  aTask('own tags under steps', { tags: ['deep'], chunks: [aStep('one')] }),
  aTask('tagged step', { chunks: [aStep('one'), aStep('two', { tags: ['quick'] })] }),
  aTask('deleted', { projectId: 'gone', tags: ['gone'] }),
];

test.each<[hiddenProjects: string[], hiddenTags: string[], titles: string]>([
  [[], [], 'deep, both, plain, own tags under steps, tagged step, deleted'],
  [['school'], [], 'deep, plain, own tags under steps, tagged step, deleted'],
  [['default', 'school', 'gone'], [], 'deleted'],
  [[], ['deep'], 'both, plain, own tags under steps, tagged step, deleted'],
  [[], [NON_TAG_ID], 'deep, both, tagged step'],
  [[], ['deep', 'quick'], 'plain, own tags under steps, deleted'],
  [[], ['deep', 'quick', NON_TAG_ID], ''],
])('without projects %j and tags %j', (hiddenProjects, hiddenTags, titles) => {
  const selection = { hiddenProjects: new Set(hiddenProjects), hiddenTags: new Set(hiddenTags) };
  const shown = tasks.filter(passesFilter(selection, projects, tags));
  expect(shown.map(({ title }) => title).join(', ')).toBe(titles);
  expect(isNarrowing(selection, projects, tags)).toBe(titles !== tasks.map(({ title }) => title).join(', '));
});
