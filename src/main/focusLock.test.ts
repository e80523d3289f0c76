/*
 * Checks the lock that lets one device of an account hold a focus or break at a time, against a
 * test service reached over real requests. `start` gives Ada two signed-in devices, and the tests
 * compare what a lock answers with what the service holds and has received. Many of them hold
 * back, cut off or fail an answer, to show that a late or lost one neither ends a newer session
 * nor leaves one open. Tests that stop the clock get it back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { reply } from '../../test/service/router';
import { connect, startService } from '../../test/support/service';
import { stopTime } from '../../test/support/time';
import type { Sender } from '../shell/contract';
import { createFocusLock } from './focusLock';

afterEach(() => vi.useRealTimers());

/**
 * What a lock also answers when it is signed out or gets no answer: no other device is in the way,
 * and no claim is granted.
 */
const FREE = { otherDeviceLocked: false, otherSessionId: null };
const REFUSED = { ok: false, sessionId: null };

/** Ada is signed in on two devices. */
async function start() {
  const service = await startService();
  const { ada } = service.people;
  const device = (name: string) => {
    const session = service.people.signIn(ada);
    const connection = connect(service, { session });
    return { ...connection, session, lock: createFocusLock({ ...connection, deviceId: () => name, onElsewhere() {} }) };
  };
  const beats = () => service.received('POST /api/focus/heartbeat').map(({ body }) => body);
  // The slash makes sure that a device name need not be plain letters.
  return { service, ada, beats, device, desk: device('desk'), laptop: device('lap/top') };
}

test('one device holds the lock, and another can ask the service to end its session', async () => {
  const { service, ada, desk, laptop } = await start();
  const { sessionId } = await desk.lock.claim('break');
  expect(service.focus.holder(ada)).toEqual({ id: sessionId, device: 'desk', kind: 'break' });
  // Its own session does not count as another device's, so the holder sees the lock as free.
  expect(await desk.lock.current()).toEqual(FREE);
  expect(await laptop.lock.current()).toEqual({ otherDeviceLocked: true, otherSessionId: sessionId });
  expect(await laptop.lock.claim('focus')).toEqual(REFUSED);

  const cancel = (id: unknown) => laptop.lock.handlers.remoteCancel([id], {} as Sender);
  expect(await cancel('..')).toBe(false);
  await cancel('7/../../me');
  // One request for two odd ids: `..` is not sent to this route at all, and the slashes of the
  // other arrive as part of one id instead of leading to another path.
  expect(service.received('POST /api/focus/sessions/:id/remote-cancel')).toHaveLength(1);
  expect(await cancel(sessionId)).toBe(true);
  // Its end may not have been heard here.
  expect(await cancel(sessionId)).toBe(true);
  // The service may have done its part, but without an answer the lock must not claim success.
  service.fail('POST /api/focus/sessions/:id/remote-cancel', { cut: 'before-answering' }, 1);
  expect(await cancel(sessionId)).toBe(false);
  expect(await laptop.lock.claim('focus')).toMatchObject({ ok: true });
  await laptop.lock.releaseThisDevice();
  expect(service.focus.holder(ada)).toBeUndefined();
});

test('a focus that was ended from elsewhere while the computer slept is found out, and no newer one ends for it', async () => {
  const { service, desk, laptop } = await start();
  const takeOver = async () => {
    const { otherSessionId } = await laptop.lock.current();
    await laptop.lock.handlers.remoteCancel([otherSessionId], {} as Sender);
  };
  const discarded = () => desk.told.filter(([channel]) => channel === 'focus-lock:discarded').length;
  await desk.lock.claim('focus');
  // Looking while the session still stands; the takeover comes after this, so the next look is the
  // first that can find it out.
  await desk.lock.current();
  await takeOver();
  await laptop.lock.claim('focus');
  // This look finds another holder, and the check it sets off tells the page once that its focus
  // was discarded.
  expect(await desk.lock.current()).toMatchObject({ otherDeviceLocked: true });
  await vi.waitFor(() => expect(discarded()).toBe(1));

  await laptop.lock.release();
  await desk.lock.claim('focus');
  await takeOver();
  // The answer about the lost session is held back until the desk has released and claimed anew.
  // Arriving then, it speaks of an older session and must not discard the new one, so the count
  // stays at 1.
  const answer = service.hold('POST /api/focus/heartbeat');
  await desk.lock.current();
  await vi.waitFor(() => expect(service.received('POST /api/focus/heartbeat')).toHaveLength(2));
  await desk.lock.release();
  await desk.lock.claim('focus');
  answer();
  await desk.lock.current();
  expect(discarded()).toBe(1);
});

