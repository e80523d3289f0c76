/*
 * Plays the life of the main window against fake windows and a stopped clock, and checks what the
 * recovery does about it. run builds the recovery with stubs for the guard, the ending and the
 * reports, opens the first window and hands back the means to make things happen, such as ready
 * and dieAt. What came of it is read from lines, reports, did, shell.did and the opened windows.
 * The tests move time by pass, so a limit can be tried just before it and right at it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { from, windowParts } from '../../../test/support/windows';
import type { BuildFacts } from '../../shell/contract';
import type { Problem } from '../problems';
import type { SettingsDocument } from '../settings';
import { createRecovery } from './recovery';

beforeEach(() => stopTime());
const SECOND = 1000;
/**
 * The async variant also lets promises settle between timers, which the awaits inside the recovery
 * need.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND);

interface Run {
  settings?: Partial<SettingsDocument>;
  mayRelaunch?: boolean;
  gpuDeaths?: number;
  recovered?: boolean;
  build?: Partial<BuildFacts>;
  /** How long a report takes. */
  reportMs?: number;
}

/** The program with its first window just opened, and the words for what befalls it. */
function run({ settings, mayRelaunch = true, gpuDeaths = 0, recovered = false, build, reportMs = 0 }: Run = {}) {
  const parts = windowParts(settings, build);
  const { shell, windows } = parts;
  const reports: Problem[] = [];
  const did: unknown[][] = [];
  const ending = {
    quitting: false,
    // Writes to ending itself, since the recovery reads ending.quitting afresh each time it has to
    // decide.
    markQuitting: () => {
      ending.quitting = true;
    },
    relaunchWith: (flags: readonly string[], reason: string) => did.push(['relaunch', ...flags, reason]),
    startSafely: () => did.push(['start safely']),
  };
  let readyAt: number | null = null;
  const recovery = createRecovery({
    ...parts,
    ending,
    guard: {
      // Keeps the time of the first ready, so everReady in a report stays true once a page got
      // that far.
      noteReady: () => {
        readyAt ??= Date.now();
      },
      mayRelaunch: () => mayRelaunch,
      gpuDeaths: () => gpuDeaths,
      state: () => ({ readyAt }) as ReturnType<Parameters<typeof createRecovery>[0]['guard']['state']>,
    },
    // The report is listed at once but answered after reportMs of fake time, so a slow one can
    // hold up the relaunch.
    report: async (problem) => {
      reports.push(problem);
      await new Promise((resolve) => setTimeout(resolve, reportMs));
      return true;
    },
    patience: 25 * SECOND,
    recovered,
  });
  // Comes after createRecovery, whose onOpen listener has to be there when the first window opens.
  const first = parts.start();
  return {
    ...parts,
    recovery,
    reports,
    did,
    ending,
    first,
    // Without an argument the message comes from the newest window. While an explanation is open
    // that is the wrong one, and the main window has to be named.
    ready: (window = parts.newest()) => recovery.handlers.ready([], from(window)),
    /** The main window's page dies at this second. */
    async dieAt(second: number) {
      // The second counts from the start of the test, not from the last death: dieAt(10) after
      // dieAt(0) waits 10 s. This needs the clock to begin at the time given here.
      await pass(second - (Date.now() - Date.parse('2026-03-04T10:00:00Z')) / SECOND);
      const window = shell.opened.find(({ page }) => windows.isMain(page));
      window?.page.die();
      await pass(0);
    },
    main: parts.main,
  };
}

const told = (window: { page: { told: unknown[][] } }, channel: string) =>
  window.page.told.filter(([name]) => name === channel).length;

