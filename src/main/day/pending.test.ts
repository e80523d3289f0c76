import { expect, test } from 'vitest';
import type { PendingChange, SyncPending } from '../../shared/pending';
import { applyPendingChange, cleanPending } from './pending';

const empty = cleanPending(undefined);
const after = (...changes: PendingChange[]): SyncPending => changes.reduce(applyPendingChange, empty);

test('an empty ledger, whatever it is read from', () => {
  const nothing = { tasks: [], chunks: [], tags: [], projects: [], templates: [], pushes: [] };
  expect(empty).toEqual({ ...nothing, edits: { seq: 0, entries: {} } });
  expect(cleanPending([1])).toEqual(empty);
  expect(cleanPending({ tasks: 'a', edits: 5, pushes: {} })).toEqual(empty);
  expect(
    applyPendingChange(empty, { add: 5, remove: null, edits: [], pushes: 'x' } as unknown as PendingChange),
  ).toEqual(empty);
});

test('deleted records are remembered once each, the newest last, until they are confirmed', () => {
  const { tasks, tags } = after(
    { add: { tasks: ['a', 'b'], tags: ['t'] } },
    { add: { tasks: ['c', 'a', '', 5 as unknown as string, 'd'] }, remove: { tasks: ['b', 'd'], tags: ['unknown'] } },
  );
  expect({ tasks, tags }).toEqual({ tasks: ['a', 'c'], tags: ['t'] });
  const many = Array.from({ length: 5001 }, (_, n) => `${n}`);
  expect(after({ add: { tasks: many } }).tasks).toEqual(many.slice(1));
});

test('the last edit of a record counts, with the value that it set', () => {
  const edited = after(
    {
      edits: {
        set: { tasks: { a: 9 }, settings: { petName: 9, lang: 9 } },
        values: { settings: { petName: 'Bo', lang: null, other: 1 } },
      },
    },
    { edits: { set: { tasks: { a: 7, b: 10, c: 0, d: 1.5, e: 2 ** 53 } }, values: { settings: { petName: 'old' } } } },
  );
  expect(edited.edits).toEqual({
    seq: 10,
    entries: { tasks: { a: 9, b: 10 }, settings: { petName: 9, lang: 9 } },
    values: { settings: { petName: 'Bo', lang: null } },
  });
  const again = applyPendingChange(edited, { edits: { set: { settings: { petName: 11 } }, seq: 20 } });
  expect(again.edits).toMatchObject({ seq: 20, entries: { settings: { petName: 11 } } });
  expect(again.edits.values).toEqual({ settings: { lang: null } });
});

test('what has reached the service is cleared, edits made since are not', () => {
  const { edits, pushes } = after(
    {
      edits: { set: { tasks: { a: 12, b: 13 }, ai: { tone: 5 } }, values: { ai: { tone: 'warm' } } },
      pushes: { add: { id: 'one', seq: 12 } },
    },
    { pushes: { add: { id: 'two', seq: 13 } } },
    { edits: { clearUpTo: 12 } },
  );
  expect(edits).toEqual({ seq: 13, entries: { tasks: { b: 13 } }, cleared: 12 });
  expect(pushes).toEqual([{ id: 'two', seq: 13 }]);
  expect(after({ edits: { clearUpTo: 12 } }, { edits: { clearUpTo: 3 } }).edits).toMatchObject({
    seq: 12,
    cleared: 12,
  });
});

test('above the limit the oldest edits and pushes go', () => {
  const set = Object.fromEntries(Array.from({ length: 5002 }, (_, n) => [`task ${n}`, n === 0 ? 9000 : n]));
  const { entries } = after({ edits: { set: { tasks: set } } }).edits;
  expect(Object.keys(entries.tasks ?? {})).toHaveLength(5000);
  expect(entries.tasks).not.toHaveProperty('task 2');
  expect(entries.tasks).toMatchObject({ 'task 0': 9000, 'task 3': 3 });

  const pushes = Array.from({ length: 51 }, (_, n): PendingChange => ({ pushes: { add: { id: `${n}`, seq: n + 1 } } }));
  const sent = after(...pushes, { pushes: { add: { id: '7', seq: 99 }, remove: ['8', 'unknown'] } }).pushes;
  expect(sent).toHaveLength(49);
  expect([sent[0], sent.at(-1)]).toEqual([
    { id: '1', seq: 2 },
    { id: '7', seq: 99 },
  ]);
});

test('keys may be called anything', () => {
  const numbers = JSON.parse('{"__proto__": 3, "constructor": 4}');
  const change = { edits: { set: { settings: numbers }, values: { settings: JSON.parse('{"__proto__": {"x": 1}}') } } };
  const stored = JSON.stringify(after(change));
  const { entries, values } = cleanPending(JSON.parse(stored)).edits;
  expect(Object.entries(entries.settings ?? {})).toEqual([
    ['__proto__', 3],
    ['constructor', 4],
  ]);
  expect(Object.entries(values?.settings ?? {})).toEqual([['__proto__', { x: 1 }]]);
  expect(({} as { x?: number }).x).toBeUndefined();
});

test.each([
  [
    { edits: { seq: 3, cleared: 5, entries: { tasks: { a: 8 } } } },
    { seq: 8, cleared: 5, entries: { tasks: { a: 8 } } },
  ],
  [
    { unsentEdit: true, edits: { seq: 4 } },
    { seq: 4, entries: { other: { legacy: 4 } } },
  ],
  [{ unsentEdit: true }, { seq: 1, entries: { other: { legacy: 1 } } }],
  [
    { unsentEdit: true, edits: { entries: { tags: { t: 2 } } } },
    { seq: 2, entries: { tags: { t: 2 } } },
  ],
  [
    { edits: { entries: { ai: { tone: 2 } }, values: { ai: { tone: 'warm', gone: 1 }, tasks: { a: 1 } } } },
    { seq: 2, entries: { ai: { tone: 2 } }, values: { ai: { tone: 'warm' } } },
  ],
])('%j is read as edits %j', (stored, edits) => {
  const clean = cleanPending(stored);
  expect(clean.edits).toEqual(edits);
  expect(cleanPending(clean)).toEqual(clean);
});

test('what a newer version keeps stays', () => {
  expect(applyPendingChange(cleanPending({ skies: ['a'] }), { edits: { seq: 1 } })).toHaveProperty('skies', ['a']);
});