test('a release waits for the claim before it, and ends that session by its id', async () => {
  const { service, ada, desk } = await start();
  const grant = service.hold('POST /api/focus/start');
  // Four calls at once, handled in order: only one claim reaches the service until it is granted.
  // Each release then names its own session, 1 and 2, so it cannot end a later one. Without a
  // number of seconds, null is sent.
  const claims = [desk.lock.claim('focus'), desk.lock.release(90), desk.lock.claim('break'), desk.lock.release()];
  await vi.waitFor(() => expect(service.received('POST /api/focus/start')).toHaveLength(1));
  grant();
  await Promise.all(claims);
  expect(service.focus.holder(ada)).toBeUndefined();
  expect(service.received('POST /api/focus/end').map(({ body }) => body)).toEqual([
    { device_id: 'desk', session_id: 1, seconds: 90 },
    { device_id: 'desk', session_id: 2, seconds: null },
  ]);
});

test('a claim that is granted after its user has signed out is ended in that user’s name', async () => {
  const { service, ada, desk } = await start();
  const grant = service.hold('POST /api/focus/start');
  const claim = desk.lock.claim('focus');
  await vi.waitFor(() => expect(service.received('POST /api/focus/start')).toHaveLength(1));
  // Signs out between the claim and its grant. The caller is refused, yet the service has opened a
  // session, which has to be ended although the device has no token any more.
  desk.held.token = null;
  grant();
  expect(await claim).toEqual(REFUSED);
  // The claim answers without waiting for that ending to arrive.
  await vi.waitFor(() => expect(service.focus.holder(ada)).toBeUndefined());
});

test('a program that quits ends a period whose claim has no answer yet, or lost it', async () => {
  const { service, ada, desk } = await start();
  await desk.lock.releaseThisDevice();
  expect(desk.lock.isHeld()).toBe(false);
  const grant = service.hold('POST /api/focus/start');
  void desk.lock.claim('break');
  await vi.waitFor(() => expect(service.received('POST /api/focus/start')).toHaveLength(1));
  // A claim under way counts as held, so a quitting program knows that it has something to end.
  expect(desk.lock.isHeld()).toBe(true);
  grant();
  // Waits for the granted claim first; ending before it would leave the session open.
  await desk.lock.releaseOnQuit();
  expect(service.focus.holder(ada)).toBeUndefined();

  service.fail('POST /api/focus/start', { cut: 'before-answering' }, 1);
  await desk.lock.claim('break');
  // The service did open the break, though the lock got no answer. It has to count the period as
  // held, or quitting would leave it behind.
  expect([service.focus.holder(ada)?.kind, desk.lock.isHeld()]).toEqual(['break', true]);
  await desk.lock.releaseOnQuit();
  expect([service.focus.holder(ada), desk.lock.isHeld()]).toEqual([undefined, false]);
});

test('a computer to which the program was copied with its data ends no focus of the first by looking', async () => {
  const { service, ada, desk, device } = await start();
  // The same name as the desk, as after copying the data, but with a session of its own.
  const copy = device('desk');
  await copy.lock.releaseThisDevice();
  await desk.lock.claim('focus');
  // The holder bears the copy's own name, so it looks free. That must not make the copy think the
  // session is its own and end it when it quits.
  expect(await copy.lock.current()).toEqual(FREE);
  // Its release would arrive before this answer.
  await copy.lock.releaseOnQuit();
  expect(service.focus.holder(ada)?.kind).toBe('focus');
});