test('a good start: its stages, its time, and whoever waits for the page', () => {
  const { first, recovery, lines, windows, ready } = run();
  const heard = vi.fn();
  windows.onMainReady(heard);
  // The stage "ready" is sent but leaves no line: the handler lets "script" and "mounted" through,
  // and "page ready" comes from the ready message.
  for (const name of ['script', 'ready', 'mounted']) recovery.handlers.stage([name], from(first));
  expect(windows.mainListens()).toBe(false);
  ready();
  expect(lines).toEqual([
    'window mode=panel',
    'page loading',
    'page dom',
    'page shown',
    'page loaded',
    'page script',
    'page mounted',
    'page ready',
  ]);
  expect([windows.mainListens(), heard.mock.calls.length]).toEqual([true, 1]);
  expect(told(first, 'startup:recovered')).toBe(0);

  // A reload starts the page over, so the main window counts as not listening until the next
  // ready.
  first.page.reload();
  expect(windows.mainListens()).toBe(false);
});

test('a page that does not get ready is covered by an explanation, until it is', async () => {
  const { first, newest, lines, reports, ready, recovery } = run();
  recovery.handlers.stage(['script'], from(first));
  // The patience is 25 s: nothing happens at 24.9 s, and the error comes at 25.0 s.
  await pass(24.9);
  expect(lines.at(-1)).toBe('page script');
  await pass(0.1);
  expect(lines.at(-1)).toBe('error: page not ready after 25000ms, stopped at "page script"');
  expect(reports).toMatchObject([
    {
      name: 'PageNotReady',
      message: "The window's page was not ready after 25 s",
      isFatal: false,
      context: { kind: 'watchdog', everReady: false, waitedMs: 25_000, unresponsive: false },
    },
  ]);
  // The explanation becomes visible once it has loaded. The page behind it is hidden but alive, so
  // a late ready can still bring it back.
  const explanation = newest();
  explanation.page.finishLoading();
  expect([first.visible, explanation.visible]).toEqual([false, true]);

  ready(first);
  expect([first.visible, explanation.destroyed]).toEqual([true, true]);
});

test('a page that keeps dying is reloaded, rebuilt, and then the program starts again', async () => {
  // The report takes a minute here, far longer than the 2.5 s it is granted before a relaunch. The
  // one GPU death accounts for the second flag at the end.
  const { first, newest, dieAt, did, lines, reports, ready } = run({ gpuDeaths: 1, reportMs: 60_000 });
  ready();
  await dieAt(0);
  expect(lines.slice(-2)).toEqual(['warn: page gone: crashed exit=5 (1 in a minute) -> reload', 'page loading']);
  ready(first);
  expect(told(first, 'startup:recovered')).toBe(1);
  // The second death within the minute is still met with a reload; reports begin with the third.
  await dieAt(10);
  expect([first.page.crashed, reports]).toEqual([false, []]);

  await dieAt(20);
  expect(first.destroyed).toBe(true);
  expect(lines.slice(-2)).toEqual(['warn: window rebuilt (the page kept closing)', 'window mode=panel']);
  expect(reports.at(-1)).toMatchObject({
    name: 'PageKeepsClosing',
    message: "The window's page closed 3 times in a minute (crashed)",
    isFatal: true,
    context: { kind: 'page-deaths', everReady: true, count: 3, reason: 'crashed', exitCode: 5, action: 'recreate' },
  });
  newest().page.finishLoading();
  ready();
  expect(told(newest(), 'startup:recovered')).toBe(1);

  // The fourth death asks for a relaunch, which waits for the report: nothing at 2.4 s, and at 2.5
  // s it goes ahead without the answer.
  await dieAt(30);
  await pass(2.4);
  expect(did).toEqual([]);
  await pass(0.1);
  expect(did).toEqual([['relaunch', '--tovrin-recovered', '--tovrin-no-gpu', 'the page kept closing']]);
});

