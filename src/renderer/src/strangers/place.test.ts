/*
 * Plays whole encounters between pages that hold a place and a real service, from joining the
 * queue to losing the seat. The date moves only when a test lets time pass, one second at a time,
 * and in each second every open page sends what is due. The helpers build on each other: two
 * people meet, then they sit, and from there a test breaks or delays single requests. What counts
 * in the end is the state of the pages, the focuses begun and what the service still holds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Fault } from '../../../../test/service/faults';
import { reply } from '../../../../test/service/router';
import { meetPeople } from '../../../../test/support/people';
import { startService } from '../../../../test/support/service';
import { holdPlaceOn } from '../../../../test/support/strangers';
import type { Shown } from './place';

// Only the time of day stands still: the service is a real one, and answers when it can.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-04T10:00:00Z'), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

type Service = Awaited<ReturnType<typeof startService>>;
type Device = ReturnType<typeof meetPeople>;
/**
 * The pages that time passes for. A test takes one out to let it fall silent without closing it,
 * as when the program quits.
 */
const pages = new Set<ReturnType<typeof openPage>>();
// Otherwise the next test would go on ticking pages that belong to the service of this one.
afterEach(() => pages.clear());

/** Lets time pass: every page asks what it asks, when it is due. */
async function wait(seconds: number): Promise<void> {
  // Second by second, because one jump of 3 seconds would give each page a single round of
  // requests instead of three.
  for (let passed = 0; passed < seconds; passed += 1) {
    vi.setSystemTime(Date.now() + 1_000);
    for (const page of pages) await page.tick();
  }
}

/** A page of somebody who uses this device. It holds what the last one has kept. */
function openPage(device: Device, kept?: { text: string | null }) {
  const held = holdPlaceOn(device, kept);
  const page = {
    ...held,
    // A getter, since the spread above copies a value only once and would keep showing the state
    // of the first moment.
    get state() {
      return held.state;
    },
    async tick() {
      for (const asked of held.due()) await asked();
    },
    /** The page is loaded anew, or the window changes. */
    async reload() {
      held.close();
      pages.delete(page);
      const next = openPage(device, held.kept);
      // Has to be set before `restore`, which goes by it: a seat that was kept comes back as idle
      // if no focus runs any more. Nothing else of the old timer is carried over, so `begun`
      // counts from zero on the new page.
      next.timer.kind = held.timer.kind;
      await next.restore();
      return next;
    },
  };
  pages.add(page);
  return page;
}

const phases = (...all: { state: Shown }[]) => all.map(({ state }) => state.strangerPhase);

/** Ada with her account, and a guest. */
async function meet() {
  const service = await startService();
  const device = meetPeople(service, service.people.signIn(service.people.ada));
  const [ada, guest] = [openPage(device), openPage(meetPeople(service))];
  return { service, device, ada, guest };
}

/** Both sit, each with a time of their own. */
async function sitTogether() {
  const met = await meet();
  await met.ada.join(25);
  await met.guest.join(50);
  await wait(2);
  await Promise.all([met.ada.sitDown(), met.guest.sitDown()]);
  await wait(3);
  expect(phases(met.ada, met.guest)).toEqual(['sitting', 'sitting']);
  return met;
}

/** Holds a request up until it is let go. */
function gate() {
  let letGo = () => {};
  // The promise runs its function at once, so `letGo` is the real one by the time it is returned.
  const after = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  return { after, letGo };
}

/** The next requests on these paths fail so. */
const fail = (service: Service, way: string, fault: Fault, times = 1) => {
  // The same request has one path for accounts and one for guests, so both get the fault. In a
  // test where both people ask, each may run into it once.
  for (const door of ['', '/guest']) service.fail(`POST /api/stranger${door}${way}`, fault, times);
};