test('an answer from before a takeover says nothing of the device that took over', async () => {
  const { desk, laptop } = await start();
  await desk.lock.claim('focus');
  let arrive = () => {};
  // Takes one real answer, gives later requests the normal `fetch` back, and then keeps that
  // answer until `arrive` is called.
  laptop.held.fetch = async (...request) => {
    const answer = await fetch(...request);
    laptop.held.fetch = fetch;
    await new Promise<void>((resolve) => {
      arrive = resolve;
    });
    return answer;
  };
  const late = laptop.lock.current();
  // The restored `fetch` is the sign that the old answer, which names the desk, has been taken.
  await vi.waitFor(() => expect(laptop.held.fetch).toBe(fetch));
  await desk.lock.release();
  await laptop.lock.claim('focus');
  arrive();
  // The laptop holds the lock by now, so an answer that reports the desk as another holder is out
  // of date and must not be passed on.
  expect(await late).toEqual(FREE);
});

test('the lock is kept alive every minute until the service has given it away', async () => {
  stopTime();
  const { service, beats, desk } = await start();
  await desk.lock.claim('focus');
  // The second claim replaces session 1 with session 2. One heartbeat is expected after a minute,
  // for session 2, so the first timer may not run on beside the new one.
  await desk.lock.claim('focus');
  service.fail('POST /api/focus/start', { answer: reply(500) });
  // A refused claim leaves session 2 and its heartbeat as they were.
  expect(await desk.lock.claim('focus')).toEqual(REFUSED);

  vi.advanceTimersByTime(59_000);
  expect(beats()).toEqual([]);
  vi.advanceTimersByTime(1_000);
  await vi.waitFor(() => expect(beats()).toEqual([{ device_id: 'desk', session_id: 2 }]));
  // An error of the service is not a verdict on the lock, so the beat goes on a minute later. An
  // answer of `discarded` stops it, and the count stays at 3.
  const healed = service.fail('POST /api/focus/heartbeat', { answer: reply(500) });
  vi.advanceTimersByTime(60_000);
  await vi.waitFor(() => expect(beats()).toHaveLength(2));
  healed();
  service.fail('POST /api/focus/heartbeat', { answer: reply(200, { ok: false, reason: 'discarded' }) });
  vi.advanceTimersByTime(60_000);
  await vi.waitFor(() => expect(beats()).toHaveLength(3));
  // Once the answer is here, the next request of all is another one.
  await desk.lock.current();
  vi.advanceTimersByTime(60_000);
  await desk.lock.current();
  expect(beats()).toHaveLength(3);
});

test('signed out, only what was held is ended; session and heartbeat are forgotten', async () => {
  stopTime();
  const { service, ada, beats, desk } = await start();
  await desk.lock.claim('focus');
  const { token } = desk.held;
  desk.held.token = null;
  // The token is gone, but the session that was held is still ended. After that nothing is left to
  // end, so the calls below send no request.
  await desk.lock.release();
  expect(service.focus.holder(ada)).toBeUndefined();
  const asked = service.received().length;
  await desk.lock.release();
  expect(await desk.lock.claim('focus')).toEqual(REFUSED);
  expect(await desk.lock.current()).toEqual(FREE);
  expect(service.received()).toHaveLength(asked);

  desk.held.token = token;
  vi.advanceTimersByTime(60_000);
  // Signed in again, a release asks the service even with nothing held, and its null id shows that
  // the old session was forgotten.
  await desk.lock.release();
  expect(beats()).toEqual([]);
  expect(service.received('POST /api/focus/end')[1]?.body).toMatchObject({ session_id: null, seconds: null });
});

test('without an answer every operation says no', async () => {
  const { service, desk } = await start();
  await service.close();
  expect(await desk.lock.claim('focus')).toEqual(REFUSED);
  expect(await desk.lock.current()).toEqual(FREE);
  expect(await desk.lock.handlers.remoteCancel([1], {} as Sender)).toBe(false);
  // Has no result to compare: the test fails if this rejects instead of letting the missing answer
  // pass.
  await desk.lock.release();
});
