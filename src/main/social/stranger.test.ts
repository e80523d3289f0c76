import { afterEach, expect, test, vi } from 'vitest';
import { reply } from '../../../test/service/router';
import { meetPeople } from '../../../test/support/people';
import { startService } from '../../../test/support/service';
import { stopTime } from '../../../test/support/time';

afterEach(() => vi.useRealTimers());

const HOUR_S = 3_600;
const WAITING = { state: 'waiting' };
const MATCHED = { state: 'matched', token: 's1' };

/** A device of Ada's, or of a guest, and a service that answers as the test says. */
async function start({ guest = false } = {}) {
  const service = await startService();
  const session = service.people.signIn(service.people.ada);
  const device = meetPeople(service, guest ? null : session);
  /** Answers the next request to this path; returns what lets the answer go when it is `slow`. */
  function answer(path: string, body: unknown, { status = 200, slow = false } = {}): () => void {
    let letGo = () => {};
    const after = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    service.fail(`POST /api/stranger${path}`, { answer: reply(status, body), ...(slow && { after }) }, 1);
    return letGo;
  }
  /** Who has asked for what, in order. */
  const asked = () =>
    service.received().map(({ method, path, headers, body }) => {
      const { guest_key, device_id, ...said } = (body ?? {}) as Record<string, unknown>;
      const token = headers.get('x-tovrin-guest-token') ?? headers.get('authorization')?.slice(7);
      const who = token === session.token ? 'ada' : (token ?? 'nobody');
      return [who, `${method} ${path.replace('/api/stranger', '')}`, said];
    });
  return { service, session, answer, asked, ...device };
}

test('guests who wait for a token share one, which serves until it is refused or old', async () => {
  stopTime();
  const { service, answer, asked, ask } = await start({ guest: true });
  const give = answer('/guest/token', { token: 't1', refreshInSeconds: 10 }, { slow: true });
  const calls = Array.from({ length: 10 }, () => {
    answer('/guest/queue', WAITING);
    return ask('stranger.join', 25);
  });
  await vi.waitFor(() => expect(service.received()).toHaveLength(1));
  give();
  await Promise.all(calls);
  expect(service.received('POST /api/stranger/guest/token')).toHaveLength(1);
  expect(service.received()[0]?.body).toEqual({ guest_key: expect.stringMatching(/^g-d[0-9a-f]{20}$/) });
  expect(asked().at(-1)).toEqual(['t1', 'POST /guest/queue', { minutes: 25 }]);

  /** What a poll sends. */
  async function poll(): Promise<unknown[]> {
    const before = asked().length;
    await ask('stranger.poll').catch((error: Error) => expect(error.message).toBe('HTTP401::'));
    return asked()
      .slice(before)
      .map(([who, path]) => `${who}: ${path}`);
  }
  const POLL = 'POST /guest/queue/poll';
  const TOKEN = 'nobody: POST /guest/token';
  vi.advanceTimersByTime(59_999);
  answer('/guest/queue/poll', WAITING);
  expect(await poll()).toEqual([`t1: ${POLL}`]);

  // Too old, and there is no other.
  vi.advanceTimersByTime(1);
  answer('/guest/token', null, { status: 503 });
  answer('/guest/queue/poll', WAITING);
  expect(await poll()).toEqual([TOKEN, `t1: ${POLL}`]);

  answer('/guest/token', { token: 't2', refreshInSeconds: HOUR_S });
  answer('/guest/queue/poll', null, { status: 401 });
  answer('/guest/token', { token: 't3', refreshInSeconds: HOUR_S });
  answer('/guest/queue/poll', null, { status: 401 });
  expect(await poll()).toEqual([TOKEN, `t2: ${POLL}`, TOKEN, `t3: ${POLL}`]);
});

test('a stay that began as a guest stays one after a sign-in, until the next', async () => {
  const { session, answer, asked, ask, connection } = await start({ guest: true });
  answer('/guest/token', { token: 't1', refreshInSeconds: HOUR_S });
  answer('/guest/queue', MATCHED);
  await ask('stranger.join', 25);
  connection.held.token = session.token;
  answer('/guest/session/s1/sync', { status: 'active' });
  await ask('stranger.sync', 's1');
  answer('/queue', WAITING);
  await ask('stranger.join', 25);
  expect(asked().slice(2)).toEqual([
    ['t1', 'POST /guest/session/s1/sync', { leave: false }],
    ['ada', 'POST /queue', { minutes: 25 }],
  ]);
});

