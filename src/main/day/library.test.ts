import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { randomFrom, seeds } from '../../../test/support/random';
import { startStorage, temporaryFolder, testSecrets } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import { type TimeTable, timeLeft } from '../../shared/tags';
import type { Sender } from '../../shell/contract';
import { createProjects } from './projects';
import { createTags } from './tags';
import { addSeconds, mergeTables, recentSlots } from './timeTable';

const from = {} as Sender;
const DAY = 24 * 3_600_000;

let folder: ReturnType<typeof temporaryFolder>;
let secrets: ReturnType<typeof testSecrets>;

beforeEach(() => {
  stopTime('2026-03-04T10:00:00Z');
  folder = temporaryFolder();
  secrets = testSecrets();
});
afterEach(() => folder.remove());

/** The program starts on the folder of the test, as one of the account's devices. */
function start(device = 'here', tz = 'UTC') {
  const storage = startStorage({ ...folder, secrets });
  const parts = { openDocument: storage.open, settings: { readTz: () => tz }, deviceId: () => device };
  const tags = createTags(parts);
  return { ...storage, tags: tags.handlers, projects: createProjects({ ...parts, tags }) };
}

const many = (count: number) => Array.from({ length: count }, (_, n) => ({ id: `${n}`, name: `${n}`, color: '#fff' }));

test('a library is saved as far as it fits, with sound names and colours', async () => {
  const { tags, projects, scope } = start();
  expect(await tags.saveLibrary([many(205)], from)).toEqual({ written: 200, dropped: 5 });
  const name = `  Deep\t\twork  ${'x'.repeat(40)}`;
  const given = [{ id: 'a', name, later: 1 }, { id: 'b', color: '#0123456789abcdef01' }, { name: 'nobody' }, null];
  await tags.saveLibrary([given], from);
  await projects.saveLibrary([[...given, { id: 'c', color: '#94a3b8', archived: 1 }]], from);
  expect(await tags.saveLibrary([{ tags: [] }], from)).toEqual({ written: 0, dropped: 0 });
  const cut = `Deep work ${'x'.repeat(30)}`;
  expect(await start().tags.list([], from)).toEqual([
    { id: 'a', name: cut, color: '#7c83ff' },
    { id: 'b', name: '', color: '#0123456789abcde' },
  ]);
  const kept = [
    { id: 'default', name: 'Default' },
    { id: 'a', name: cut },
    { id: 'b', name: '', color: '#0123456789abcde' },
    { id: 'c', name: '', color: '#94a3b8', archived: true },
  ];
  expect(await start().projects.list([], from)).toEqual(kept);

  scope.switchScope('ada@example.org', true);
  expect(() => projects.saveLibrary([many(3)], from)).toThrow();
  expect(await projects.list([], from)).toEqual(kept);
});

test('the default project stays, without the colour that it once had', async () => {
  const { projects, store, scope } = start();
  const coloured = (color: string) => [{ id: 'default', name: 'Mine', color }];
  store.writeObject(scope.resolve('tovrin-projects.json'), { projects: coloured('#94a3b8') });
  projects.removeProject(['default'], from);
  expect(await projects.list([], from)).toEqual([{ id: 'default', name: 'Mine' }]);
  await projects.saveLibrary([coloured('#123456')], from);
  expect(await projects.list([], from)).toEqual(coloured('#123456'));
});

