import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../../test/support/time';
import { system } from '../../../../bridge/system';
import { DEFAULT_NUDGES, isQuietAt, type NudgeSettings } from '../../../../shared/nudges';
import type { NudgeKind } from '../../../../shared/progression/nudges';
import type { Answers } from '../../testing/fakeCore';
import { type CoreWithTimer, coreWithTimer } from '../../testing/fakeTimer';
import { anAccount, aTimeOff } from '../../testing/fixtures';
import { useTovrin } from '../index';
import { followAccount } from './account';
import { followNudges } from './nudges';
import { endAll } from './source';
import { followSpeech } from './speech';
import { followTimeOff } from './timeOff';
import { followTimer } from './timer';

const state = useTovrin.getState;
const { setState } = useTovrin;
const shown = () => state().activeNudge?.kind ?? null;
const seconds = (count: number) => {
  vi.advanceTimersByTime(count * 1000);
  return vi.advanceTimersByTimeAsync(0);
};
const minutes = (count: number) => seconds(count * 60);
/** The computer sleeps: its clock goes on, the page's timers do not. */
const sleep = (hours: number) => void vi.setSystemTime(Date.now() + hours * 3_600_000);
const clock = (hour: number, minute = 0) => new Date(2026, 2, 4, hour, minute);

beforeEach(() => {
  stopTime(clock(9));
  onTestFinished(() => void vi.useRealTimers());
});

const wanting = (...kinds: NudgeKind[]): NudgeSettings => ({
  ...DEFAULT_NUDGES,
  settings: DEFAULT_NUDGES.settings.map((setting) => ({ ...setting, enabled: kinds.includes(setting.kind) })),
});

/** The page of somebody who looks at their pet. The same core may have served another page before. */
async function open(kinds: NudgeKind[] = ['water'], answers: Answers = {}) {
  const core = coreWithTimer({ nudges: { load: () => wanting(...kinds) }, ...answers });
  const close = await load();
  return { core, close };
}

async function load() {
  setState({ ...useTovrin.getInitialState(), t: state().t, focusOnScreen: true }, true);
  const close = endAll(followTimer(Boolean), followNudges(Boolean), followSpeech(Boolean));
  onTestFinished(close);
  await seconds(0);
  return close;
}

test('a reminder comes when its interval is over, and waits for an answer', async () => {
  const { core } = await open();
  await minutes(59);
  expect(shown()).toBeNull();
  await minutes(1);
  expect(shown()).toBe('water');
  state().respondNudge('done');
  expect(shown()).toBeNull();
  expect(state().isCelebrating).toBe(true);
  expect(core.sent('progression.recordNudge')).toEqual([['water']]);
  await minutes(59);
  expect(shown()).toBeNull();
  await minutes(1);
  expect(shown()).toBe('water');
});

const dayOff = () => setState({ timeOff: aTimeOff({ timeOffDays: [aTimeOff().today] }) });

test.each<[string, (core: CoreWithTimer) => unknown, (core: CoreWithTimer) => unknown, boolean]>([
  ['during a focus', () => state().startFreeFocus(90), (core) => core.finish(), true],
  [
    'during a focus at another device',
    () => setState({ lockedByOther: true }),
    () => setState({ lockedByOther: false }),
    true,
  ],
  ['while a page lies over the tabs', () => state().pushModal(), () => setState({ modalOpen: 0 }), true],
  [
    'while the pet says something else',
    () => setState({ aiBubble: { kind: 'encourage' } as never }),
    () => state().dismissAiBubble(),
    true,
  ],
  ['during a story', () => state().setStoryOpen(true), () => state().setStoryOpen(false), true],
  ['on a day off', dayOff, () => setState({ timeOff: aTimeOff() }), true],
  ['in quiet hours', () => state().setQuietEnabled(true), () => state().setQuietEnabled(false), true],
  [
    'once it is not wanted any more',
    () => state().setNudgeEnabled('water', false),
    () => state().setNudgeEnabled('water', true),
    false,
  ],
])('none comes %s', async (_, begin, end, comesAfter) => {
  const { core } = await open();
  setState({ quiet: { enabled: false, startMin: 0, endMin: 24 * 60 - 1 } });
  await minutes(50);
  await begin(core);
  await minutes(20);
  expect(shown()).toBeNull();
  await end(core);
  await seconds(7);
  expect(shown()).toBeNull();
  await seconds(10);
  expect(shown()).toBe(comesAfter ? 'water' : null);
});

