/*
 * Checks what mergeSnapshots makes of this device's documents, the service's, and a ledger of
 * unsent edits. Plain JSON parts become snapshots through readSnapshot, the edits go into a new
 * ledger, and the result is compared with the expected parts. Lists and past days run through one
 * table; settings have their own test, as their edits count only together with a value. The last
 * test ties the merge to snapshotsEqual.
 */
import { expect, test } from 'vitest';
import type { EditMark, EditValues } from '../../../shared/pending';
import type { Json } from '../../../shared/read';
import { readSnapshot, type SyncSnapshot } from '../../../shared/snapshot';
import { snapshotsEqual } from './compare';
import { EditLedger } from './ledger';
import { mergeSnapshots } from './merge';

/**
 * The first letter of a title is its id, so 'b mine' and 'b theirs' are two copies of record b,
 * and the title that comes out tells which side won.
 */
const named = (...titles: string[]): Json[] =>
  titles.map((title) => ({ id: title.charAt(0), title, chunks: [] }) satisfies Json);
const snapshot = (parts: Json): SyncSnapshot => readSnapshot({ v: 2, ...parts }) as SyncSnapshot;
const day = (date: string, ...tasks: Json[]) => ({ date, tasks });

/**
 * The ledger is new for each merge, so without edits nothing counts as unsent. A setting named in
 * the edits but missing from the values is marked as edited, yet has no value to win with.
 */
function merge(local: Json, server: Json, edits: EditMark = {}, values: EditValues = {}): SyncSnapshot {
  const ledger = new EditLedger();
  ledger.record(edits, values);
  return mergeSnapshots(snapshot(local), snapshot(server), ledger);
}

// Each row holds a title, the local parts, the service's parts, the unsent edits and the expected
// result. In the last row, a keeps its edited tags but takes 20 minutes, as focus was sorted only
// on the service's side; b takes 20 for the same reason. For c neither side has sorted or logged,
// so the longer 50 stands, while the 1200 logged seconds of d beat a plan of 50.
test.each<[string, Json, Json, EditMark, Json]>([
  [
    'a deleted task stays deleted, also when it is edited elsewhere',
    { tasks: named('b new') },
    { deletedTaskIds: ['b'] },
    { tasks: ['b'] },
    { tasks: [] },
  ],
  [
    'an unsent edit wins, any other record is as the service has it; the order of the tasks is this device’s',
    { tasks: named('b mine', 'a mine') },
    { tasks: named('a theirs', 'b theirs', 'c theirs') },
    { tasks: ['b'] },
    { tasks: named('b mine', 'a theirs', 'c theirs') },
  ],
  [
    'tags stand as the service has them',
    { tags: named('n', 'b', 'a') },
    { tags: named('a', 'b', 'c') },
    { tags: ['n'] },
    { tags: named('a', 'b', 'c', 'n') },
  ],
  [
    'tags that were moved here stand as they were put',
    { tags: named('b', 'a') },
    { tags: named('a', 'b', 'c') },
    { tags: ['@order'] },
    { tags: named('b', 'a', 'c') },
  ],
  [
    'past rows without ids are the same by their place',
    { history: [day('2026-03-01', { title: 'Tea', done: true }, { title: 'Run' })] },
    { history: [day('2026-03-01', { title: 'Tee' })] },
    {},
    {
      history: [
        expect.objectContaining({ tasks: [expect.objectContaining({ title: 'Tee', done: true }), { title: 'Run' }] }),
      ],
    },
  ],
  [
    'a past day that was changed here keeps the change; what its users deleted on another device is gone',
    { history: [day('2026-03-01', { id: 'a', tags: ['x'] }, { id: 'b' })] },
    { history: [day('2026-03-01', { id: 'a', tags: ['y'] })], deletedTaskIds: ['b'] },
    { other: ['2026-03-01'] },
    { history: [expect.objectContaining({ tasks: [expect.objectContaining({ id: 'a', tags: ['x'] })] })] },
  ],
  [
    'a past day that another client has sent in parts is one again, with all that was done',
    {},
    {
      history: [
        { ...day('2026-03-01', { id: 'a', done: true }, { id: 'b' }), freeFocusSeconds: 60, weather: 'rain' },
        day('2026-03-01', { id: 'a', minutes: 20 }, { id: 'c' }),
      ],
    },
    {},
    {
      history: [
        {
          freeFocusSeconds: 60,
          weather: 'rain',
          tasks: [expect.objectContaining({ id: 'a', done: true, minutes: 20 }), { id: 'b' }, { id: 'c' }],
        },
      ],
    },
  ],
  [
    'an edit of the past holds for its task; where nobody has edited it, the longer time counts, but no plan once focus was sorted or logged',
    { history: [day('2026-03-01', ...['a', 'b', 'c', 'd'].map((id) => ({ id, tags: ['x'], minutes: 50 })))] },
    {
      history: [
        day(
          '2026-03-01',
          { id: 'a', tags: ['y'], minutes: 20, sortedSeconds: 1200 },
          { id: 'b', tags: ['y'], minutes: 20, sortedSeconds: 1200 },
          { id: 'c', tags: ['y'], minutes: 20 },
          { id: 'd', tags: ['y'], minutes: 20, loggedSeconds: 1200 },
        ),
      ],
    },
    { tasks: ['a'] },
    {
      history: [
        expect.objectContaining({
          tasks: [
            expect.objectContaining({ id: 'a', tags: ['x'], minutes: 20 }),
            expect.objectContaining({ id: 'b', tags: ['y'], minutes: 20 }),
            expect.objectContaining({ id: 'c', tags: ['y'], minutes: 50 }),
            expect.objectContaining({ id: 'd', tags: ['y'], minutes: 20 }),
          ],
        }),
      ],
    },
  ],
])('%s', (_, local, server, edits, merged) => {
  // Fields that a row leaves out of its expectation are not compared, but arrays must match in
  // length and order, so a record too many or a wrong order still fails.
  expect(merge(local, server, edits)).toMatchObject(merged);
});

