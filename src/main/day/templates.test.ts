import { mkdirSync, rmdirSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { startStorage, temporaryFolder } from '../../../test/support/storage';
import type { Template } from '../../shared/templates';
import type { Sender } from '../../shell/contract';
import { cleanTemplate } from './templateRules';
import { createTemplates } from './templates';

const from = {} as Sender;
let folder: ReturnType<typeof temporaryFolder>;

beforeEach(() => {
  folder = temporaryFolder();
});
afterEach(() => folder.remove());

function start() {
  const storage = startStorage(folder);
  return { ...storage, ...createTemplates({ openDocument: storage.open }) };
}

const template = (id: string, change: Partial<Template> = {}): Template => ({
  id,
  title: id,
  chunks: [],
  recurrence: { type: 'daily' },
  ...change,
});
const file = (name: string) => join(folder.dataFolder, 'profiles/guest', name);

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
  expect(cleanTemplate({ id: 'a', recurrence })?.recurrence).toEqual(expected);
});

const monthly = { type: 'monthly', day: 40 };
test.each<[string, unknown, unknown]>([
  ['a later start ends the period before it', ['05-01 05-31', '05-20 06-10'], ['05-01 05-19', '05-20 06-10']],
  ['of two with one start the later one counts', ['05-10 ', '05-10 05-12'], ['05-10 05-12']],
  ['a reversed period is turned', ['06-10 06-01'], ['06-01 06-10']],
  ['only one reaches back without end', ['05-01 ', ' 05-03', ' 06-01'], [' 04-30', '05-01 ']],
  ['those apart stay apart', ['07-01 07-02', '05-01 05-02'], ['05-01 05-02', '07-01 07-02']],
])('periods have no day in common: %s', (_, given, expected) => {
  const period = (days: string) => {
    const [first, last] = days.split(' ');
    return { ...(first && { from: `2025-${first}` }), ...(last && { to: `2025-${last}` }) };
  };
  const periods = (all: unknown) => (all as string[]).map(period);
  expect(cleanTemplate({ id: 'a', periods: periods(given) })?.periods).toEqual(periods(expected));
});

test('a period keeps what it changes, and is left out when its days are no dates', () => {
  const sound = { from: '2025-06-01', minutes: 10, recurrence: monthly };
  const periods = [sound, { from: '2025-6-1' }, { from: '2025-02-30' }, { to: 5 }, null];
  expect(cleanTemplate({ id: 'a', periods })?.periods).toEqual([
    { ...sound, recurrence: { type: 'monthly', day: 31 } },
  ]);
  expect(cleanTemplate({ id: 'a' })).not.toHaveProperty('periods');
  expect(cleanTemplate({ id: 'a', periods: 'none' })?.periods).toEqual([]);
});

test('templates are added, changed and removed, and are there after a restart', async () => {
  const { handlers, scope } = start();
  const { add, update, remove, setAll, markSpawned } = handlers;
  for (const id of ['a', 'b', 'c']) await add([template(id)], from);
  await add([template('b', { title: 'again' })], from);
  await add([{ title: 'nobody' }], from);
  await update(['a', { id: 'x', minutes: 25, recurrence: monthly }], from);
  await update(['unknown', { minutes: 5 }], from);
  await markSpawned(['a', '2025-02-30'], from);
  await markSpawned(['a', '2025-03-01'], from);
  const expected = [
    template('a', { minutes: 25, recurrence: { type: 'monthly', day: 31 }, lastSpawned: '2025-03-01' }),
    template('b', { title: 'again' }),
  ];
  expect(await remove(['c'], from)).toEqual(expected);
  expect(await setAll([{}], from)).toEqual(expected);
  expect(await start().handlers.list([], from)).toEqual(expected);

  scope.switchScope('ada@example.org', true);
  expect(await setAll([[]], from)).toEqual(expected);
  scope.markScopeReady();
  expect(await setAll([undefined], from)).toEqual([]);
});

test('a leave archives the templates in use, and its end brings back those', async () => {
  const { handlers, pauseForLeave, restoreFromLeave } = start();
  expect(restoreFromLeave()).toEqual([]);
  await handlers.setAll([[template('a'), template('old', { archived: true }), template('b'), template('c')]], from);
  expect(pauseForLeave()).toEqual(['a', 'b', 'c']);
  await handlers.add([template('new')], from);
  expect(start().pauseForLeave()).toEqual(['a', 'b', 'c']);
  const archived = async () =>
    (await start().handlers.list([], from)).filter((each) => each.archived).map(({ id }) => id);
  expect(await archived()).toEqual(['a', 'old', 'b', 'c']);

  const { handlers: later, restoreFromLeave: restore } = start();
  await later.update(['b', { archived: false }], from);
  await later.remove(['c'], from);
  expect(restore()).toEqual(['a']);
  expect(await archived()).toEqual(['old']);
  expect(start().restoreFromLeave()).toEqual([]);
});

test('what a leave has archived is never forgotten, whatever cannot be saved', async () => {
  const { handlers, pauseForLeave } = start();
  await handlers.add([template('a')], from);
  mkdirSync(file('tovrin-timeoff-pause.json.tmp'));
  expect(pauseForLeave()).toEqual([]);
  expect(await handlers.list([], from)).toEqual([template('a')]);
  rmdirSync(file('tovrin-timeoff-pause.json.tmp'));
  expect(pauseForLeave()).toEqual(['a']);

  const { restoreFromLeave, scope } = start();
  mkdirSync(file('tovrin-templates.json.tmp'));
  expect(restoreFromLeave()).toEqual(['a']);
  rmdirSync(file('tovrin-templates.json.tmp'));
  expect(start().restoreFromLeave()).toEqual(['a']);

  start().pauseForLeave();
  scope.switchScope('ada@example.org', true);
  expect(restoreFromLeave()).toEqual([]);
  scope.markScopeReady();
  expect(restoreFromLeave()).toEqual(['a']);
});