test('focus is counted by tag and project, and what is taken back leaves nothing', async () => {
  const { tags, projects } = start('here', 'Pacific/Auckland');
  vi.setSystemTime('2026-03-04T11:30:00Z');
  projects.recordTime([null, [], 59.6], from);
  projects.recordTime(['thesis', ['deep', 'deep'], 300], from);
  tags.recordTime([['deep'], 300], from);
  const day = '2026-03-05';
  expect(await projects.getTime([], from)).toEqual({
    [day]: { default: { _total: { here: 60 } }, thesis: { _total: { here: 300 }, deep: { here: 300 } } },
  });
  expect(await start().tags.getTime([], from)).toEqual({ [day]: { _none: { here: 60 }, deep: { here: 300 } } });

  tags.recordTime([['deep', '_none'], -500], from);
  projects.recordTime(['thesis', ['deep'], -500], from);
  projects.recordTime([null, ['x'], 0.4], from);
  expect(timeLeft(await tags.getTime([], from))).toEqual({});
  expect(timeLeft(await projects.getTime([], from))).toEqual({ [day]: { default: { _total: { here: 60 } } } });
  expect(await tags.report([1], from)).toEqual([]);
  tags.recordTime([['deep'], 40], from);
  expect(await start().tags.report([1], from)).toEqual([{ tagId: 'deep', seconds: 40 }]);
});

test('reports cover the last days of all devices, the largest first', async () => {
  const { tags, projects } = start();
  projects.recordTime(['thesis', ['read'], 100], from);
  tags.recordTime([['read'], 100], from);
  vi.advanceTimersByTime(6 * DAY);
  projects.recordTime(['thesis', ['write'], 200], from);
  projects.recordTime(['home', [], 250], from);
  tags.recordTime([['write'], 200], from);
  await tags.mergeRemoteTime([{ '2026-03-10': { write: { there: 30 } } }], from);
  const today = [
    { tagId: '_none', seconds: 250 },
    { tagId: 'write', seconds: 230 },
  ];
  for (const days of [1, 0, -5, 'all']) expect(await tags.report([days], from)).toEqual(today);
  expect(await tags.report([7], from)).toEqual([...today, { tagId: 'read', seconds: 100 }]);
  expect(await tags.report([1e300], from)).toHaveLength(3);
  expect(await projects.report([7], from)).toEqual([
    {
      projectId: 'thesis',
      seconds: 300,
      tags: [
        { tagId: 'write', seconds: 200 },
        { tagId: 'read', seconds: 100 },
      ],
    },
    { projectId: 'home', seconds: 250, tags: [] },
  ]);
});

test('a report on today does not work through the years before', () => {
  const ownKeys = vi.fn(() => []);
  const table = { '2020-03-04': new Proxy({}, { ownKeys }), '2026-03-04': { a: { here: 60 } } };
  expect(recentSlots(table, 1, '2026-03-04')).toEqual([{ way: ['2026-03-04', 'a', 'here'], seconds: 60 }]);
  expect(ownKeys).not.toHaveBeenCalled();
});

test('of what several devices have counted, the larger number of each slot stays', async () => {
  const { tags, projects } = start();
  tags.recordTime([['a'], 80], from);
  const day = '2026-03-04';
  const remote = JSON.parse(`{
    "${day}": { "a": { "here": 50, "there": 70, "broken": -1 }, "__proto__": { "there": 5 }, "old": 9 },
    "2026-03-01": {}, "2026-02-30": { "a": { "there": 1 } }, "__proto__": { "a": { "there": 1 } }
  }`);
  await tags.mergeRemoteTime([remote], from);
  await tags.mergeRemoteTime([undefined], from);
  const merged = await start().tags.getTime([], from);
  expect(JSON.parse(JSON.stringify(merged))).toEqual(
    JSON.parse(`{ "${day}": { "a": { "here": 80, "there": 70 }, "__proto__": { "there": 5 } }, "2026-03-01": {} }`),
  );
  expect(({} as { there?: number }).there).toBeUndefined();

  await projects.mergeRemoteTime([{ [day]: { thesis: { _total: { there: 20 }, a: { there: 20 } } } }], from);
  projects.recordTime(['thesis', ['a'], 10], from);
  expect(await projects.report([1], from)).toEqual([
    { projectId: 'thesis', seconds: 30, tags: [{ tagId: 'a', seconds: 30 }] },
  ]);
});

