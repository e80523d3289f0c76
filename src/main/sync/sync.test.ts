/*
 * Runs the pull and push of a syncing device against a service started for the test, and checks
 * both the results and what the ledger of pending edits keeps afterwards. `start` signs the device
 * in and returns helpers that share this service and ledger. A push leaves only on a version that
 * the device has heard of, so a test pulls before it expects a push to arrive. Faults set on the
 * service shape its answers, and `hurry` shortens the waits for them.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { type Fault, pageInBetween } from '../../../test/service/faults';
import { reply, tooMany } from '../../../test/service/router';
import { startService } from '../../../test/support/service';
import { from, startSyncingDevice } from '../../../test/support/sync';
import type { PullResult } from '../../shared/sync';

/** Ada's device is signed in and has an edit that the service lacks. */
async function start() {
  const service = await startService();
  const device = startSyncingDevice(service, 'here');
  const { ada, ben } = service.people;
  await device.signIn(ada);
  const { syncPending, sync } = device;
  // One number is the place of the edit, the place of the push and the push's id. Both entries go
  // into the ledger before the call, so `unsent` afterwards shows what the answer settled.
  const push = async (seq: number, base = 0) => {
    await syncPending.update(
      [{ edits: { set: { tasks: { essay: seq } } }, pushes: { add: { id: `${seq}`, seq } } }],
      from,
    );
    return sync.push(['{"v":2}', base, { pushId: `${seq}`, seq }], from);
  };
  return {
    ...device,
    service,
    ada,
    ben,
    pull: async (options?: unknown) => sync.pull([options], from),
    push,
    /** The edits and pushes of which it is not known whether they arrived. */
    async unsent() {
      const { edits, pushes } = await syncPending.get([], from);
      return { edits: edits.entries.tasks ?? {}, pushes: pushes.map(({ id }) => id) };
    },
  };
}

const nothing: PullResult = { signedIn: true, ok: false, payload: null, version: 0, purgedAt: null };
/**
 * The text ends in GMT, without which `retryAfterMs` would not read it as a date. With -9 the wait
 * is already over, and the result is held at 0 instead of turning negative.
 */
const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toUTCString();

/** All patience is so many times shorter, until it is long again. */
function hurry(times: number): () => void {
  const [later, wait] = [AbortSignal.timeout, setTimeout];
  const timeout = vi.spyOn(AbortSignal, 'timeout');
  const timer = vi.spyOn(globalThis, 'setTimeout');
  // AbortSignal.timeout takes whole milliseconds, hence the rounding up. It also needs AbortSignal
  // as its `this`, which the detached function has lost. At 60 times, a wait of 12,000 ms becomes
  // 200 ms.
  timeout.mockImplementation((ms) => later.call(AbortSignal, Math.ceil(ms / times)));
  timer.mockImplementation(((run: () => void, ms = 0, ...args: []) =>
    wait(run, ms / times, ...args)) as typeof setTimeout);
  return () => {
    for (const spy of [timeout, timer]) spy.mockRestore();
  };
}

test.each<[string, Fault, object]>([
  ['401', { answer: reply(401) }, { failure: 'unauthorized' }],
  ['403', { answer: reply(403, { message: 'No.' }) }, { failure: 'forbidden' }],
  ['404', { answer: reply(404) }, { failure: 'http' }],
  ['503', { answer: reply(503) }, { failure: 'server' }],
  ['429 for 30 s', { answer: tooMany({ retryAfter: 30 }) }, { failure: 'rate-limited', retryAfterMs: 30_000 }],
  ['429 until now', { answer: tooMany({ retryAfter: inSeconds(-9) }) }, { failure: 'rate-limited', retryAfterMs: 0 }],
  ['429 until a word', { answer: tooMany({ retryAfter: 'May 5' }) }, { failure: 'rate-limited' }],
  ['the refusal of a firewall', { answer: pageInBetween(403) }, { failure: 'bad-response' }],
  ['a connection cut in the answer', { cut: 'while-answering' }, { failure: 'bad-response' }],
  ['a connection cut before the answer', { cut: 'before-answering' }, { failure: 'offline' }],
  ['no answer in time', { delayMs: 2000 }, { failure: 'timeout' }],
  ['half an answer in time', { stall: true }, { failure: 'timeout' }],
])('%s is told, and the edit stays unsent', async (_, fault, trouble) => {
  const { service, pull, push, unsent } = await start();
  // Until a pull has succeeded, `past.complete` knows no version and a push ends as a conflict,
  // without reaching the faults below.
  await pull();
  const calm = 'stall' in fault || 'delayMs' in fault ? hurry(60) : () => {};
  const ends = [service.fail('GET /api/sync', fault), service.fail('PUT /api/sync', fault)];
  // toEqual takes an undefined property for a missing one, so a `retryAfterMs` of undefined fits
  // the case that names none.
  expect(await pull()).toEqual({ ...nothing, ...trouble });
  expect(await push(7)).toEqual({ ok: false, conflict: false, version: 0, ...trouble });
  // After these faults the push may or may not have arrived. Both entries therefore stay in the
  // ledger, unlike after a conflict or a call that was not sent.
  expect(await unsent()).toEqual({ edits: { essay: 7 }, pushes: ['7'] });
  // The sync calls neither start a pause nor heed it.
  for (const end of ends) end();
  calm();
  expect(await pull()).toMatchObject({ ok: true });
});