test('two people are matched, sit, and lose each other', async () => {
  const { ada, guest } = await meet();
  expect(await ada.join(25)).toBeNull();
  await wait(4);
  expect(ada.state).toMatchObject({ strangerPhase: 'waiting', strangerWaited: 4 });

  // Who focuses already is joined at once; the other one is asked.
  guest.timer.kind = 'focus';
  await guest.join(50);
  await wait(2);
  expect(phases(ada, guest)).toEqual(['matched', 'joined']);
  await wait(2);
  expect(ada.state).toMatchObject({
    strangerPartner: { name: expect.stringMatching(/./) },
    strangerPartnerJoined: true,
  });
  expect(ada.state.session).toBeNull();

  // Not awaited yet: the session has to show at once, while the focus begins only after the
  // service has answered.
  const sitting = ada.sitDown();
  expect(ada.state.session).toMatchObject({ source: 'stranger', invite_id: 0, phase: 'active', remaining: null });
  expect(ada.timer.begun).toEqual([]);
  await sitting;
  await wait(6);
  expect(phases(ada, guest)).toEqual(['sitting', 'sitting']);
  // Ada's 25 minutes begin as 1500 seconds. The guest was focusing before, so no second focus
  // begins for them.
  expect([ada.timer.begun, guest.timer.begun]).toEqual([[25 * 60], []]);
  expect(guest.state.session).toMatchObject({ with: 'Ada', minutes: 50, partner_present: true });

  await ada.timeIsUp();
  expect(ada.state).toMatchObject({ strangerPhase: 'idle', session: null, strangerPartner: null });
  await wait(3);
  expect(guest.state).toMatchObject({ strangerPhase: 'sitting', strangerSeat: { presence: 'gone' } });
});

test('who drops out has a seat for a while; then somebody else may have it', async () => {
  const { service, device, ada, guest } = await sitTogether();
  await device.stranger.releaseOnQuit();
  // Only the ticking stops. The page still has its kept text, from which the reload below picks up
  // the seat.
  pages.delete(ada);
  await wait(3);
  const seat = guest.state.strangerSeat;
  // `heldAt` can be compared exactly, because the date has stood still since the last tick.
  expect(seat).toMatchObject({ presence: 'reconnecting', heldFor: expect.any(Number), heldAt: Date.now() });

  // The program starts again in time.
  const back = await ada.reload();
  await wait(3);
  expect(phases(back, guest)).toEqual(['sitting', 'sitting']);
  expect(guest.state.strangerSeat).toMatchObject({ presence: 'here', heldFor: null });

  await device.stranger.releaseOnQuit();
  pages.delete(back);
  await wait(3);
  expect(await guest.findSomeoneElse()).toBe(true);
  expect(guest.state.strangerSeat).toMatchObject({ presence: 'gone', wantsReplacement: true });
  const { after, letGo } = gate();
  // Holds the answer back, to see that the wish changes on the page before the service has
  // confirmed it, and that the syncs of three seconds do not turn it back.
  fail(service, '/session/:token/replacement', { after });
  const asking = guest.replace(false);
  await wait(3);
  expect(guest.state.strangerSeat).toMatchObject({ wantsReplacement: false });
  letGo();
  expect(await asking).toBe(true);
  // Wanted again, or the seat would not be open to Ben.
  await guest.replace(true);

  const ben = openPage(meetPeople(service, service.people.signIn(service.people.ben)));
  await ben.join(10);
  await ben.sitDown();
  await wait(3);
  expect(guest.state).toMatchObject({ strangerPartner: { name: 'Ben' }, strangerSeat: { presence: 'here' } });
  // Ben gets his own 10 minutes, not what is left of the guest's. With a precision of -1 the value
  // may be off by less than 5 seconds.
  expect(ben.timer.begun).toEqual([expect.closeTo(600, -1)]);
});

test('a seat grows up to its cap, also when nobody hears the answer', async () => {
  const { service, ada } = await sitTogether();
  // Ada has 25 minutes. With 10 more she is at 35, which leaves room for 5.
  service.strangers.rules.capMinutes = 40;
  expect(await ada.extend(10)).toEqual({ applied: 10 });
  expect(ada.state).toMatchObject({ session: { minutes: 35 }, strangerSeat: { extensions: 1, extendRoom: 5 } });

  // The service has done its part here and only the answer is lost. Asking again must not count
  // twice: 35 and 3 make 38.
  fail(service, '/session/:token/extend', { cut: 'before-answering' });
  expect(await ada.extend(3)).toEqual({ applied: 3 });
  // This time the request never took effect, so 2 minutes of room remain, and of the 30 asked for
  // next just those 2 are applied.
  fail(service, '/session/:token/extend', { cut: 'before-reading' });
  expect(await ada.extend(2)).toBe(false);
  expect(await ada.extend(30)).toEqual({ applied: 2 });
  expect(await ada.extend(1)).toEqual({ applied: 0, atCap: true });
});

