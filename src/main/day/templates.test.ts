import { mkdirSync, rmdirSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { startStorage, temporaryFolder } from '../../../test/support/storage';
import type { Template } from '../../shared/templates';
import type { Sender } from '../../shell/contract';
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

test('templates are added, changed and removed, and are there after a restart', async () => {
  const { handlers, scope } = start();
  const { add, update, remove, setAll, markSpawned } = handlers;
  for (const id of ['a', 'b', 'c']) await add([template(id)], from);
  await add([template('b', { title: 'again' })], from);
  await add([{ title: 'nobody' }], from);
  await update(['a', { id: 'x', minutes: 25, recurrence: { type: 'monthly', day: 40 } }], from);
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
  expect(() => setAll([[]], from)).toThrow();
  expect(await handlers.list([], from)).toEqual(expected);
  scope.markScopeReady();
  expect(await setAll([undefined], from)).toEqual([]);
});

test('a page that asks hears of a list that is not on the disk, and can take it back', async () => {
  const { handlers, unsaved } = start();
  await handlers.add([template('a')], from);
  mkdirSync(file('tovrin-templates.json.tmp'));
  expect(() => handlers.add([template('b')], from)).toThrow('could not be saved');
  expect(() => handlers.setAll([[template('a')]], from)).toThrow('could not be saved');
  rmdirSync(file('tovrin-templates.json.tmp'));
  expect(unsaved.saveNow()).toBe(true);
  expect(await start().handlers.list([], from)).toEqual([template('a')]);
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

  mkdirSync(file('tovrin-templates.json.tmp'));
  expect(start().restoreFromLeave()).toEqual(['a']);
  rmdirSync(file('tovrin-templates.json.tmp'));
  expect(start().restoreFromLeave()).toEqual(['a']);

  start().pauseForLeave();
  const { restoreFromLeave, scope } = start();
  scope.switchScope('ada@example.org', true);
  expect(restoreFromLeave()).toEqual([]);
  scope.markScopeReady();
  expect(restoreFromLeave()).toEqual(['a']);
});
