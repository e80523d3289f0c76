/*
 * Checks how the program ends, with the real timer engine and close rules on a simulated shell.
 * `start` wires a fresh program and begins a focus; a test then quits, closes or updates, and
 * answers as the page or the system's box would. Effects such as log lines, holds, last words and
 * the install land in one list, `did`, so their order is checked too. Time stands still until
 * `pass` moves it, which lets the tests look just before and just after a limit. Some tests cancel
 * the focus first, because a running one brings up a question of its own.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../test/support/time';
import { from, windowParts } from '../../test/support/windows';
import { messageOf } from '../lib/errors';
import { listeners } from '../lib/listeners';
import type { BuildFacts, Updates } from '../shell/contract';
import { createEnding } from './ending';
import { NO_GPU, SAFE_START } from './startup/flags';
import { PomodoroEngine } from './timer/engine';
import { decideCloses } from './windows/closing';

beforeEach(() => {
  stopTime();
  vi.spyOn(console, 'log').mockReturnValue();
});

interface Start {
  /** Graphics crashes of this run and of the one before. */
  gpuDeaths?: [now: number, before: number];
  /** A seat among strangers, which takes this long to leave. */
  seatMs?: number;
  appStore?: boolean;
  platform?: BuildFacts['platform'];
}

/** The program with its window open and 25 minutes of focus before it. */
function start({ gpuDeaths: [now, before] = [0, 0], seatMs, appStore = false, platform = 'linux' }: Start = {}) {
  const parts = windowParts({ prefs: { closeToTray: false } }, { appStore, platform });
  const { shell } = parts;
  const engine = new PomodoroEngine();
  const did: unknown[] = [];
  // Filled by `createEnding` through `onBeforeQuitForUpdate`, and called by the simulated
  // installer below.
  const beforeUpdate = listeners();
  /** What stands in the way of an update. */
  const refusal = { toPrepare: '', toInstall: '' };
  // While `isFree` is false, `wouldLose` says yes and the question about unsaved changes comes up.
  const disk = { isFree: true };
  const updates = {
    async prepareInstall() {
      if (refusal.toPrepare) throw new Error(refusal.toPrepare);
    },
    async installAndRestart() {
      if (refusal.toInstall) throw new Error(refusal.toInstall);
      // The order counts. The listeners mark the program as quitting and its last words as said,
      // so the quit that follows neither asks nor waits. With the quit first, a running focus
      // would bring up the question again.
      did.push('install');
      beforeUpdate.call();
      shell.app.quit();
    },
    onBeforeQuitForUpdate: beforeUpdate.add,
  } as Partial<Updates> as Updates;
  // One flag and one link: a relaunch has to keep the first and drop the second.
  Object.assign(shell.app, { args: ['--lang=nl', 'tovrin://g/ABCD'] });
  // Without `seatMs` no last words are pending, and a quit has nothing to wait for.
  let seated = seatMs !== undefined;
  const ending = createEnding({
    ...parts,
    shell: { ...shell, updates },
    engine,
    guard: { markRelaunch: (next) => did.push(next ?? 'marked'), gpuDeaths: () => now },
    earlierGpuDeaths: before,
    unsaved: { wouldLose: () => !disk.isFree },
    hangWatch: { hold: (on) => did.push(on ? 'hold' : 'release') },
    logs: { to: (file, level, message) => did.push(`${file} [${level}] ${message}`) },
    lastWords: {
      pending: () => seated,
      async say() {
        await new Promise((resolve) => setTimeout(resolve, seatMs));
        // Pending until the wait is over, so a quit that gives up at its limit still finds the
        // seat taken.
        seated = false;
        did.push('seat left');
      },
    },
  });
  decideCloses({ ...parts, ending, hasTray: () => false });
  const window = parts.start();
  engine.startFocus(25);
  const { handlers } = ending;
  return {
    ...parts,
    engine,
    did,
    disk,
    ending,
    refusal,
    update: () => ending.installUpdate((error) => did.push(messageOf(error))),
    window,
    quit: shell.app.quit,
    // Counts the questions sent to the page, whether or not it took them up.
    asked: () => window.page.told.filter(([channel]) => channel === 'quit:confirm').length,
    boxes: () => shell.desk.view().boxes,
    /** What the page's dialog sends. */
    page: {
      shows: () => handlers.quitAsking([], from(window)),
      quits: () => handlers.confirmQuit([], from(window)),
      keeps: () => handlers.cancelQuit([], from(window)),
    },
  };
}