test('a report ends the session once it is taken, and the two never meet again', async () => {
  const { service, ada, guest } = await sitTogether();
  // A report that failed must leave her seated, so that she can send it again.
  fail(service, '/session/:token/report', { answer: reply(500) });
  expect(await ada.report()).toBe(false);
  expect(phases(ada)).toEqual(['sitting']);
  expect(await ada.report()).toBe(true);
  expect(phases(ada)).toEqual(['idle']);
  await guest.leave();
  // They are the only two in the queue, so without the report they would be matched within these
  // seconds.
  await Promise.all([ada.join(25), guest.join(25)]);
  await wait(4);
  expect(phases(ada, guest)).toEqual(['waiting', 'waiting']);
});

test('nobody comes: the user is told, and may go on waiting', async () => {
  const { service, ada } = await meet();
  service.strangers.rules.waitMs = 5_000;
  await ada.join(40);
  await wait(6);
  const ranOut = { strangerPhase: 'idle', strangerExpired: { minutes: 40, waitedSeconds: 6 } };
  expect(ada.state).toMatchObject(ranOut);
  // With nothing kept, a reload does not bring back a place that has run out.
  expect(ada.kept.text).toBeNull();
  fail(service, '/queue', { answer: reply(503) });
  // A failed attempt hands back the error and leaves the notice standing, so the user can try once
  // more.
  expect(await ada.keepWaiting()).toMatchObject({ message: expect.stringContaining('HTTP503') });
  expect(ada.state).toMatchObject(ranOut);
  expect(await ada.keepWaiting()).toBeNull();
  expect(ada.state).toMatchObject({ strangerPhase: 'waiting', strangerExpired: null });
});

test('whoever stops waiting while the place is being taken has none', async () => {
  const { service, ada } = await meet();
  const { after, letGo } = gate();
  fail(service, '/queue', { after });
  const joining = ada.join(25);
  // Leaving before the request has arrived would test nothing. The polling works because only the
  // date is faked and the timers are real.
  await vi.waitFor(() => expect(service.received('POST /api/stranger/queue')).toHaveLength(1));
  await ada.leave();
  letGo();
  expect(await joining).toBeNull();
  // The place was still granted after she had left, so it has to be given back, which may take a
  // moment longer than the join.
  await vi.waitFor(() => expect(service.strangers.count().waiting).toBe(0));
  expect(phases(ada)).toEqual(['idle']);
});

test('whoever leaves while the connection breaks is not waited for', async () => {
  const { service, ada } = await meet();
  await ada.join(25);
  fail(service, '/queue/leave', { cut: 'before-reading' });
  await ada.leave();
  // Checked without any wait: the leave must have got through by the time it resolves, in spite of
  // the broken connection.
  expect(service.strangers.count().waiting).toBe(0);
});

test('who declines searches no more; the other one waits on', async () => {
  const { ada, guest } = await meet();
  await ada.join(25);
  await guest.join(25);
  await wait(2);
  expect(phases(ada, guest)).toEqual(['matched', 'matched']);
  await ada.leave();
  await wait(2);
  expect(phases(ada, guest)).toEqual(['idle', 'waiting']);
  // Also who has sat down already.
  await ada.join(25);
  await wait(2);
  // The guest has sat down alone and must fall back to waiting, not stay seated beside nobody.
  await guest.sitDown();
  await ada.leave();
  await wait(3);
  expect(phases(ada, guest)).toEqual(['idle', 'waiting']);
});

test('a page that is loaded anew takes the place over, whatever it is, and no focus starts twice', async () => {
  const met = await meet();
  let { ada, guest } = met;
  await ada.join(25);
  ada = await ada.reload();
  expect(phases(ada)).toEqual(['waiting']);
  await guest.join(50);
  await wait(2);
  ada = await ada.reload();
  await wait(2);
  expect(phases(ada)).toEqual(['matched']);
  await ada.sitDown();
  ada = await ada.reload();
  expect(phases(ada)).toEqual(['joined']);
  await guest.sitDown();
  await wait(3);
  expect(phases(ada)).toEqual(['sitting']);
  // The focus began on the page that was loaded after she sat down, and only once.
  expect(ada.timer.begun).toHaveLength(1);
  ada = await ada.reload();
  await wait(3);
  // The list is empty because this page is new and found the focus running already.
  expect([...phases(ada), ada.timer.begun]).toEqual(['sitting', []]);

  // Time was up while there was no page.
  ada.timer.kind = null;
  ada = await ada.reload();
  expect([...phases(ada), ada.timer.begun]).toEqual(['idle', []]);
  await wait(3);
  expect(guest.state.strangerSeat).toMatchObject({ presence: 'gone' });

  // Too long ago.
  pages.delete(guest);
  // One second more than the 120 for which a kept place is good. The page was taken out first, so
  // it could not write a newer one.
  await wait(121);
  guest = await guest.reload();
  expect(phases(guest)).toEqual(['idle']);
});

