import { expect, onTestFinished, test, vi } from 'vitest';
import { openStore, served } from '../../../../test/support/store';
import { createMoments } from '../../../main/moments/log';
import { progressionHandlers } from '../../../main/progression/handlers';
import { createProgression } from '../../../main/progression/progression';
import type { OpenDocument } from '../../../main/storage/document';
import { PomodoroEngine } from '../../../main/timer/engine';
import { createTimerWiring } from '../../../main/timer/wiring';
import { today } from '../../../shared/days';

const MINUTE = 60;
const room = { groupId: 3, roomId: 5, groupName: 'Readers' };

/**
 * The real timer and growth of the core, with pages that come and go: what each focus leaves behind is read where it lands.
 * The group writes down what it gets.
 */
function install() {
  const disk = new Map<string, unknown>();
  const openDocument: OpenDocument = ({ file, empty }) => {
    const read = () => {
      if (!disk.has(file)) disk.set(file, empty());
      return disk.get(file) as ReturnType<typeof empty>;
    };
    const write = (value: unknown) => Boolean(disk.set(file, value));
    return { read, readNow: read, write, remove: () => void disk.delete(file), drop() {} };
  };
  const kept = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => void kept.set(key, value),
    removeItem: (key: string) => void kept.delete(key),
  });
  const group = { got: 0, inside: new Set<number>() };
  const settings = { readTz: () => 'UTC' };
  const scope = {
    currentScope: () => 'guest',
    asScopeOwner: (act: () => unknown) => act(),
    beforeScopeChange: () => () => {},
    onScopeChange: () => () => {},
  } as never;
  const cap = { maxBlockMinutes: () => 180, maxBlockKnown: () => true, clampFocusBlock: (s: number) => s } as never;
  const moments = createMoments({ openDocument });
  const progression = createProgression({ openDocument, settings, scope, cap });

  let page: Awaited<ReturnType<typeof openStore>> | undefined;
  let now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  function startCore() {
    const engine = new PomodoroEngine();
    const wiring = createTimerWiring({
      ...{ engine, settings, scope, cap, openDocument, progression, moments },
      windows: {
        get: () => (page ? ({} as never) : null),
        mainListens: () => page !== undefined,
        onMainReady: () => () => {},
        tellMain(event: never, ...payload: never[]) {
          page?.tell(event, ...(payload as never));
          return page !== undefined;
        },
      } as never,
      handshakes: { hears: async () => true },
      notifications: { supported: false } as never,
      mt: (() => '') as never,
      logs: { to() {} } as never,
      focusLock: {
        current: async () => ({ otherDeviceLocked: false }),
        claim: async () => {},
        release: async () => {},
      },
      focusStartRefused: () => false,
    });
    wiring.recoverFocusCheckpoint();
    wiring.wireEngine();
    return { engine, ...wiring };
  }
  let core = startCore();

  let close = () => {};
  async function openPage(search = '') {
    vi.stubGlobal('location', { search });
    page = await openStore({
      timer: served(core.handlers),
      progression: served(progressionHandlers({ progression, moments, deviceId: () => 'here' })),
      groups: {
        joinSession: () => group.inside.add(room.roomId),
        leaveSession: () => void group.inside.delete(room.roomId),
        heartbeatRoom: () => group.inside.add(room.roomId),
        roomDetail: () => ({ id: room.roomId, joined: group.inside.has(room.roomId) }),
        async creditRoom(_group, _room, seconds) {
          await Promise.resolve();
          group.got += seconds;
        },
      },
    });
    const { followRooms } = await import('./connect/rooms');
    const { endAll } = await import('./connect/source');
    const { followTimer } = await import('./connect/timer');
    const ends = [followRooms(() => {}), followTimer(() => {})];
    close = endAll(...ends);
    const { state } = page;
    await vi.waitFor(() => expect(state().timer).not.toBeNull());
    return state;
  }

  return {
    group,
    openPage,
    /** Minutes of focus go by, and the timer looks at its clock. */
    async pass(minutes: number) {
      now += minutes * MINUTE * 1000;
      core.engine.suspend();
      core.engine.wake();
      await settled();
    },
    stopFromTray: () => core.stop(),
    /** The window goes in order, or the page is lost. */
    async changeWindow() {
      close();
      page = undefined;
      return openPage('?mode=companion&handoff=1');
    },
    async losePage() {
      page = undefined;
      return openPage('?mode=panel');
    },
    async killProgram() {
      page = undefined;
      core.engine.suspend();
      core = startCore();
      return openPage('?mode=panel');
    },
    /** What the user has of the day, in seconds. */
    day() {
      const view = progression.getView();
      const { focusSeconds: focus } = progression.dayFocus(today('UTC'));
      return { focus, unsorted: view.unsortedFocusSeconds };
    },
    shared: () => progression.getRaw().sharedFocusSeconds,
  };
}

