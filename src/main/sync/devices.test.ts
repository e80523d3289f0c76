import { randomUUID } from 'node:crypto';
import { expect, test } from 'vitest';
import type { Fault } from '../../../test/service/faults';
import { reply } from '../../../test/service/router';
import { randomFrom, seeds } from '../../../test/support/random';
import { startService } from '../../../test/support/service';
import { from, startSyncingDevice } from '../../../test/support/sync';
import type { PendingChange } from '../../shared/pending';
import type { Task } from '../../shared/tasks';
import { mergeRemote } from '../progression/merge/merge';

type Device = ReturnType<typeof startSyncingDevice>;

const task = (id: string, title = id): Task => ({ id, title, done: false, createdAt: '', chunks: [] });

/** All that a page collects of the core's documents for the service. */
async function snapshotOf({ tasks, templates, tags, projects, history, progression }: Device) {
  return {
    tasks: (await tasks.load([], from)).tasks,
    templates: await templates.list([], from),
    tags: await tags.list([], from),
    tagTime: await tags.getTime([], from),
    projects: await projects.list([], from),
    projectTime: await projects.getTime([], from),
    history: await history.list([], from),
    growth: progression.getRaw(),
  };
}
type Snapshot = Awaited<ReturnType<typeof snapshotOf>>;

async function apply(device: Device, sent: Snapshot) {
  const { tasks, templates, tags, projects, history, progression } = device;
  progression.grow((growth) => mergeRemote(growth, sent.growth));
  await tags.mergeRemoteTime([sent.tagTime], from);
  await projects.mergeRemoteTime([sent.projectTime], from);
  tasks.save([JSON.stringify({ tasks: sent.tasks, activeId: null })], from);
  await templates.setAll([sent.templates], from);
  await tags.saveLibrary([sent.tags], from);
  await projects.saveLibrary([sent.projects], from);
  await history.replaceAll([sent.history], from);
}

test('what one device keeps of the days reaches the other whole', async () => {
  const service = await startService();
  const [desk, laptop] = [startSyncingDevice(service, 'desk'), startSyncingDevice(service, 'laptop')];
  for (const device of [desk, laptop]) await device.signIn(service.people.ada);

  const essay = {
    ...task('essay'),
    projectId: 'thesis',
    tags: ['deep'],
    chunks: [{ id: '1', title: 'Read', done: true }],
  };
  desk.tasks.save([JSON.stringify({ tasks: [essay], activeId: null })], from);
  await desk.templates.add([{ ...task('tea'), recurrence: { type: 'weekly', weekdays: [1], times: ['09:00'] } }], from);
  await desk.tags.saveLibrary([[{ id: 'deep', name: 'Deep work' }]], from);
  await desk.projects.saveLibrary([[{ id: 'thesis', name: 'Thesis', archived: true }]], from);
  for (const device of [desk, laptop]) {
    device.progression.creditStoppedFocus(1500, { free: true });
    device.tags.recordTime([['deep'], 1500], from);
    device.projects.recordTime(['thesis', ['deep'], 1500], from);
  }
  await desk.history.replaceAll([[{ date: '2026-03-01', tasks: [essay], freeFocusSeconds: 60 }]], from);

  const push = async (device: Device, base: number) =>
    device.sync.push([JSON.stringify(await snapshotOf(device)), base, {}], from);
  const pull = async (device: Device) => {
    const { payload, version } = await device.sync.pull([], from);
    await apply(device, JSON.parse(payload ?? ''));
    return version;
  };
  await push(desk, 0);
  await push(laptop, await pull(laptop));
  await pull(desk);
  const known = await snapshotOf(desk);
  expect(known).toEqual(await snapshotOf(laptop));
  expect(known).toMatchObject({
    tasks: [essay],
    templates: [{ id: 'tea', recurrence: { type: 'weekly', weekdays: [1], times: ['09:00'] } }],
    projects: [{ id: 'default' }, { id: 'thesis', archived: true }],
    history: [{ date: '2026-03-01', tasks: [essay], freeFocusSeconds: 60 }],
  });
  expect(await desk.tags.report([1], from)).toEqual([{ tagId: 'deep', seconds: 3000 }]);
});

/** What pages keep at the service here. */
interface Synced {
  tasks: Task[];
  deleted: string[];
}