test('where the program may not start again, the circle ends with an explanation', async () => {
  // Of the saved bounds the width of 700 is kept, the height of 200 grows to 768, and the x of
  // 9000 is given up.
  const { first, shell, newest, dieAt, did, settings } = run({
    mayRelaunch: false,
    settings: { prefs: { theme: 'nord' }, panelBounds: { x: 9000, y: 0, width: 700, height: 200 } },
  });
  for (const second of [0, 1, 2, 3]) await dieAt(second);
  expect(shell.opened.filter(({ destroyed }) => !destroyed)).toEqual([newest()]);
  const explanation = newest();
  expect(explanation.options).toMatchObject({
    title: 'Tovrin',
    look: 'plain',
    background: '#131427',
    bounds: { x: 610, y: 136, width: 700, height: 768 },
    minimum: { width: 420, height: 520 },
  });
  // Neither address may act: one has another host, the other a question mark too many, and the
  // match is exact.
  explanation.page.leave('https://example.org/retry');
  explanation.page.leave('https://recovery.tovrin.invalid/safe?');
  expect(did).toEqual([]);
  explanation.page.leave('https://recovery.tovrin.invalid/log');
  expect(shell.did).toEqual([['showInFolder', '/data/startup.log']]);
  explanation.page.leave('https://recovery.tovrin.invalid/safe');
  expect(did).toEqual([['start safely']]);

  // The mode is read when the new window opens, so a retry follows the mode that was saved in the
  // meantime.
  settings.saveSettings({ mode: 'companion' });
  explanation.page.leave('https://recovery.tovrin.invalid/retry');
  expect(explanation.destroyed).toBe(true);
  newest().page.finishLoading();
  expect(newest()).toMatchObject({ visible: true, options: { title: 'Tovrin Pop-out' } });
  expect(first.destroyed).toBe(true);
});

test('the build of the Mac App Store, which cannot start itself, explains too', async () => {
  // mayRelaunch stays true here, so the build alone turns the fourth answer from 'relaunch' into
  // 'recover'.
  const { dieAt, newest, did } = run({ build: { appStore: true } });
  for (const second of [0, 1, 2, 3]) await dieAt(second);
  expect([newest().options.look, did]).toEqual(['plain', []]);
});

test('closing the explanation by hand shows the window behind it, or ends the program', async () => {
  const slow = run();
  await pass(25);
  // The main window still exists behind this explanation, so it is shown again and the program
  // does not quit.
  slow.newest().close();
  expect([slow.first.visible, slow.shell.did]).toEqual([true, []]);

  for (const platform of ['linux', 'darwin'] as const) {
    // Here the fourth death takes the main window away, so closing the explanation leaves no
    // window: Linux quits, macOS keeps running.
    const closed = run({ mayRelaunch: false, build: { platform } });
    for (let death = 0; death < 4; death += 1) {
      // The newest window is the one to hit, as the third death has replaced the first.
      closed.shell.opened.at(-1)?.page.die();
      await pass(0);
    }
    closed.newest().close();
    expect(closed.shell.did).toEqual(platform === 'linux' ? [['quit']] : []);
  }
});

test('an explanation on a low display has all its buttons there', async () => {
  const { shell, newest } = run();
  // The display is lower than the usual minimum height of 520, so the minimum and the height both
  // come down to 480.
  shell.screens = [{ x: 0, y: 0, width: 800, height: 480 }];
  await pass(25);
  expect(newest().options).toMatchObject({ bounds: { height: 480 }, minimum: { width: 420, height: 480 } });
});

test('an explanation that dies is reloaded once, then the program gives up', async () => {
  const { newest, shell, ending } = run();
  await pass(25);
  newest().page.die();
  expect([newest().page.crashed, shell.did]).toEqual([false, []]);
  // No time limit applies to the deaths of an explanation: the second marks the program as
  // quitting and exits with code 1.
  newest().page.die();
  expect([ending.quitting, shell.did]).toEqual([true, [['exit', 1]]]);
});