test.each(seeds(5))('what devices count and take back adds up, however they hear of each other (seed %i)', (seed) => {
  const random = randomFrom(seed);
  const devices = ['desk', 'laptop', 'phone'].map((name) => ({ name, counted: 0, time: {} as TimeTable }));
  const hear = (one: (typeof devices)[number], { time }: (typeof devices)[number]) => {
    one.time = mergeTables(one.time, time);
  };
  for (let step = 0; step < 100; step += 1) {
    const device = random.pick(devices);
    const seconds = random.chance(0.5) ? 1 + random.below(900) : -random.below(device.counted + 1);
    device.counted += seconds;
    device.time = addSeconds(device.time, ['2026-03-04', 'thesis', 'read'], device.name, seconds);
    if (random.chance(0.5)) hear(random.pick(devices), random.pick(devices));
  }
  for (const one of devices) for (const other of devices) hear(one, other);
  const left = devices.filter(({ counted }) => counted > 0).map(({ name, counted }) => [name, counted]);
  const all = left.length > 0 ? { '2026-03-04': { thesis: { read: Object.fromEntries(left) } } } : {};
  for (const { time } of devices) expect(timeLeft(time)).toEqual(all);
});

test('a device takes back what others have counted, once also where two do it', async () => {
  const { tags } = start();
  const day = '2026-03-04';
  tags.recordTime([['a'], 100], from);
  const merge = (a: TimeTable) => tags.mergeRemoteTime([{ [day]: a }], from);
  await merge({ a: { there: 300 } });
  tags.recordTime([['a'], -250], from);
  expect(timeLeft(await tags.getTime([], from))).toEqual({ [day]: { a: { there: 150 } } });
  await merge({ a: { there: 300 }, '_taken:a': { there: 150 } });
  expect(await tags.report([1], from)).toEqual([{ tagId: 'a', seconds: 150 }]);
  await merge({ a: { there: 400 } });
  expect(await tags.report([1], from)).toEqual([{ tagId: 'a', seconds: 250 }]);
});

test('what is removed takes its time along', async () => {
  const { tags, projects } = start();
  await tags.saveLibrary([many(2)], from);
  await projects.saveLibrary([many(2)], from);
  tags.recordTime([['1'], 60], from);
  projects.recordTime(['0', ['1'], 60], from);
  projects.recordTime(['1', ['1'], 60], from);
  tags.recordTime([['1'], -10], from);
  projects.recordTime(['0', ['1'], -10], from);
  tags.removeTag(['1'], from);
  projects.removeTag(['1'], from);
  projects.removeProject(['1'], from);
  const restarted = start();
  expect(await restarted.tags.list([], from)).toEqual(many(1));
  expect(await restarted.projects.list([], from)).toEqual([{ id: 'default', name: 'Default' }, ...many(1)]);
  expect(await restarted.tags.getTime([], from)).toEqual({});
  expect(await restarted.projects.getTime([], from)).toEqual({
    '2026-03-04': { 0: { _total: { here: 60 }, '_taken:_total': { here: 10 } } },
  });
});

test('what early versions counted is this device’s; a file that cannot be read now is no empty one', async () => {
  const { store, scope } = start();
  const stored = (name: string, time: unknown) => store.writeObject(scope.resolve(name), { tags: many(1), time });
  stored('tovrin-tags.json', { '2026-03-01': { a: 30, b: 0, c: { there: 5 } } });
  stored('tovrin-projects.json', { '2026-03-01': { thesis: { _total: 30, a: 30 } } });
  secrets.works = false;
  const { tags, projects } = start();
  await expect(async () => tags.list([], from)).rejects.toThrow();
  expect(() => tags.recordTime([['a'], 5], from)).toThrow();
  secrets.works = true;
  expect(await tags.list([], from)).toEqual(many(1));
  expect(await tags.getTime([], from)).toEqual({ '2026-03-01': { a: { here: 30 }, c: { there: 5 } } });
  expect(await projects.getTime([], from)).toEqual({
    '2026-03-01': { thesis: { _total: { here: 30 }, a: { here: 30 } } },
  });
});
