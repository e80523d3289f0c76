/*
 * Runs the whole program against a test service and checks that nobody is left believing in a
 * period that is over. `start` signs Ada in, begins a period and waits until the focus lock, her
 * friends and her chat all tell of it. A test then ends it in one of several ways and compares
 * `told()` with what should remain. The last tests turn this round: what is still true, here or at
 * another device, must not be wiped out by an ending.
 */
import { expect, test, vi } from 'vitest';
import { meetPeople } from '../../test/support/people';
import { startProgram } from '../../test/support/program';
import { startService } from '../../test/support/service';
import { ownTime } from '../../test/support/time';
import type { Sender } from '../shell/contract';
import { createFocusLock } from './focusLock';

/** What Ada's other devices, her friends and her chat go by. */
const TOLD = {
  focus: ['focus', true, 'ada focuses'],
  pause: ['focus', true, 'ada focuses (paused)'],
  break: ['break', false, 'ada takes a break'],
};
/**
 * The same three views as in `TOLD`, once no period is left.
 */
const NOTHING = [undefined, false, 'ada does not focus right now.'];

type Period = keyof typeof TOLD;

/** Ada is signed in, and all of them are told of her timer. */
async function start(period: Period, prepare: (service: Awaited<ReturnType<typeof startService>>) => void = () => {}) {
  ownTime();
  const service = await startService();
  const { ada } = service.people;
  const program = await startProgram(service);
  const { api, state } = program;
  await program.signIn(ada);
  const told = () => {
    // The chat's answer may go on after a comma; what follows is cut off, so that the comparison
    // does not depend on it.
    const [chat] = service.stream.answerOf(ada).split(',');
    return [service.focus.holder(ada)?.kind, service.cofocus.isBusy(ada), chat];
  };

  await api.streamChat.save({ enabled: true, handle: 'ada', lang: 'en' });
  await api.streamChat.get();
  // Comes after signing in and before the period starts, so a failure set here meets the first
  // claim.
  prepare(service);
  await (period === 'break' ? state().startBreak(5) : state().startFreeFocus(25));
  if (period === 'pause') await api.timer.pause();
  // Chat hears something new every five seconds at most: now, and whenever the period ends.
  await vi.advanceTimersByTimeAsync(5000);
  await vi.waitFor(() => expect(told()).toEqual(TOLD[period]));
  await vi.advanceTimersByTimeAsync(5000);
  return { ...program, service, ada, told };
}
type Program = Awaited<ReturnType<typeof start>>;

const ENDS = {
  async quit({ api, desktop }: Program) {
    // Plays the page that agrees to quit. A break or a paused focus brings up no question, and
    // then this stays unused.
    api.app.onQuitConfirm(() => setImmediate(api.app.confirmQuit));
    desktop.app.quit();
    // The end may be held while the last words are said, so it has to be waited for.
    await vi.waitFor(() => expect(desktop.ended).toBe(true));
  },
  shutdown({ desktop }: Program) {
    desktop.desk.act({ do: 'power', event: 'shutdown' });
    // The system does not wait.
    expect(desktop.ended).toBe(true);
  },
  'sign-out': ({ api }: Program) => api.account.signOut(),
  async 'lost connection'({ api, network, catchUp }: Program) {
    // The period ends while the service cannot be reached. The turn of the event loop lets the
    // requests fail before the connection returns, so the news has to be delivered afterwards.
    network(false);
    await api.timer.cancel();
    await new Promise(setImmediate);
    network(true);
    await catchUp();
    await vi.advanceTimersByTimeAsync(60_000);
  },
};

const periods = Object.keys(TOLD) as Period[];
const ends = Object.keys(ENDS) as (keyof typeof ENDS)[];

// Three periods times four ends make twelve cases.
test.each(periods.flatMap((period) => ends.map((end) => [period, end] as const)))(
  'nobody goes by a %s that has ended with a %s',
  async (period, end) => {
    const program = await start(period);
    await ENDS[end](program);
    await vi.waitFor(() => expect(program.told()).toEqual(NOTHING));
  },
);

test('a focus whose connection comes and goes stays told, also when the answer to its claim was lost', async () => {
  const { network, catchUp, told } = await start('focus', (service) =>
    service.fail('POST /api/focus/start', { cut: 'before-answering' }, 1),
  );
  network(false);
  await catchUp();
  network(true);
  // When the second has its answers, the service also has whatever the first has led to.
  await catchUp();
  await catchUp();
  expect(told()).toEqual(TOLD.focus);
});

test.each<[string, (program: Program) => unknown]>([
  [
    'ends its own',
    async ({ api, catchUp }) => {
      await api.timer.cancel();
      await catchUp();
    },
  ],
  ['has slept, and is quit before it hears of that', () => vi.setSystemTime(Date.now() + 120_000)],
])('who goes on at another device is told of from there when the first one %s', async (_, happens) => {
  // Paused here and running at the laptop, so the chat's answer shows which of the two devices was
  // heard last.
  const program = await start('pause');
  const { service, ada } = program;
  const { ask, connection } = meetPeople(service, service.people.signIn(ada));
  const laptop = createFocusLock({ ...connection, deviceId: () => 'laptop', onElsewhere() {} });
  const { otherSessionId } = await laptop.current();
  // The laptop ends the first device's session, claims its own, and then tells friends and chat
  // itself.
  await laptop.handlers.remoteCancel([otherSessionId], {} as Sender);
  await laptop.claim('focus');
  await ask('friends.cofocusBusy', 25);
  const status = { kind: 'focus', endsAt: Date.now() + 60_000, paused: false, remaining: 60, plan: null };
  await connection.forward.run({ method: 'PUT', path: '/api/stream/status', body: status });

  await happens(program);
  await ENDS.quit(program);
  // The farewell of the first device must leave the laptop's news standing in all three places.
  expect(program.told()).toEqual(TOLD.focus);
});