test.each<[what: string, held: unknown, given: unknown[]]>([
  ['in the queue', WAITING, ['ada', 'POST /queue/leave', { unattended: true }]],
  ['in a session', MATCHED, ['ada', 'POST /session/s1/sync', { leave: true, unattended: true }]],
])('who quits %s gives the place back with one request', async (_, held, given) => {
  const { answer, asked, ask, stranger } = await start();
  answer('/queue', held);
  await ask('stranger.join', 25);
  expect(stranger.isHeld()).toBe(true);
  const leaving = stranger.releaseOnQuit();
  expect(stranger.isHeld()).toBe(false);
  await leaving;
  await stranger.releaseOnQuit();
  expect(asked().slice(1)).toEqual([given]);
});

test('a place counts from before the request until the service has ended it', async () => {
  const { answer, ask, stranger } = await start();
  answer('/queue', null, { status: 500 });
  await expect(ask('stranger.join', 25)).rejects.toThrow('HTTP500::');
  expect(stranger.isHeld()).toBe(true);
  answer('/queue/poll', { state: 'expired' });
  await ask('stranger.poll');
  expect(stranger.isHeld()).toBe(false);
  answer('/session/s1/sync', { status: 'active' });
  await ask('stranger.sync', 's1');
  expect(stranger.isHeld()).toBe(true);
  answer('/session/s1/sync', { status: 'ended' });
  await ask('stranger.sync', 's1');
  expect(stranger.isHeld()).toBe(false);
});

test('the warning of a limit does not name the session', async () => {
  const { answer, ask } = await start();
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  answer('/session/s1/sync', null, { status: 429 });
  await expect(ask('stranger.sync', 's1')).rejects.toThrow('HTTP429');
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('1× /api/stranger/session/:token/sync'));
});

test('who signs out while a place is being taken leaves it in their own name; a guest stays', async () => {
  const { service, answer, asked, ask, connection, stranger } = await start();
  const letGo = answer('/queue', MATCHED, { slow: true });
  const joining = ask('stranger.join', 25);
  await vi.waitFor(() => expect(service.received()).toHaveLength(1));
  await stranger.leave();
  expect(stranger.isHeld()).toBe(true);

  connection.held.token = null;
  const leaving = stranger.leave();
  expect(stranger.isHeld()).toBe(false);
  letGo();
  await Promise.all([joining, leaving]);
  expect(asked().slice(1)).toEqual([
    ['ada', 'POST /session/s1/sync', { leave: true }],
    ['ada', 'POST /queue/leave', { unattended: false }],
  ]);
  expect(stranger.isHeld()).toBe(false);

  answer('/guest/token', { token: 't1', refreshInSeconds: HOUR_S });
  answer('/guest/queue', WAITING);
  await ask('stranger.join', 25);
  await stranger.leave();
  expect(stranger.isHeld()).toBe(true);
});

test('who signs out as their match goes does not wait on for the next', async () => {
  const { answer, asked, ask, connection, stranger } = await start();
  answer('/queue', MATCHED);
  await ask('stranger.join', 25);
  const letGo = answer('/session/s1/sync', { status: 'ended' }, { slow: true });
  const sitting = ask('stranger.sync', 's1');
  connection.held.token = null;
  const leaving = stranger.leave();
  letGo();
  await Promise.all([sitting, leaving]);
  expect(asked().at(-1)).toEqual(['ada', 'POST /queue/leave', { unattended: false }]);
});

test('a place that is taken only after it was given up is given back again, unless the user looks for company anew', async () => {
  const { service, answer, ask } = await start();
  const leaves = () => service.received('POST /api/stranger/queue/leave').length;
  async function overtake(anew: boolean): Promise<void> {
    const letGo = answer('/queue', WAITING, { slow: true });
    const before = service.received('POST /api/stranger/queue').length;
    const joining = ask('stranger.join', 25);
    await vi.waitFor(() => expect(service.received('POST /api/stranger/queue')).toHaveLength(before + 1));
    await ask('stranger.leaveQueue');
    if (anew) await ask('stranger.join', 25);
    letGo();
    await joining;
  }
  await overtake(false);
  await vi.waitFor(() => expect(leaves()).toBe(2));
  await overtake(true);
  // A place would have been given back before this poll.
  await ask('stranger.poll');
  expect(leaves()).toBe(3);
});
