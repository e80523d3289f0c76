import { type ChildProcess, spawn } from 'node:child_process';
import { randomInt } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, readlinkSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { type Browser, chromium, type Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { DEFAULT_PREFS } from '../../src/main/settings';
import type { StartupGuardState } from '../../src/main/startup/guard';
import type { TimerSnapshot } from '../../src/shared/timer';
import type { Person } from '../service/people';

const built = {
  script: join(import.meta.dirname, '..', '..', 'out', 'core', 'chromium.js'),
  data: join('Tovrin (qa)', 'test'),
};

/** The button that closes the sheet of something that the user has earned, as soon as that can be pressed. */
export const CELEBRATION = '.sheet:not([data-settles]):has(.celebration, .climb) .btn-main';

export interface AppOptions {
  /** An earlier start's `home`, to find its data again. */
  home?: string;
  args?: string[];
  env?: Record<string, string>;
  /** Somebody who has never seen the program. All others have been welcomed. */
  newcomer?: boolean;
  /** What else they have chosen before. */
  prefs?: Record<string, unknown>;
  /** Another script that starts the program, and where its data lies then. */
  program?: { script: string; data: string };
}

/** The built program, running as a user would run it, with a data folder of its own. */
export type App = Awaited<ReturnType<typeof startApp>>;

/** Starts the program and waits until its page has reported ready. */
export async function startApp(options: AppOptions = {}) {
  const app = await launch(options);
  await app.until('the page reports ready', () => app.guard()?.pid === app.pid && app.guard()?.readyAt);
  return app;
}

/** As `startApp`, without waiting for anything. */
export async function launch(options: AppOptions = {}) {
  const { home = newHome(), args = [], env = {}, newcomer, prefs, program = built } = options;
  const port = await freePort();
  const folder = join(home, program.data);
  if (!newcomer) welcome(folder, prefs);
  const process_ = spawn(process.execPath, [program.script, ...args], {
    stdio: ['ignore', 'pipe', 'pipe'],
    env: {
      ...process.env,
      XDG_CONFIG_HOME: home,
      TOVRIN_QA_PROFILE: 'test',
      TOVRIN_HEADLESS: '1',
      // A port that is never called: no test asks the real service, a provider of AIs, or Twitch.
      TOVRIN_QA_API_BASE: 'http://127.0.0.1:9',
      TOVRIN_QA_PROVIDERS: 'http://127.0.0.1:9',
      TOVRIN_QA_TWITCH_WS: 'ws://127.0.0.1:9',
      TOVRIN_QA_TWITCH_HELIX: 'http://127.0.0.1:9',
      TOVRIN_DEBUG_PORT: String(port),
      ...env,
    },
  });
  let output = '';
  for (const stream of [process_.stdout, process_.stderr]) stream.on('data', (part) => (output += part));
  const ended = once(process_, 'exit').then(([code]) => code as number | null);
  onTestFinished(() => clearAway(process_, ended));

  const read = (file: string) => (existsSync(join(folder, file)) ? readFileSync(join(folder, file), 'utf8') : '');
  let browser: Browser | undefined;

  async function until<T>(what: string, test: () => T | Promise<T>): Promise<NonNullable<T>> {
    const patience = Date.now() + 45_000;
    for (;;) {
      const found = await test();
      if (found) return found;
      if (Date.now() > patience) throw new Error(`Waited in vain until ${what}.\n${output}\n${read('startup.log')}`);
      await wait(50);
    }
  }

  /** The main window's page as it is now; ask again after a crash or a change of window. */
  async function page(mode: 'panel' | 'companion' | 'player'): Promise<Page> {
    await browser?.close();
    browser = await until('the browser answers', () =>
      // A page that closes meanwhile can leave a connection without an answer.
      chromium.connectOverCDP(`http://127.0.0.1:${port}`, { timeout: 10_000 }).catch(() => undefined),
    );
    const context = browser.contexts()[0];
    // Without a listener Playwright would answer the program's own questions, such as whether a window may close.
    context?.on('dialog', () => {});
    const found = await until(`the ${mode} is there`, () =>
      context?.pages().find((candidate) => new URL(candidate.url()).searchParams.get('mode') === mode),
    );
    // A user of the program earns something, and closes its sheet to go on.
    const done = found.locator(CELEBRATION);
    // By key, so that the pointer stays where it is. It may be about to leave by itself.
    const close = () => done.press('Enter', { timeout: 500 }).catch(() => undefined);
    await found.addLocatorHandler(done, close, { noWaitAfter: true });
    return found;
  }

  return {
    home,
    folder,
    pid: process_.pid as number,
    ended,
    output: () => output,
    read,
    log: () => read('startup.log'),
    /** How often a main page has reported ready. */
    timesReady: () => read('startup.log').split('page ready').length - 1,
    guard: () => JSON.parse(read('startup-guard.json') || 'null') as StartupGuardState | null,
    until,
    panel: () => page('panel'),
    companion: () => page('companion'),
    player: () => page('player'),
    kill: () => end(process_, 'SIGKILL', ended),
    /** The power goes: the browser ends with the program, and whatever it has not written by then is lost. */
    cutOff() {
      const browser = readlinkSync(join(folder, 'chromium', 'profile', 'SingletonLock'))
        .split('-')
        .at(-1);
      process.kill(Number(browser), 'SIGKILL');
      return end(process_, 'SIGKILL', ended);
    },
    quit: () => end(process_, 'SIGTERM', ended),
  };
}

/** The user of a new data folder has been welcomed, and not yet been led around. */
export function welcome(folder: string, prefs: AppOptions['prefs'] = {}): void {
  const settings = join(folder, 'tovrin-settings.json');
  if (existsSync(settings)) return;
  mkdirSync(folder, { recursive: true });
  writeFileSync(settings, JSON.stringify({ prefs: { ...DEFAULT_PREFS, onboarded: true, ...prefs } }));
}

/** A notice that comes by itself takes no key until it has been seen. A click of a test waits for that without this. */
export const seen = (page: Page, name: string) =>
  page.locator(`[aria-label="${name}"]:not([data-settles], [data-settles] *)`).waitFor({ state: 'attached' });

export const startFocus = (page: Page, minutes: number): Promise<TimerSnapshot> =>
  page.evaluate((length) => window.api.timer.startFocus(length), minutes);

export const timer = (page: Page): Promise<TimerSnapshot> => page.evaluate(() => window.api.timer.getState());

/** A program that is new leads its user around, and until then nothing else can be pressed. */
export const skipTour = (page: Page) => page.getByRole('button', { name: 'Skip' }).click();

/**
 * Nothing is celebrated from here on: that closes menus, and takes the keyboard from a test that types. All else shows as
 * ever.
 */
export async function keepCalm(page: Page): Promise<void> {
  await page.evaluate(() => {
    const { minimalistShow, setPreferences } = window.useTovrin?.getState() ?? {};
    const celebrated = ['growth', 'glories', 'sky'];
    const shown = Object.keys(minimalistShow ?? {}).map((item) => [item, !celebrated.includes(item)]);
    setPreferences?.({ minimalist: true, minimalistShow: Object.fromEntries(shown) });
  });
  const rising = page.locator(CELEBRATION);
  for (let quiet = 0; quiet < 10; quiet += 1) {
    if (await rising.count()) quiet = 0;
    await rising.press('Enter', { timeout: 100 }).catch(() => undefined);
  }
}

/** Signs in; the page has the account's documents then. */
export const signIn = (page: Page, { email, password }: Person) =>
  page.evaluate(
    async ([address, secret]) => {
      const { account } = await window.api.account.signIn(address, secret);
      await window.useTovrin?.getState().setAccount(account);
      return account;
    },
    [email, password] as const,
  );

export const signOut = (page: Page) =>
  page.evaluate(async () => {
    const account = await window.api.account.signOut();
    await window.useTovrin?.getState().setAccount(account);
    return account;
  });

/** Ends a program in order, if it can: only then is its browser gone too. */
export async function clearAway(program: ChildProcess, ended: Promise<number | null>): Promise<void> {
  await Promise.race([end(program, 'SIGTERM', ended), wait(5000)]);
  await end(program, 'SIGKILL', ended);
}

async function end(program: ChildProcess, signal: NodeJS.Signals, ended: Promise<number | null>) {
  if (program.exitCode === null && program.signalCode === null) program.kill(signal);
  return ended;
}

export function newHome(): string {
  const home = mkdtempSync(join(tmpdir(), 'tovrin-'));
  // The browser may still write while it ends; only this kind of removal then begins anew.
  onTestFinished(() => rm(home, { recursive: true, force: true, maxRetries: 5 }));
  return home;
}

/** Below those that the system gives to connections by itself: one of these could be taken until the port is opened. */
export async function freePort(): Promise<number> {
  const port = randomInt(20_000, 32_000);
  const server = createServer().listen(port, '127.0.0.1');
  const isFree = await once(server, 'listening').then(
    () => true,
    () => false,
  );
  if (!isFree) return freePort();
  server.close();
  await once(server, 'close');
  return port;
}