test('a push settles what it covers, and the next pull brings it with its version', async () => {
  const { service, ada, pull, push, unsent, connection, syncPending } = await start();
  expect(await pull()).toEqual({ ...nothing, ok: true, at: expect.any(Number), appliedPushIds: [] });
  // Counts how often a value really had to be loaded. A read that the cache still answers adds
  // nothing, so the counts show which keys a push has dropped.
  const reads = { theirs: 0, mine: 0 };
  const read = (key: string, whose: keyof typeof reads) =>
    connection.cachedRead(key, 60_000, async () => {
      reads[whose] += 1;
      return [];
    });
  const readAll = () => Promise.all([read('skies:1', 'theirs'), read('friends', 'mine')]);
  await readAll();

  // This edit is made after the one that push 12 carries. Settling clears edits up to 12, so 13
  // has to remain.
  await syncPending.update([{ edits: { set: { tasks: { later: 13 } } } }], from);
  expect(await push(12)).toEqual({ ok: true, conflict: false, version: 1 });
  expect(await unsent()).toEqual({ edits: { later: 13 }, pushes: [] });
  await readAll();
  expect(reads).toEqual({ theirs: 2, mine: 1 });
  const [sent] = service.received('PUT /api/sync');
  expect(sent?.headers.get('x-tovrin-device')).toBe('here');
  // The page gave only the version field. The comma after it shows that the device has added more,
  // such as growth and counted time.
  expect(sent?.body).toEqual({ payload: expect.stringMatching(/^{"v":2,/), base_version: 0, push_id: '12' });
  expect(await pull({ early: true })).toEqual({
    ...nothing,
    ok: true,
    at: expect.any(Number),
    payload: expect.stringContaining('"v":2'),
    version: 1,
    appliedPushIds: ['12'],
  });

  // Another device was first.
  service.sync.replace(ada, '{"v":2}');
  // The device still holds version 1, so the push does leave, and the service refuses it. Such a
  // push changed nothing there: its entry goes, its edit stays, and the cache is left alone.
  expect(await push(14, 1)).toEqual({ ok: false, conflict: true, version: 2 });
  expect(await unsent()).toEqual({ edits: { later: 13, essay: 14 }, pushes: [] });
  await readAll();
  expect(reads).toEqual({ theirs: 2, mine: 1 });

  service.sync.purge(ada);
  expect(await pull()).toMatchObject({ ok: true, payload: null, version: 3, purgedAt: expect.any(String) });
  // An answer without a version counts as the base plus one, here 3 + 1 = 4.
  service.fail('PUT /api/sync', { answer: reply(200, {}) });
  expect(await push(15, 3)).toEqual({ ok: true, conflict: false, version: 4 });
  // A payload must be text or null. A number makes the whole answer unusable although its status
  // is 200.
  service.fail('GET /api/sync', { answer: reply(200, { payload: 42 }) });
  expect(await pull()).toEqual({ ...nothing, failure: 'bad-response' });
});

test('long documents get through a slow line, there and back', async () => {
  const { service, ada, pull, sync } = await start();
  // Waits are ten times shorter, so the line below is ten times faster, which keeps their
  // proportion.
  onTestFinished(hurry(10));
  // 1 Mbit/s: they take longer than the service is given for its answer.
  service.fail('GET /api/sync', { bytesPerMs: 10 * 125 });
  service.fail('PUT /api/sync', { bytesPerMs: 10 * 125 });
  expect(await pull()).toMatchObject({ ok: true });
  // At 125 bytes per ms, 1,800,000 bytes need 14,400 ms, more than the 12,000 ms for an answer.
  // The push gets extra time for its length, and the pull reads its answer in pieces.
  const long = { v: 2, tasks: [{ id: 'essay', title: 'x'.repeat(1_800_000) }] };
  expect(await sync.push([JSON.stringify(long), 0, {}], from)).toEqual({ ok: true, conflict: false, version: 1 });
  expect(service.sync.document(ada)).toMatchObject(long);
  expect(JSON.parse((await pull()).payload ?? '')).toMatchObject(long);
});

test('a push that found nobody is forgotten, its edit is not', async () => {
  const { service, pull, push, unsent } = await start();
  await pull();
  await service.close();
  // Until then the connection of an earlier call may seem to be there.
  await pull();
  // Nothing was sent, so it is certain that the push did not arrive, and its entry can go.
  expect(await push(7)).toEqual({ ok: false, conflict: false, version: 0, failure: 'offline' });
  expect(await unsent()).toEqual({ edits: { essay: 7 }, pushes: [] });
});

test('nothing leaves while other documents are in use', async () => {
  const { service, ben, pull, push, use, ask, storage } = await start();
  const refused = async () => {
    // The version of a refused push is simply the base that it came with, here 2.
    expect(await pull()).toEqual({ ...nothing, scopeMismatch: true });
    expect(await push(7, 2)).toEqual({ ok: false, conflict: false, version: 2 });
  };
  use(ben.email);
  await refused();
  // The scope is that of the account again, but calls are still refused until it is marked ready.
  storage.scope.switchScope('ada@example.org', true);
  await refused();
  storage.scope.markScopeReady();
  expect(await pull()).toMatchObject({ ok: true });
  await ask('signOut');
  // The missing session is noticed before the scope is looked at, so this is no scope mismatch.
  expect(await pull()).toEqual({ ...nothing, signedIn: false });
  expect(await push(7, 2)).toEqual({ ok: false, conflict: false, version: 2 });
  expect(service.received('PUT /api/sync')).toEqual([]);
  expect(service.received('GET /api/sync')).toHaveLength(1);
});

test('until it is sure whose account it is, only an early pull is made, and what it says of the account does not count', async () => {
  const device = await start();
  const { service, ada } = device;
  const said = { payload: null, energy: { idlePerMin: 9 }, focus: { maxBlockMinutes: 90 } };
  service.fail('GET /api/sync', { answer: reply(200, said) });
  const again = startSyncingDevice(service, 'here', device);
  again.use(ada.email);
  const { sync, cap, progression, ask } = again;
  const known = () => [cap.maxBlockMinutes(), progression.getView().energyIdlePerMin];
  const before = known();
  expect(await sync.pull([], from)).toEqual({ ...nothing, scopeMismatch: true });
  expect(await sync.push(['{}', 0, {}], from)).toMatchObject({ ok: false });
  // The early pull gets through, marked as unconfirmed. The limits for energy and focus in its
  // answer are passed over until the account is confirmed.
  expect(await sync.pull([{ early: true }], from)).toEqual({
    ...nothing,
    ok: true,
    at: expect.any(Number),
    unconfirmed: true,
  });
  expect(known()).toEqual(before);
  await ask('refresh');
  expect(await sync.pull([{}], from)).toEqual({ ...nothing, ok: true, at: expect.any(Number) });
  expect(known()).toEqual([90, 9]);
});

test('the answer to a push settles the ledger of the account that it left from', async () => {
  const { service, ada, ben, pull, push, unsent, use, syncPending } = await start();
  await pull();
  const answer = service.hold('PUT /api/sync');
  const pushing = push(12);
  // The push must have left before the documents change, as it takes hold of the ledger to settle
  // just before it is sent.
  await vi.waitFor(() => expect(service.received('PUT /api/sync')).toHaveLength(1));
  use(ben.email);
  await syncPending.update([{ edits: { set: { tasks: { letter: 5 } } } }], from);
  answer();
  expect(await pushing).toMatchObject({ ok: true });
  // The letter's 5 lies below 12. Had the answer settled the ledger now in use, this edit would
  // have been cleared too.
  expect(await unsent()).toEqual({ edits: { letter: 5 }, pushes: [] });
  use(ada.email);
  expect(await unsent()).toEqual({ edits: {}, pushes: [] });
});