/** The least that a page does to sync: edits that the service lacks win, else its copy does. */
function pageOf({ tasks, syncPending, sync, storage: { scope } }: Device) {
  const pending = async () => syncPending.get([], from);
  const update = (change: PendingChange) => syncPending.update([change], from);
  const list = async () => (await tasks.load([], from)).tasks;
  const save = (all: Task[]) => tasks.save([JSON.stringify({ tasks: all, activeId: null })], from);

  /** Answers what to push, and on which version; undefined when the service could not be asked. */
  async function merge(): Promise<{ version: number; merged: Synced } | undefined> {
    const { ok, payload, version, appliedPushIds = [] } = await sync.pull([], from);
    if (!ok) return undefined;
    const before = await pending();
    const landed = before.pushes.filter(({ id }) => appliedPushIds.includes(id)).map(({ seq }) => seq);
    await update({ edits: { clearUpTo: Math.max(before.edits.cleared ?? 0, ...landed) } });

    const { edits, tasks: removed } = await pending();
    const theirs = JSON.parse(payload ?? '{"tasks":[],"deleted":[]}') as Synced;
    const deleted = [...new Set([...theirs.deleted, ...removed])];
    const mine = (await list()).filter(({ id }) => edits.entries.tasks?.[id]);
    const others = theirs.tasks.filter(({ id }) => !mine.some((own) => own.id === id));
    const merged = { tasks: [...mine, ...others].filter(({ id }) => !deleted.includes(id)), deleted };
    save(merged.tasks);
    return { version, merged };
  }

  return {
    list,
    async edit(id: string, title: string) {
      const { seq } = (await pending()).edits;
      save([...(await list()).filter((known) => known.id !== id), task(id, title)]);
      await update({ edits: { set: { tasks: { [id]: seq + 1 } } } });
    },
    async remove(id: string) {
      save((await list()).filter((known) => known.id !== id));
      await update({ add: { tasks: [id] } });
    },
    /** `meanwhile` happens while the push is under way. */
    async sync(meanwhile: () => unknown = () => {}) {
      const found = await merge();
      if (!found) return;
      const { seq } = (await pending()).edits;
      const push = { id: randomUUID(), seq };
      await update({ pushes: { add: push } });
      const user = scope.currentScope();
      const pushing = sync.push([JSON.stringify(found.merged), found.version, { pushId: push.id, seq }], from);
      await meanwhile();
      const { ok } = await pushing;
      if (ok && scope.currentScope() === user) await update({ remove: { tasks: found.merged.deleted } });
    },
  };
}

const FAULTS: Fault[] = [
  { cut: 'before-reading' },
  { cut: 'before-answering' },
  { cut: 'while-answering' },
  { answer: reply(503) },
  { answer: reply(200, Buffer.from('<html>')) },
];

test.each(seeds(5))('no edit is lost, whatever is cut off, killed or switched in between (seed %i)', async (seed) => {
  const service = await startService();
  const { ada, ben } = service.people;
  const random = randomFrom(seed);
  const devices = new Map(['desk', 'laptop'].map((name) => [name, startSyncingDevice(service, name)]));
  for (const device of devices.values()) await device.signIn(ada);
  /** The last title that each task was given, null for one that was deleted. Each is edited on one device only. */
  const truth = new Map<string, string | null>();

  for (let step = 0; step < 60; step += 1) {
    const [name, device] = random.pick([...devices]);
    const page = pageOf(device);
    const change = async () => {
      const id = `${name} ${random.below(6)}`;
      if (truth.get(id) === null) return;
      const title = random.chance(0.15) ? null : `${step}`;
      truth.set(id, title);
      await (title === null ? page.remove(id) : page.edit(id, title));
    };
    const what = random.below(10);
    if (what < 4) await change();
    else if (what < 5) {
      const again = startSyncingDevice(service, name, device);
      again.use(ada.email);
      await again.ask('refresh');
      devices.set(name, again);
    } else {
      const end = random.chance(0.6)
        ? service.fail(random.pick(['GET /api/sync', 'PUT /api/sync']), random.pick(FAULTS), 1)
        : () => {};
      await page.sync(random.pick([() => {}, change, () => device.use(ben.email)]));
      device.use(ada.email);
      end();
    }

    // What the service lacks is in the ledger of the device.
    const { tasks, deleted } = (service.sync.document(ada) ?? { tasks: [], deleted: [] }) as Synced;
    for (const [id, title] of truth) {
      const owner = devices.get(id.split(' ')[0] ?? '') as Device;
      const pending = await owner.syncPending.get([], from);
      if (title === null) expect([...deleted, ...pending.tasks]).toContain(id);
      else if (tasks.find((known) => known.id === id)?.title !== title) {
        expect(pending.edits.entries.tasks).toHaveProperty([id]);
      }
    }
  }

  const pages = [...devices.values()].map(pageOf);
  for (const page of [...pages, ...pages]) await page.sync();
  const expected = [...truth].filter(([, title]) => title !== null).sort();
  for (const page of pages) expect((await page.list()).map(({ id, title }) => [id, title]).sort()).toEqual(expected);
  // Nothing came to the account that was only passing through.
  expect(service.sync.document(ben)).toBeNull();
});