test('a setting that was changed here wins with its value; without one, the service knows better', () => {
  const server = { settings: { focusLength: 25, lang: 'de', theirs: 1 }, ai: { persona: 'calm' } };
  const local = { settings: { focusLength: 50, lang: 'fr' }, ai: { persona: 'loud' } };
  expect(merge(local, server)).toMatchObject(server);
  const edits = { settings: ['focusLength', 'lang'] };
  // Both keys are edited, but only focusLength brings its value: it becomes 50, while lang stays
  // 'de' from the service.
  const { settings } = merge(local, server, edits, { settings: { focusLength: 50 } });
  expect(settings).toEqual({ focusLength: 50, lang: 'de', theirs: 1 });
  // With no ai record from the service, the local one is the base of the merge and comes through
  // whole.
  expect(merge(local, {}).ai).toEqual(local.ai);
});

test('what each device keeps for itself, and an empty map in any form, make no difference', () => {
  const one = snapshot({
    owner: 'a',
    growth: { waterCount: 1, dayRolledAt: 5, graceDay: 'x', hourly: {} },
    tagTime: {},
  });
  const other = snapshot({ growth: { waterCount: 1, hourly: [] }, tagTime: [], customization: { eyes: 'wide' } });
  expect(snapshotsEqual(one, other)).toBe(true);
  // The counterpart to the line above: a waterCount of 2 against 1 must still be seen as a
  // difference.
  expect(snapshotsEqual(one, { ...other, growth: { waterCount: 2 } })).toBe(false);
  // The merge takes owner, growth and customization from its first argument, so the result lacks
  // the 'wide' eyes of the other side and must equal it all the same.
  expect(snapshotsEqual(mergeSnapshots(one, other, new EditLedger()), other)).toBe(true);
});