/**
 * The async form also lets promise callbacks run between timers, so `pass(0)` is enough to settle
 * an answer that has just been given.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('a quit during a focus asks the page, which may take its time', async () => {
  const { quit, shell, window, page, asked, boxes, engine, ending } = start();
  // Hidden on purpose: the question has to bring the window back and give it the focus, or nobody
  // would see it.
  window.hide();
  quit();
  expect([shell.ended, asked(), window.visible, window.focused]).toEqual([false, 1, true, true]);
  // This acknowledgement keeps the system's box away, even after a minute.
  page.shows();
  await pass(60_000);
  expect(boxes()).toEqual([]);
  page.keeps();
  expect(engine.snapshot()).toMatchObject({ kind: 'focus', isRunning: true });
  // The question was closed by `keeps`, so a late yes must not end anything.
  page.quits();
  expect([shell.ended, ending.quitting]).toEqual([false, false]);

  quit();
  page.quits();
  // Two questions in all, one for each quit. Agreeing cancels the focus, hence the null kind.
  expect([shell.ended, asked(), engine.snapshot().kind]).toEqual([true, 2, null]);
});

// The page has 6000 ms to acknowledge: at 5999 there is no box, one millisecond later there is.
// The second quit comes while the box is open and must add neither a box nor a question to the
// page.
test('a page that does not take the question up leaves it to the system, once', async () => {
  const { quit, shell, asked, boxes, did, engine } = start();
  quit();
  await pass(5999);
  expect(boxes()).toEqual([]);
  await pass(1);
  quit();
  await pass(10_000);
  expect(boxes()).toEqual([
    expect.objectContaining({
      title: 'Focus session is still running',
      buttons: ['Quit anyway', 'Keep focusing'],
      default: 1,
      cancel: 1,
    }),
  ]);
  const line = 'native fallback after 6000ms · intent=quit · acknowledged=false · window=visible · crashed=false';
  expect(did).toEqual([`quit.log [warn] ${line}`, 'hold']);

  // An answer without a button means the box was dismissed. That counts as keeping the focus, and
  // the hold on the hang watch is released.
  shell.desk.act({ do: 'answer', id: boxes()[0]?.id ?? 0 });
  await pass(0);
  expect([did.at(-1), engine.snapshot().kind, shell.ended]).toEqual(['release', 'focus', false]);
  quit();
  await pass(6000);
  shell.desk.act({ do: 'answer', id: boxes()[0]?.id ?? 0, button: 0 });
  await pass(0);
  // The second question belongs to the quit after the dismissal; the quit beside the open box did
  // not count.
  expect([asked(), shell.ended]).toEqual([2, true]);
});

test('a page that wakes up beside the box: the question is open until both are answered, or one agrees', async () => {
  const { quit, shell, page, boxes, asked } = start();
  quit();
  await pass(6000);
  page.shows();
  // Declining in the box closes that half alone. The page has the question too, so the next quit
  // joins it instead of asking anew, and the page's yes still ends the program.
  shell.desk.act({ do: 'answer', id: boxes()[0]?.id ?? 0, button: 1 });
  await pass(0);
  quit();
  expect(asked()).toBe(1);
  page.quits();
  expect(shell.ended).toBe(true);
});

// Once its page is gone, a question may neither fall back to a box nor accept a late yes, which
// would cancel a focus that nobody was asked about any more.
test.each<[string, (program: ReturnType<typeof start>) => void]>([
  ['reloads', ({ window }) => window.page.reload()],
  ['dies', ({ window }) => window.page.die()],
  ['gives way to another', ({ main }) => main.switchMode('companion')],
])('a page that %s takes its question along', async (_, happen) => {
  const program = start();
  program.quit();
  happen(program);
  await pass(10_000);
  expect(program.boxes()).toEqual([]);
  program.page.quits();
  expect(program.engine.snapshot().kind).toBe('focus');
});

// The open question is raised from close to quit but not lowered again, and the page hears it
// once. The shell notes two quits: the one that was held, and the one that follows the user's yes.
test('a quit asked after a close wins, and a close after a quit does not', () => {
  const { quit, shell, window, page, asked } = start();
  window.close();
  expect([window.destroyed, asked()]).toEqual([false, 1]);
  quit();
  window.close();
  page.quits();
  expect([asked(), shell.ended, shell.did]).toEqual([1, true, [['quit'], ['quit']]]);
});

// The yes closes the window a second time, and `takeConfirmed` lets that close through without a
// new question.
test('a close that the user agreed to closes the window and ends the program', () => {
  const { window, page, shell } = start();
  window.close();
  page.quits();
  expect([window.destroyed, shell.ended]).toEqual([true, true]);
});

// Each case fails another condition: a paused focus does not run, a break is no focus, a dead page
// cannot take a question, and a shutdown skips asking because the system does not wait.
test.each<[string, (program: ReturnType<typeof start>) => void]>([
  ['a paused focus', ({ engine }) => engine.pause()],
  ['a break', ({ engine }) => engine.startBreak()],
  ['a page that has crashed', ({ window }) => window.page.die()],
  ['a system that shuts down', ({ shell }) => shell.desk.act({ do: 'power', event: 'shutdown' })],
])('with %s nobody is asked', (_, prepare) => {
  const program = start();
  prepare(program);
  program.quit();
  expect([program.shell.ended, program.asked()]).toEqual([true, 0]);
});

// The wait is the shorter of the seat's own time and 1200 ms. A seat of 1000 ms is left in time
// and noted; one of 5000 ms is given up at 1200, so `did` stays empty.
test.each([
  { seatMs: 1000, waits: 1000, said: ['seat left'] },
  { seatMs: 5000, waits: 1200, said: [] },
])(
  'a seat that takes $seatMs ms to leave holds the end up for $waits ms, however often it is asked for',
  async ({ seatMs, waits, said }) => {
    const { quit, engine, shell, did } = start({ seatMs });
    engine.cancel();
    quit();
    // This quit arrives while the last words are being said. It is held as well, and must neither
    // end the program early nor start a second wait.
    quit();
    await pass(waits - 1);
    expect(shell.ended).toBe(false);
    await pass(1);
    expect([shell.ended, did]).toEqual([true, said]);
  },
);

test('an update asks first, and is installed when the seat among strangers is free', async () => {
  const { update, page, did, asked, engine, shell } = start({ seatMs: 500 });
  update();
  // Ignored, because the first update is still in its preparing step.
  update();
  await pass(1000);
  // The seat is kept until the user agrees: after a no, it would have been given up for nothing.
  expect([asked(), did]).toEqual([1, []]);
  page.quits();
  await pass(499);
  // Agreeing to an update leaves the focus alone, since the install may still fail. It is
  // cancelled when the installer announces its quit.
  expect(engine.snapshot().kind).toBe('focus');
  await pass(1);
  expect([did, engine.snapshot().kind, shell.ended]).toEqual([['seat left', 'install'], null, true]);
});

test('a seat that is not free in time holds an update up once', async () => {
  const { update, engine, shell } = start({ seatMs: 5000 });
  engine.cancel();
  update();
  await pass(1200);
  // The seat is still taken here. The quit from the installer must not wait another 1200 ms for
  // it, so the end comes at 1200 and not at 2400.
  expect(shell.ended).toBe(true);
});

test('an update that cannot be installed says so, and the focus goes on', async () => {
  const { update, refusal, page, did, asked, engine, shell, ending } = start();
  // A refusal while preparing comes before the question, so the user is not asked about an update
  // that cannot go ahead.
  refusal.toPrepare = 'read-only';
  update();
  await pass(0);
  expect([asked(), did]).toEqual([0, ['read-only']]);
  Object.assign(refusal, { toPrepare: '', toInstall: 'blocked' });
  update();
  await pass(0);
  page.quits();
  await pass(0);
  expect([asked(), did]).toEqual([1, ['read-only', 'blocked']]);
  // The install failed after the yes. The focus still runs and `quitting` is still false, since it
  // could not be taken back once set.
  expect([engine.snapshot().isRunning, shell.ended, ending.quitting]).toEqual([true, false, false]);

  // The retry also shows that a failed step leaves the way open for the next one.
  refusal.toInstall = '';
  update();
  await pass(0);
  page.quits();
  await pass(0);
  expect([did.at(-1), shell.ended]).toEqual(['install', true]);
});

// Two questions follow each other: first the page's about the focus, then the box about the
// changes. Asking to end again beside that box adds no second one.
test.each<['quit' | 'close']>([['quit'], ['close']])(
  'a %s with changes that the disk refuses asks once, and ends by itself only when they are saved',
  async (way) => {
    const { quit, window, engine, disk, boxes, shell, page } = start();
    const end = () => (way === 'quit' ? quit() : window.close());
    const answer = async (button?: number) => {
      shell.desk.act({ do: 'answer', id: boxes()[0]?.id ?? 0, button });
      await pass(0);
    };
    disk.isFree = false;
    end();
    expect(boxes()).toEqual([]);
    page.quits();
    end();
    expect(boxes()).toMatchObject([
      { title: "Your changes can't be saved right now.", buttons: ['Try again', 'Quit anyway'] },
    ]);
    // An answer without a button tries to save again. The disk still refuses, so the box goes, the
    // program stays and the focus is kept, although the page had agreed to give it up.
    await answer();
    expect([boxes(), shell.ended, engine.snapshot().kind]).toEqual([[], false, 'focus']);
    // Without a focus the box is the first question, and its second button ends the program
    // despite the loss.
    engine.cancel();
    end();
    await answer(1);
    expect([boxes(), shell.ended]).toEqual([[], true]);
  },
);

// Nobody was asked about the focus in these cases, so it is not cancelled: its kind is still
// `focus` after the end, and it counts at the next start.
test.each<[string, (program: ReturnType<typeof start>) => void]>([
  ['is paused', ({ engine }) => engine.pause()],
  ['has lost its page', ({ window }) => window.page.die()],
])('changes that can be saved after all are no loss, nor is a focus that %s', async (_, prepare) => {
  const program = start();
  const { quit, engine, disk, boxes, shell } = program;
  prepare(program);
  disk.isFree = false;
  quit();
  // Freed while the box is open, so trying again finds nothing left to lose and the quit goes
  // through.
  disk.isFree = true;
  shell.desk.act({ do: 'answer', id: boxes()[0]?.id ?? 0 });
  await pass(0);
  expect([shell.ended, engine.snapshot().kind]).toEqual([true, 'focus']);
});

test('on a Mac the program outlives its window, and who has closed that is asked again when they quit', async () => {
  const { quit, window, engine, disk, boxes, shell } = start({ platform: 'darwin' });
  engine.cancel();
  disk.isFree = false;
  window.close();
  // This yes covers the closing of the window. The program lives on, so the later quit may lose
  // changes again and needs an answer of its own.
  shell.desk.act({ do: 'answer', id: boxes()[0]?.id ?? 0, button: 1 });
  await pass(0);
  expect([window.destroyed, boxes()]).toEqual([true, []]);
  quit();
  expect([boxes().length, shell.ended]).toEqual([1, false]);
});

// One crash is enough to turn graphics acceleration off, and it does not matter in which of the
// two runs it happened.
test.each<{ gpuDeaths: [number, number]; flags: string[]; reason: string }>([
  { gpuDeaths: [0, 0], flags: [SAFE_START], reason: 'start safely' },
  { gpuDeaths: [1, 0], flags: [SAFE_START, NO_GPU], reason: 'start safely, graphics acceleration off' },
  { gpuDeaths: [0, 2], flags: [SAFE_START, NO_GPU], reason: 'start safely, graphics acceleration off' },
])('a safe start after $gpuDeaths graphics crashes now and before: $flags', ({ gpuDeaths, flags, reason }) => {
  const { ending, did, shell, lines } = start({ gpuDeaths });
  ending.startSafely();
  expect(lines.at(-1)).toBe(`warn: restarting Tovrin (${reason})`);
  // The mark is set without flags, as they travel in the arguments: `--lang=nl` stays, the link is
  // dropped and the new flags come last.
  expect([did, shell.did]).toEqual([
    ['marked'],
    [
      ['relaunch', ['--lang=nl', ...flags]],
      ['exit', 0],
    ],
  ]);
  expect(ending.quitting).toBe(true);
});

test('the build of the Mac App Store cannot start itself: it ends, and the next start knows how', () => {
  const { ending, did, shell } = start({ gpuDeaths: [1, 0], appStore: true });
  ending.startSafely();
  // No relaunch follows here, so the flags have to be left with the guard for the start that the
  // user makes. The one crash sets `noGpu`.
  expect(did).toEqual([{ safe: true, noGpu: true, recovered: false }]);
  expect(shell.did).toEqual([['exit', 0]]);
});