test.each<[string, (parts: ReturnType<typeof run>) => unknown, string, (parts: ReturnType<typeof run>) => void]>([
  [
    'a healthy one comes forward',
    ({ first }) => first.hide(),
    'info: click: brought the window forward',
    ({ first }) => expect(first).toMatchObject({ visible: true, focused: true }),
  ],
  [
    'a hung one is replaced',
    ({ first }) => first.page.hang(),
    'warn: click: recreate',
    ({ first, newest }) => expect([first.destroyed, newest().destroyed]).toEqual([true, false]),
  ],
  [
    'one that answers again comes forward',
    ({ first }) => [first.page.hang(), first.page.wakeUp()],
    'info: click: brought the window forward',
    ({ first }) => expect(first.destroyed).toBe(false),
  ],
  [
    'a closed one is opened anew',
    ({ first }) => first.destroy(),
    'warn: click: create',
    ({ shell }) => expect(shell.opened).toHaveLength(2),
  ],
  [
    'the explanation goes before it',
    () => pass(25),
    'warn: click: recovery',
    ({ first, newest }) => expect([first.visible, newest().focused]).toEqual([false, true]),
  ],
])('the user wants the window: %s', async (_, befall, line, check) => {
  const parts = run();
  // Awaited because one of the rows lets 25 s pass; the others are done at once.
  await befall(parts);
  // Emptied after the mishap, so that the first line is the decision about the click. Opening a
  // window adds further lines after it.
  parts.lines.length = 0;
  parts.recovery.bringBack('click');
  expect(parts.lines[0]).toBe(line);
  check(parts);
});

test('what happens to a window that was replaced is no news', async () => {
  const { first, main, recovery, lines, reports, windows, did } = run();
  // Puts another window in the place of first. Whatever first sends from here on must not be
  // logged, reported or taken for the new page's ready.
  main.switchMode('companion');
  lines.length = 0;
  first.page.hang();
  first.page.die();
  first.page.reload();
  recovery.handlers.stage(['mounted'], from(first));
  recovery.handlers.ready([], from(first));
  expect([lines, reports, did, windows.mainListens()]).toEqual([[], [], [], false]);
});

test('a click in the tray tells a healthy page of it; a run after a rescue says so once', () => {
  const { first, recovery, ready } = run({ recovered: true });
  recovery.showWindow();
  expect(first.page.told.at(-1)).toEqual(['system:wake', 'tray']);
  // The first ready hands over the notice that came with recovered, and the second finds it
  // already given.
  ready();
  ready();
  expect(told(first, 'startup:recovered')).toBe(1);
});

test('while the program quits nothing is rescued', async () => {
  const { first, recovery, ending, shell, lines } = run();
  ending.markQuitting();
  lines.length = 0;
  first.page.die();
  recovery.showWindow();
  recovery.bringBack('click');
  // A death while quitting returns before the watchdog is disarmed, so its time still runs out at
  // 25 s and must come to nothing.
  await pass(30);
  expect([shell.opened.length, first.page.crashed, lines]).toEqual([1, true, []]);
});

test('launched again, the program replaces a page that hangs unnoticed, and no other', async () => {
  const { first, ready, recovery, handshakes, newest, reports, lines } = run();
  // The page has not reported ready, so no ping is sent to it; its watchdog is still waiting for
  // it.
  await recovery.bringBackChecked('second launch');
  expect(told(first, 'window:ping')).toBe(0);
  ready();
  const looking = recovery.bringBackChecked('second launch');
  // The pong goes out before the wait is awaited, as the fake clock does not move by itself and
  // the check would not end.
  handshakes.handlers.pong([], from(first));
  await looking;
  expect(newest()).toBe(first);

  // Not awaited: without a pong it settles only after the 4 s that are let pass next.
  void recovery.bringBackChecked('second launch');
  await pass(4);
  expect([first.destroyed, newest() === first]).toEqual([true, false]);
  expect(reports.at(-1)?.context).toMatchObject({ kind: 'unresponsive', found: 'second-launch' });
  expect(lines).toContain('warn: second launch: the page did not answer in 4000ms');
  expect(lines).toContain('warn: second launch: recreate');
});
