/*
 * Drives three people, two with accounts and one guest, through random actions against a real
 * service while answers may arrive late. Each has a device that lasts for the whole case and a
 * page that a reload replaces. After the random steps the held answers are let go and time runs
 * on, and only then is each page compared with the places that the service holds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { meetPeople } from '../../../../test/support/people';
import { randomFrom, seeds } from '../../../../test/support/random';
import { startService } from '../../../../test/support/service';
import { settle, slowly } from '../../../../test/support/slowly';
import { holdPlaceOn } from '../../../../test/support/strangers';

// Only the time of day stands still: the service is a real one, and answers when it can.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-04T10:00:00Z'), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

const STEPS = 60;

test.each(seeds(4))(
  'whatever three people do, nobody sits where no seat is, and no place stays held (seed %i)',
  async (seed) => {
    const random = randomFrom(seed);
    const { people, strangers, ...service } = await startService();
    const all = (['ada', 'ben', 'guest'] as const).map((name) => {
      const account = name === 'guest' ? null : people[name];
      const session = account && people.signIn(account);
      const device = meetPeople(service, session, { deviceId: () => name });
      const way = slowly(random);
      device.connection.held.fetch = way.fetch;
      // `page` changes with every reload, so the actions take it from here when they run.
      return { name, device, way, token: session?.token ?? null, page: holdPlaceOn(device) };
    });
    type One = (typeof all)[number];

    // Joining and sitting down stand here twice, to come up more often. They wait for their phase,
    // while leaving, extending and replacing may hit a page in any phase.
    const DOES: ((one: One) => unknown)[] = [
      ({ page }) => page.state.strangerPhase === 'idle' && page.join(25),
      ({ page }) => page.state.strangerPhase === 'idle' && page.join(25),
      ({ page }) => page.state.strangerPhase === 'matched' && page.sitDown(),
      ({ page }) => page.state.strangerPhase === 'matched' && page.sitDown(),
      ({ page }) => page.leave(),
      ({ page }) => page.extend(5),
      ({ page }) => page.replace(random.chance(0.5)),
      ({ page }) => random.chance(0.2) && page.report(),
      ({ page: { timer } }) => {
        timer.kind = 'focus';
      },
      ({ page }) => {
        page.timer.kind = null;
        return page.timeIsUp();
      },
      ({ page: { timer } }) => {
        timer.refused = !timer.refused;
      },
      (one) => {
        one.page.close();
        one.page = holdPlaceOn(one.device, one.page.kept, one.page.timer);
        return one.page.restore();
      },
      ({ device: { connection, stranger }, token, page }) => {
        // The guest's token is null either way; the other two are signed out and in by turns. The
        // leave is not awaited, so the page hears of the change while it may still be under way.
        connection.held.token = connection.held.token ? null : token;
        void stranger.leave();
        page.userChanged();
      },
      ({ way }) => way.letOneGo(),
      ({ way }) => way.letGo(),
    ];

    const ways = all.map(({ way }) => way);
    async function pass(seconds: number): Promise<void> {
      vi.setSystemTime(Date.now() + seconds * 1_000);
      // Not awaited, so that an answer held up for one page does not stop the others.
      for (const { page } of all) for (const ask of page.due()) void ask();
      await settle(ways);
    }

    for (let step = 0; step < STEPS; step += 1) {
      if (random.chance(0.5)) await pass(1);
      else void random.pick(DOES)(random.pick(all));
      await settle(ways);
    }
    // All answers come, and a match that nobody has heard of runs out.
    for (const { way } of all) way.late = 0;
    // 18 rounds of 10 seconds and 12 of 1 second make 192 seconds in all.
    for (let at = 0; at < 30; at += 1) {
      for (const { way } of all) way.letGo();
      await settle(ways);
      await pass(at < 18 ? 10 : 1);
    }

    for (const { name, device, page } of all) {
      const { strangerPhase: phase, session } = page.state;
      const held = strangers.placesOf(name);
      const who = `${name}, ${phase}`;
      // An idle page has left nothing behind: no place at the service, no text for the next page,
      // nothing held by the device.
      if (phase === 'idle') expect([held, page.kept.text, device.stranger.isHeld()], who).toEqual([[], null, false]);
      // Who does not answer loses the match, and hears of it last.
      else if (phase !== 'matched') expect(held, who).toHaveLength(1);
      if (phase === 'sitting') expect([page.timer.kind, session?.phase], who).toEqual(['focus', 'active']);
      else expect(session, who).toBeNull();
    }
  },
);
