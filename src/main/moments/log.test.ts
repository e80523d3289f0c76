import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startStorage, temporaryFolder } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import type { Moment } from '../../shared/moments';
import type { Sender } from '../../shell/contract';
import { momentHandlers } from './handlers';
import { createMoments } from './log';
import { diffMilestones } from './milestones';

let folder: ReturnType<typeof temporaryFolder>;

beforeEach(() => {
  stopTime('2026-03-04T10:00:00Z');
  folder = temporaryFolder();
});
afterEach(() => folder.remove());

function start() {
  const storage = startStorage(folder);
  return { ...storage, moments: createMoments({ openDocument: storage.open }) };
}

const ids = (moments: readonly Moment[]) => moments.map(({ id }) => id);

test('a moment keeps its colour and is there after a restart', () => {
  const { moments } = start();
  const done = moments.append({
    type: 'taskDone',
    id: 'taskDone:1',
    meta: { taskTitle: 'Essay', taskId: '1', minutes: 25 },
  });
  expect(done).toEqual({
    id: 'taskDone:1',
    ts: Date.now(),
    type: 'taskDone',
    color: '#c4b5fd',
    meta: { taskTitle: 'Essay', taskId: '1', minutes: 25 },
  });
  const full = moments.append({ type: 'energyFull', ts: 5 });
  expect(full).toEqual({ id: expect.stringMatching(/^[0-9a-f-]{36}$/), ts: 5, type: 'energyFull', color: full.color });
  expect(start().moments.list()).toEqual([done, full]);
});

test('the same event is logged once', () => {
  const { moments } = start();
  const first = moments.append({ type: 'levelUp', id: 'levelUp:5', meta: { level: 5 } });
  vi.advanceTimersByTime(1000);
  expect(moments.append({ type: 'levelUp', id: 'levelUp:5', meta: { level: 6 } })).toBe(first);
  const twice = { type: 'achievement', id: 'achievement:first' } as const;
  const [one, two] = moments.appendAll([twice, twice]);
  expect(two).toBe(one);
  expect(ids(moments.list())).toEqual(['levelUp:5', 'achievement:first']);
});

test('the oldest moments make room, and may then come again', () => {
  const { moments } = start();
  moments.appendAll(Array.from({ length: 10_000 }, (_, n) => ({ type: 'focusFree', id: `${n}` })));
  moments.append({ type: 'focusFree', id: 'new' });
  moments.append({ type: 'focusFree', id: '0' });
  const kept = ids(start().moments.list());
  expect(kept).toHaveLength(10_000);
  expect([kept[0], ...kept.slice(-2)]).toEqual(['2', 'new', '0']);
});

test('a moment taken back is gone for good, unless the user is changing', () => {
  const { moments, scope } = start();
  for (const id of ['a', 'b', 'c']) moments.append({ type: 'taskDone', id });
  expect(moments.remove('a')).toBe(true);
  expect(moments.remove('a')).toBe(false);
  expect(ids(start().moments.list())).toEqual(['b', 'c']);

  scope.switchScope('ada@example.org', true);
  expect(ids(moments.list())).toEqual(['b', 'c']);
  expect(moments.remove('b')).toBe(false);
  expect(moments.append({ type: 'taskDone', id: 'd' })).toMatchObject({ id: 'd', color: expect.stringMatching(/^#/) });
  expect(ids(moments.list())).toEqual(['b', 'c']);
});

test('what cannot be saved stays in force for this run', () => {
  const { moments } = start();
  moments.append({ type: 'taskDone', id: 'a' });
  mkdirSync(join(folder.dataFolder, 'profiles/guest/tovrin-moments.json.tmp'));
  moments.append({ type: 'taskDone', id: 'b' });
  expect(moments.remove('a')).toBe(true);
  expect(ids(moments.list())).toEqual(['b']);
  expect(ids(start().moments.list())).toEqual(['a']);
});

test('a day holds what a calendar of the asked zone shows on it', () => {
  const { moments } = start();
  const at = (id: string, time: string) => moments.append({ type: 'breakTaken', id, ts: Date.parse(time) });
  at('late', '2026-03-04T22:30:00Z');
  at('first', '2026-03-04T00:00:00Z');
  at('yesterday', '2026-03-03T23:59:59Z');
  at('far east', '2026-03-03T10:00:00Z');
  at('far west', '2026-03-05T10:30:00Z');
  expect(ids(moments.today('UTC'))).toEqual(['late', 'first']);
  expect(ids(moments.forDay('2026-03-05', 'Europe/Helsinki'))).toEqual(['late', 'far west']);
  expect(ids(moments.forDay('2026-03-04', 'Pacific/Kiritimati'))).toEqual(['first', 'yesterday', 'far east']);
  expect(ids(moments.forDay('2026-03-04', 'Pacific/Pago_Pago'))).toEqual(['late', 'far west']);
});

test('pages may send anything', async () => {
  const { moments } = start();
  const taken: unknown[][] = [];
  const settings = { readTz: () => 'Pacific/Kiritimati' };
  const handlers = momentHandlers({ moments, settings, takeBack: (...args) => taken.push(args) });
  const from = {} as Sender;
  for (const sent of [null, 'taskDone', {}, { type: 5 }]) handlers.append([sent], from);
  handlers.append([{ type: 'taskDone', id: 7, ts: 1e300, meta: 'none' }], from);
  handlers.append([{ type: 'coFocus', id: 'co', ts: 5, meta: { taskTitle: 5 } }], from);
  const all = await handlers.list(['0'], from);
  expect(all).toEqual([
    { id: expect.stringContaining('-'), ts: Date.now(), type: 'taskDone', color: expect.any(String) },
    { id: 'co', ts: 5, type: 'coFocus', color: expect.any(String), meta: { taskTitle: 5 } },
  ]);
  expect(await handlers.list([6], from)).toEqual(all.slice(0, 1));
  stopTime('2026-03-04T09:00:00Z');
  // In the zone of the settings it is tomorrow only from ten o'clock on.
  expect([await handlers.today([{}], from), await handlers.today(['UTC'], from)]).toEqual([[], all.slice(0, 1)]);
  handlers.remove([5, 'UTC'], from);
  handlers.remove(['co', null], from);
  expect(taken).toEqual([['co', undefined]]);
});

test('a rise in level is worth a moment, however many levels it was', () => {
  const tracks = { mind: 1, body: 1, discipline: 1, bond: 1, social: 1 };
  const before = { overall: 3, tracks };
  expect(diffMilestones(before, { overall: 5, tracks: { ...tracks, social: 2, mind: 4, body: 0 } })).toEqual([
    { type: 'levelUp', id: 'levelUp:5', meta: { level: 5 } },
    { type: 'aspectMilestone', id: 'aspectMilestone:mind:4', meta: { aspect: 'mind', level: 4 } },
    { type: 'aspectMilestone', id: 'aspectMilestone:social:2', meta: { aspect: 'social', level: 2 } },
  ]);
  expect(diffMilestones(before, before)).toEqual([]);
});