test('another device that falls asleep in its focus silences none for long', async () => {
  await open();
  onTestFinished(followAccount(Boolean));
  await minutes(50);
  setState({ account: anAccount({ signedIn: true }), lockedByOther: true });
  await minutes(20);
  // The service has answered that it is over.
  await seconds(15);
  expect(shown()).toBe('water');
});

test('after a night, asleep or not, each interval begins anew', async () => {
  const { core } = await open(['water', 'posture']);
  await minutes(49);
  sleep(0.5);
  await seconds(15);
  expect(shown()).toBeNull();
  await minutes(49);
  expect(shown()).toBeNull();
  core.tell(system.onResume);
  await minutes(49);
  expect(shown()).toBeNull();
  await minutes(1);
  expect(shown()).toBe('posture');

  // A nudge that became due in the evening during a focus does not come in the morning.
  vi.setSystemTime(clock(20, 30));
  core.tell(system.onResume);
  await state().startFreeFocus(180);
  await minutes(61);
  expect(state().nudgeQueue).toEqual(['posture', 'water']);
  await minutes(59);
  core.finish();
  await minutes(9 * 60 + 31);
  expect(new Date().getHours()).toBe(8);
  expect([shown(), state().nudgeQueue]).toEqual([null, []]);
  await minutes(50);
  expect(shown()).toBe('posture');
});

test('a day off that begins while the page is open is quiet, also where recurring tasks come from other devices', async () => {
  let today = '2026-03-04';
  await open(['water'], { timeOff: { get: () => aTimeOff({ today, timeOffDays: ['2026-03-05'] }) } });
  onTestFinished(followTimeOff(Boolean));
  setState({ syncOn: true, currentDay: today });
  await minutes(60);
  expect(shown()).toBe('water');
  state().respondNudge('no');
  today = '2026-03-05';
  setState({ currentDay: today });
  await seconds(0);
  await minutes(60);
  expect(shown()).toBeNull();
});

test('another page goes on with an interval, also with one that began anew because it was missed', async () => {
  const { close } = await open(['eyeRest']);
  await minutes(15);
  close();
  await load();
  await minutes(4);
  expect(shown()).toBeNull();
  await minutes(1);
  expect(shown()).toBe('eyeRest');
  close();
  // For a while there is no window.
  sleep(0.5);
  await load();
  await minutes(10);
  expect(shown()).toBeNull();
  await load();
  await minutes(10.5);
  expect(shown()).toBe('eyeRest');
});

test('a focus puts away what is on screen, and keeps what waits', async () => {
  const { core } = await open(['water', 'breathing', 'standUp']);
  for (const kind of ['water', 'breathing', 'standUp'] as const) {
    while (state().nudges.find((one) => one.kind === kind)?.intervalMin !== 30) {
      state().adjustNudgeInterval(kind, -5);
    }
  }
  await minutes(30);
  expect([shown(), state().nudgeQueue]).toEqual(['water', ['breathing', 'standUp']]);
  await state().startFreeFocus(25);
  expect(shown()).toBeNull();
  await minutes(1);
  core.finish();
  await seconds(8);
  expect(shown()).toBeNull();
  await seconds(1);
  expect(shown()).toBe('breathing');
  expect(core.sent('progression.recordNudgeResponse')).toEqual([]);
  state().respondNudge('no');
  await seconds(0.5);
  expect(shown()).toBeNull();
  await seconds(0.1);
  expect(shown()).toBe('standUp');
});

/** Three reminders in a row that nobody answers. */
async function ignoreThree(): Promise<void> {
  for (const _ of [1, 2, 3]) {
    await minutes(60);
    expect(shown()).toBe('water');
    await seconds(90);
    expect(shown()).toBeNull();
  }
}

test('who does not drink is told more, and who never answers is asked half as often', async () => {
  const { core } = await open();
  const tiers: (number | undefined)[] = [];
  for (const answer of ['no', 'no', 'no', 'no', 'done', 'no'] as const) {
    await minutes(60);
    tiers.push(state().activeNudge?.variant);
    state().respondNudge(answer);
  }
  expect(tiers).toEqual([0, 1, 2, 3, 3, 0]);

  await ignoreThree();
  expect(core.sent('progression.recordNudgeResponse').slice(-3)).toEqual(Array(3).fill(['water', 'ignored']));
  await minutes(119);
  expect(shown()).toBeNull();
  await minutes(1);
  expect(shown()).toBe('water');
  state().respondNudge('no');
  await minutes(60);
  expect(shown()).toBe('water');
});

