import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, readFileSync, readlinkSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import type { ProcessEnd } from '../contract';
import { type BrowserSession, talk } from './pipe';

export interface BrowserOptions {
  /** Folder of the browser's profile, used by nobody else. */
  profile: string;
  /** Without a folder for them, it keeps its larger caches in one that programs with equal profiles share. */
  cache: string;
  headless: boolean;
  /** Opens remote debugging on the loopback address; 0 lets the browser choose the port. */
  debugPort: string | undefined;
  graphics: boolean;
  /** Folder for the dumps of processes that crash. Nothing is ever sent. */
  crashDumps: string;
  /** The address of the window that it opens with; left out, it opens with none. */
  first?: string;
  /** Switches beyond those that every start needs. */
  switches: string[];
  onGraphicsGone(end: ProcessEnd): void;
  /** The browser ended by itself. */
  onGone(message: string): void;
}

export interface Browser extends BrowserSession {
  /** Lets it write its page storage, and waits until it has ended. */
  close(): Promise<void>;
}

/** The screen on which a browser without a display draws. */
export const HEADLESS_SCREEN = { x: 0, y: 0, width: 1600, height: 1000 };

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'microsoft-edge'];

/** Starts Chromium. It ends when its pipe closes, so it never outlives this process. */
export async function startBrowser(options: BrowserOptions): Promise<Browser> {
  await freeProfile(options.profile);
  mkdirSync(options.profile, { recursive: true, mode: 0o700 });
  const child = await spawnBrowser(options);
  let closing = false;
  let lastWords = '';
  child.stderr?.on('data', (part: Buffer) => {
    lastWords = (lastWords + part).slice(-2000);
    const end = /GPU process exited unexpectedly: exit_code=(-?\d+)/.exec(String(part));
    if (end) options.onGraphicsGone({ reason: 'crashed', exitCode: Number(end[1]) });
  });
  const ended = once(child, 'exit');
  child.once('exit', (code, signal) => {
    if (!closing) options.onGone(`Chromium ended (${signal ?? code}).\n${lastWords.trim()}`);
  });
  const input = child.stdio[3] as Writable;
  // This process may linger after its end, and with it the pipe.
  process.once('exit', () => input.destroy());
  const session = talk(input, child.stdio[4] as Readable);
  return {
    ...session,
    async close() {
      closing = true;
      session.tell('Browser.close');
      await Promise.race([ended, wait(3000)]);
    },
  };
}

/** The language of the system, as the program and its pages find it. Of all that know it this is there soonest. */
export const systemLocale = (): string => new Intl.PluralRules().resolvedOptions().locale;

function switches({ profile, cache, headless, debugPort, graphics, first }: BrowserOptions): string[] {
  return [
    '--remote-debugging-pipe',
    `--user-data-dir=${profile}`,
    `--disk-cache-dir=${cache}`,
    // Without a window the browser would end, or open one of its own.
    first ? `--app=${first}` : '--no-startup-window',
    '--keep-alive-for-test',
    '--no-first-run',
    '--no-default-browser-check',
    // Hides the bar that warns of unusual switches.
    '--test-type',
    // The pages are the program's own: no accounts, updates or reports of the browser.
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    '--password-store=basic',
    // Timers keep their rate in hidden windows, and sound needs no click.
    '--disable-background-timer-throttling',
    '--disable-renderer-backgrounding',
    '--disable-backgrounding-occluded-windows',
    '--autoplay-policy=no-user-gesture-required',
    '--disable-pinch',
    // Without a screen it would speak English, whatever the system does.
    `--accept-lang=${systemLocale()}`,
    ...(headless
      ? ['--headless', `--screen-info={${HEADLESS_SCREEN.width}x${HEADLESS_SCREEN.height}}`]
      : ['--ozone-platform=x11']),
    ...(debugPort ? [`--remote-debugging-port=${debugPort}`] : []),
    ...(graphics ? [] : ['--disable-gpu']),
    ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
  ];
}

async function spawnBrowser(options: BrowserOptions): Promise<ChildProcess> {
  const names = process.env.TOVRIN_CHROMIUM ? [process.env.TOVRIN_CHROMIUM] : NAMES;
  for (const name of names) {
    const child = spawn(name, [...switches(options), ...options.switches], {
      // In a process group of its own: Ctrl+C in a terminal would end it before the pages have saved.
      detached: true,
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      env: { ...process.env, BREAKPAD_DUMP_LOCATION: options.crashDumps },
    });
    try {
      await once(child, 'spawn');
      return child;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
    }
  }
  throw new Error(`No Chromium found (${names.join(', ')}). Install it, or name it in TOVRIN_CHROMIUM.`);
}

/**
 * The profile belongs to the holder of the instance lock, so a lock left on it is old. A browser of the run before may
 * still be ending; one that does not end is stopped.
 */
async function freeProfile(profile: string): Promise<void> {
  for (const patience = Date.now() + 5000; ; await wait(20)) {
    const pid = holder(profile);
    if (!pid) break;
    if (Date.now() < patience) continue;
    process.kill(pid, 'SIGKILL');
    break;
  }
  for (const name of ['SingletonLock', 'SingletonSocket', 'SingletonCookie']) {
    rmSync(join(profile, name), { force: true });
  }
}

/** The running browser of this profile; the lock alone may name a process of another computer, or a later one. */
function holder(profile: string): number | undefined {
  try {
    const pid = Number(/-(\d+)$/.exec(readlinkSync(join(profile, 'SingletonLock')))?.[1]);
    return readFileSync(`/proc/${pid}/cmdline`, 'utf8').includes(`--user-data-dir=${profile}\0`) ? pid : undefined;
  } catch {
    return undefined;
  }
}
