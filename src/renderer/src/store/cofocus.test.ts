import { expect, test } from 'vitest';
import { meetPeople } from '../../../../test/support/people';
import { randomFrom, seeds } from '../../../../test/support/random';
import { startService } from '../../../../test/support/service';
import { settle, slowly } from '../../../../test/support/slowly';
import { openStore } from '../../../../test/support/store';
import { anAccount } from '../testing/fixtures';

const STEPS = 80;
const CALLS = ['State', 'Accept', 'Join', 'Leave', 'Busy', 'Free', 'Pause', 'Resume', 'Heartbeat'];

/** Of one of two friends, as the service tells it. */
interface Told {
  session: { invite_id: number; phase: string } | null;
  incoming: { invite_id: number }[];
}

test.each(seeds(4))('whatever two friends do, who has a seat has a focus, and only one (seed %i)', async (seed) => {
  const random = randomFrom(seed);
  const { people, friends, ...service } = await startService();
  friends.befriend(people.ada, people.ben);
  const [hers, his] = [people.ada, people.ben].map((person) => {
    const device = meetPeople(service, people.signIn(person));
    const ask = (name: string, ...args: unknown[]) => device.ask(`friends.${name}`, ...args);
    return { device, ask, told: async () => (await ask('cofocusState')) as Told };
  }) as [Friend, Friend];
  const way = slowly(random);
  let isCut = false;
  hers.device.connection.held.fetch = async (...request) => {
    // The service may have heard it, but not the page.
    const answer = isCut && random.chance(0.5) ? undefined : await way.fetch(...request);
    if (isCut || !answer) throw new TypeError('fetch failed');
    return answer;
  };

  const { state, setState, sent } = await openStore({
    friends: Object.fromEntries(
      CALLS.map((call) => [`cofocus${call}`, (...args: unknown[]) => hers.ask(`cofocus${call}`, ...args)]),
    ),
    social: { invalidate: () => undefined },
  });
  const account = anAccount({ signedIn: true, id: 1, email: 'ada@example.org' });
  setState({ account, timer: { kind: null, remaining: 0, total: 0, isRunning: false } });
  window.api.timer.onState((timer) => state().setTimer(timer));
  const { acceptCofocus, catchUpCofocus, joinCofocus, pollCofocus, stayAway } = await import('./cofocus');
  const { openCofocus } = await import('./connect/cofocus');
  const close = openCofocus();
  const { friends: known } = (await his.ask('list')) as { friends: { friendship_id: number }[] };

  /** The invitation that her page shows: she answers no other. */
  const waiting = () => {
    const { session } = state().cofocus;
    return session?.phase === 'active' ? undefined : session?.invite_id;
  };
  /** Each ends what is open, and a session that has just begun may then have its own focus. */
  const ENDS: (() => unknown)[] = [
    () => state().startFreeFocus(25),
    () => random.chance(0.5) && state().stopFocusSplit(),
    () => random.chance(0.3) && state().startBreak(5),
  ];
  const hisSeat = async () => (await his.told()).session?.invite_id;
  const DOES: (() => unknown)[] = [
    () => his.ask('cofocusInvite', known[0]?.friendship_id, 25),
    () => acceptCofocus(state().cofocus.incoming[0]?.invite_id ?? 0),
    () => waiting() && joinCofocus(waiting() ?? 0),
    () => waiting() && joinCofocus(waiting() ?? 0),
    () => waiting() && random.chance(0.3) && stayAway(waiting() ?? 0),
    async () => his.ask('cofocusJoin', await hisSeat()),
    async () => his.ask('cofocusJoin', await hisSeat()),
    () => random.chance(0.3) && his.ask('cofocusLeave'),
    ...ENDS,
    () => window.api.timer.pause(),
    () => window.api.timer.resume(),
    () => {
      isCut = random.chance(0.5);
    },
    () => way.letOneGo(),
    () => way.letGo(),
    pollCofocus,
    pollCofocus,
  ];
  const focuses = () => sent('timer.startFocus').length;
  for (let step = 0; step < STEPS; step += 1) {
    const [before, wasOpen] = [focuses(), state().timer?.kind === 'focus'];
    const act = random.pick(DOES);
    // The service refuses much of it.
    void (async () => act())().catch(() => undefined);
    await settle([way]);
    if (wasOpen && state().timer?.kind === 'focus' && !ENDS.includes(act)) expect(focuses()).toBe(before);
  }
  way.late = 0;
  isCut = false;
  for (let at = 0; at < 6; at += 1) {
    way.letGo();
    await catchUpCofocus();
    await settle([way]);
  }
  const { session } = await hers.told();
  close();
  expect(state().cofocus.session?.phase).toBe(session?.phase);
  if (session?.phase === 'active') expect(state().timer?.kind).toBe('focus');
  if (state().timer?.kind === 'focus') return;
  // Who does not focus is free for the next one.
  await his.ask('cofocusLeave');
  await his.ask('cofocusInvite', known[0]?.friendship_id, 25).catch(() => undefined);
  const { incoming } = await hers.told();
  await hers.ask('cofocusAccept', incoming[0]?.invite_id);
});

interface Friend {
  device: ReturnType<typeof meetPeople>;
  ask(name: string, ...args: unknown[]): Promise<unknown>;
  told(): Promise<Told>;
}