test('reminders that nobody has answered in the evening make none of the next day come later', async () => {
  await open();
  await ignoreThree();
  setState({ hereToday: false });
  setState({ hereToday: true });
  await minutes(60);
  expect(shown()).toBe('water');
  // Who comes because of it finds it.
  setState({ hereToday: false });
  setState({ hereToday: true });
  expect(shown()).toBe('water');
});

test.each([
  ['looks at the pet', { focusOnScreen: true }, 0],
  ['has another tab before them', { focusOnScreen: false }, 1],
  ['left a page open and went elsewhere', { focusOnScreen: false, attended: false, modalOpen: 1 }, 1],
])('who %s is notified accordingly', async (_, where, notices) => {
  const { core } = await open(['eyeRest']);
  setState(where);
  await minutes(20);
  expect(shown()).toBe('eyeRest');
  expect(core.sent('app.notify')).toEqual(
    Array(notices).fill(['A little nudge', 'Rest your eyes: look far away for 20s']),
  );
});

test('what could not be read is read later, and never written over', async () => {
  let readable = false;
  const load = () => {
    if (!readable) throw new Error('damaged');
    return wanting('water');
  };
  const { core } = await open([], { nudges: { load, getRuntime: () => ({}) } });
  state().setNudgeEnabled('posture', true);
  state().resetNudges();
  core.tell(system.onResume);
  await minutes(1);
  expect([core.sent('nudges.save'), core.sent('nudges.setRuntime'), state().nudges]).toEqual([[], [], []]);
  readable = true;
  await seconds(15);
  expect(state().nudges).toEqual(wanting('water').settings);
  state().setNudgeEnabled('posture', true);
  state().adjustQuietStart(130);
  state().adjustQuietEnd(-500);
  await seconds(1);
  expect(core.sent('nudges.save').at(-1)).toEqual([
    { ...wanting('water', 'posture'), quiet: { enabled: true, startMin: 10, endMin: 1420 } },
  ]);
  state().setQuietEnabled(false);
  await minutes(50);
  expect(shown()).toBe('posture');
  state().resetNudges();
  expect(shown()).toBeNull();
  expect(state()).toMatchObject({ nudges: DEFAULT_NUDGES.settings, quiet: DEFAULT_NUDGES.quiet });
});

test('what another device has set counts here from now on, and what makes no sense does not', async () => {
  const elsewhere = [{ kind: 'water', enabled: false }, { kind: 'eyeRest', enabled: true, intervalMin: 'often' }, 7];
  const payload = JSON.stringify({ v: 2, settings: { nudges: elsewhere, quiet: { startMin: 60, endMin: 1e9 } } });
  const pull = () => ({ signedIn: true, ok: true, payload, version: 1, purgedAt: null });
  const { core } = await open(['water'], { sync: { pull } });
  await minutes(60);
  expect(shown()).toBe('water');
  await state().pullAccountNudges();
  expect(shown()).toBe('water');
  setState({ account: anAccount({ signedIn: true }) });
  await state().pullAccountNudges();
  expect([shown(), state().quiet]).toEqual([null, { enabled: true, startMin: 60, endMin: 1439 }]);
  expect(core.sent('nudges.save').at(-1)).toMatchObject([{ settings: wanting('eyeRest').settings }]);
  setState({ quiet: { ...state().quiet, enabled: false } });
  await minutes(19);
  expect(shown()).toBeNull();
  await minutes(1);
  expect(shown()).toBe('eyeRest');
});

test.each([
  [22, 8, [21 + 59 / 60, 8], [22, 23, 0, 7 + 59 / 60]],
  [12, 13, [11, 13, 0], [12, 12.5]],
  [9, 9, [9, 10, 8], []],
])('quiet from %s to %s', (start, end, loud, quiet) => {
  const hours = { enabled: true, startMin: start * 60, endMin: end * 60 };
  const isQuiet = (hour: number) => isQuietAt(hours, Math.round(hour * 60));
  expect([loud.some(isQuiet), quiet.every(isQuiet)]).toEqual([false, true]);
});