/** Until all that is under way has been answered. */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

type World = ReturnType<typeof install>;
type State = Awaited<ReturnType<World['openPage']>>;
interface Counted {
  /** In minutes: of the user's day, of it beside others, and what the group has got. */
  focus: number;
  shared: number;
  group: number;
  seated?: boolean;
}

/** All begin with ten minutes in a room, of which the group has got four. */
test.each<[how: string, end: (world: World, state: State) => unknown, counted: Counted]>([
  ['its time is up', (world) => world.pass(15), { focus: 25, shared: 25, group: 25, seated: true }],
  ['the user stops', (_, state) => state().stopFocusSplit(), { focus: 10, shared: 10, group: 10 }],
  [
    'the user pauses and goes on alone',
    async (world, state) => {
      await state().leaveGroupRoom();
      await world.pass(15);
    },
    { focus: 25, shared: 10, group: 10 },
  ],
  [
    'the room is lost',
    async (world, state) => {
      state().handleSessionGone('Readers', 'network');
      await world.pass(15);
    },
    { focus: 25, shared: 10, group: 10 },
  ],
  ['it is stopped from the tray', (world) => world.stopFromTray(), { focus: 10, shared: 10, group: 10 }],
  [
    'the window changes',
    async (world) => {
      await world.changeWindow();
      await world.pass(15);
    },
    { focus: 25, shared: 25, group: 25, seated: true },
  ],
  [
    'the page is lost',
    async (world) => {
      await world.losePage();
      await world.pass(15);
    },
    { focus: 25, shared: 10, group: 10 },
  ],
  ['the program is killed', (world) => world.killProgram(), { focus: 10, shared: 0, group: 4 }],
  [
    'another focus follows in the room',
    async (world, state) => {
      await state().startFreeFocus(25);
      await world.pass(5);
      await state().stopFocusSplit();
    },
    { focus: 15, shared: 15, group: 15 },
  ],
])('a focus in a room counts once: %s', async (_, end, { focus, shared, group, seated = false }) => {
  onTestFinished(() => void vi.unstubAllGlobals());
  for (const plan of [undefined, ['Essay']]) {
    const world = install();
    const state = await world.openPage();
    expect(await state().joinGroupRoom({ ...room, kind: 'timeless' }, plan)).toBe(true);
    await world.pass(4);
    await Promise.all([state().creditGroupDelta(), state().creditGroupDelta()]);
    await world.pass(6);
    expect(world.day().unsorted).toBe(plan ? 10 * MINUTE : 0);
    await end(world, state);
    await settled();
    const { inside, got } = world.group;
    expect({ ...world.day(), shared: world.shared(), group: got, seated: inside.size > 0 }).toEqual({
      focus: focus * MINUTE,
      unsorted: focus * MINUTE,
      shared: shared * MINUTE,
      group: group * MINUTE,
      seated,
    });
  }
});

test('a break takes the way back along into the next window, with plan and cycles', async () => {
  onTestFinished(() => void vi.unstubAllGlobals());
  const world = install();
  const before = await world.openPage();
  await before().joinGroupRoom({ ...room, kind: 'timeless' }, ['Essay']);
  await world.pass(25);
  await before().takeSessionBreak(5);
  const state = await world.changeWindow();
  const session = { sessionTasks: ['Essay'], sessionCycles: 1, sessionTotalSeconds: 25 * MINUTE };
  expect(state()).toMatchObject({ groupRoom: null, sessionRejoin: room, timer: { kind: 'break' }, ...session });
  await state().rejoinSession();
  expect(state()).toMatchObject({ groupRoom: { id: 5 }, sessionRejoin: null, timer: { kind: 'focus' }, ...session });
});