// Only 404 and 410 say that the session is over. Anything else tells nothing certain about the
// seat, so it stays and the next sync may do better.
test.each<[what: string, fault: Fault, phase: Shown['strangerPhase']]>([
  ['refused', { answer: reply(500) }, 'sitting'],
  ['cut off', { cut: 'before-answering' }, 'sitting'],
  ['answered with nonsense', { answer: reply(200, 'Log in to this network') }, 'sitting'],
  ['answered with half of it', { answer: reply(200, { status: 'active', me: 'you', partner: 7 }) }, 'sitting'],
  ['for a session that is gone', { answer: reply(404) }, 'idle'],
  ['for a session that was closed', { answer: reply(410) }, 'idle'],
])('a seat whose news are %s', async (_, fault, phase) => {
  const { service, ada } = await sitTogether();
  fail(service, '/session/:token/sync', fault);
  await wait(3);
  expect(phases(ada)).toEqual([phase]);
  // The session and the notice that it was left go with the phase: either the seat stands whole or
  // all of it is gone.
  expect(ada.state.session === null).toBe(phase === 'idle');
  expect(ada.state.strangerLeft !== null).toBe(phase === 'idle');
});

test('the last seconds are shared, although the service has ended the session', async () => {
  const { service, ada } = await sitTogether();
  // While the focus is in its last seconds, an ended session is no loss: it stays on show until
  // time is up, and no notice follows.
  ada.timer.ending = true;
  fail(service, '/session/:token/sync', { answer: reply(200, { status: 'ended' }) });
  await wait(3);
  expect(ada.state.session).toMatchObject({ phase: 'active' });
  await ada.timeIsUp();
  expect(ada.state).toMatchObject({ strangerPhase: 'idle', session: null, strangerLeft: null });
});

test('a page that has not heard of the session yet gives the seat back, too, when time is up', async () => {
  const { service, ada } = await sitTogether();
  // The new page then has only the kept text to go by when time is up.
  fail(service, '/session/:token/sync', { answer: reply(503) });
  const next = await ada.reload();
  await next.timeIsUp();
  expect(phases(next)).toEqual(['idle']);
});

test('signing out ends the seat that the account had; a guest who signs in keeps theirs', async () => {
  const { service, device, ada, guest } = await sitTogether();
  device.connection.held.token = null;
  // The seat is lost through the syncs alone, before the page is told that the user has changed.
  await wait(3);
  expect(phases(ada, guest)).toEqual(['idle', 'sitting']);
  ada.userChanged();
  guest.userChanged();
  expect(phases(ada, guest)).toEqual(['idle', 'sitting']);
  expect(service.strangers.count().waiting).toBe(0);
});

test('nobody sits beside a user whose focus was refused, nor in the place of a friend', async () => {
  const { ada, guest } = await meet();
  ada.timer.refused = true;
  await ada.join(25);
  await guest.join(25);
  await wait(2);
  await Promise.all([ada.sitDown(), guest.sitDown()]);
  await wait(3);
  expect(phases(ada, guest)).toEqual(['idle', 'sitting']);
  expect(guest.state.strangerSeat).toMatchObject({ presence: 'gone' });

  const friend = { invite_id: 7, with: 'Ben', minutes: 25, phase: 'active', remaining: 60 } as const;
  ada.timer.refused = false;
  await ada.join(25);
  // A session with a friend has taken the place on the page. Sitting down must then give up the
  // stranger and leave the friend's session as it is.
  ada.sitWith(friend);
  await ada.sitDown();
  expect(ada.state).toMatchObject({ strangerPhase: 'idle', session: friend });
});
