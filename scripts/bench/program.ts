import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';
import { chromium, type Page } from 'playwright-core';
import type { SettingsTab } from '../../src/renderer/src/store/places';
import { addDays, today } from '../../src/shared/days';
import { ACHIEVEMENTS } from '../../src/shared/progression/achievements';
import { startBrowser } from '../../src/shell/chromium/browser';
import { freePort, welcome } from '../../test/support/app';
import { many } from './documents';

async function inNewFolder<T>(run: (folder: string) => Promise<T>): Promise<T> {
  const folder = mkdtempSync(join(tmpdir(), 'tovrin-bench-'));
  try {
    return await run(folder);
  } finally {
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Milliseconds until the browser that the program uses shows an empty page. */
export const emptyPage = (): Promise<number> =>
  inNewFolder(async (folder) => {
    const before = performance.now();
    const browser = await startBrowser({
      profile: join(folder, 'profile'),
      cache: join(folder, 'cache'),
      headless: true,
      debugPort: undefined,
      graphics: true,
      crashDumps: folder,
      switches: [],
      onGraphicsGone: () => {},
      onGone: () => {},
    });
    const { targetId } = await browser.send<{ targetId: string }>('Target.createTarget', { url: 'about:blank' });
    const page = await browser.attach(targetId);
    await page.send('Runtime.evaluate', {
      expression: 'new Promise((shown) => requestAnimationFrame(() => requestAnimationFrame(shown)))',
      awaitPromise: true,
    });
    const taken = performance.now() - before;
    await browser.close();
    return taken;
  });

async function withProgram<T>(
  run: (program: ChildProcess, ready: number) => Promise<T>,
  debugPort = '',
  service = 'http://127.0.0.1:9',
): Promise<T> {
  return inNewFolder(async (home) => {
    const data = join(home, 'Tovrin (qa)', 'bench');
    welcome(data);
    const before = Date.now();
    const env = { ...process.env, XDG_CONFIG_HOME: home, TOVRIN_QA_PROFILE: 'bench', TOVRIN_HEADLESS: '1' };
    const program = spawn(process.execPath, [join('out', 'core', 'chromium.js')], {
      stdio: 'ignore',
      env: { ...env, TOVRIN_QA_API_BASE: service, TOVRIN_DEBUG_PORT: debugPort },
    });
    const ended = once(program, 'exit');
    try {
      const guard = join(data, 'startup-guard.json');
      for (;;) {
        const { readyAt } = existsSync(guard) ? JSON.parse(readFileSync(guard, 'utf8') || '{}') : {};
        if (readyAt) return await run(program, readyAt - before);
        if (Date.now() > before + 30_000) throw new Error('The page did not get ready');
        await wait(10);
      }
    } finally {
      program.kill('SIGTERM');
      await ended;
    }
  });
}

/** Milliseconds from the launch until the panel reports ready. */
export const start = (): Promise<number> => withProgram(async (_, ready) => ready);

/** `player` is the page that plays soundscapes. */
export async function withPanel<T>(
  run: (panel: Page, player: Page, program: ChildProcess) => Promise<T>,
  service?: string,
): Promise<T> {
  // Its own: on one that is taken, somebody else's program would answer.
  const port = process.env.TOVRIN_DEBUG_PORT ?? String(await freePort());
  const drive = async (program: ChildProcess) => {
    const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
    const find = (mode: string) =>
      browser
        .contexts()
        .flatMap((context) => context.pages())
        .find((page) => page.url().includes(`mode=${mode}`));
    // The player opens once the panel is ready.
    for (let left = 100; left > 0 && !find('player'); left -= 1) await wait(50);
    const [panel, player] = [find('panel'), find('player')];
    if (!panel || !player) throw new Error('There is no panel, or no player');
    // Once the tour is over, badges and skies would be celebrated over what is measured.
    await panel.addInitScript(() =>
      addEventListener('DOMContentLoaded', () => Object.assign(window.api.celebrations, { attach() {} })),
    );
    try {
      return await run(panel, player, program);
    } finally {
      await browser.close();
    }
  };
  return withProgram(drive, port, service);
}

async function readFirstScripts(panel: Page): Promise<number> {
  const names = await panel.evaluate(() => {
    const shown = performance.getEntriesByName('first-frame')[0]?.startTime ?? Number.POSITIVE_INFINITY;
    return performance
      .getEntriesByType('resource')
      .filter((entry) => entry.name.endsWith('.js') && entry.startTime < shown)
      .map((entry) => entry.name);
  });
  const scripts = names.map((name) => join('out', 'pages', 'assets', basename(name))).filter(existsSync);
  if (scripts.length === 0) throw new Error('The panel loaded no script');
  return scripts.reduce((sum, script) => sum + gzipSync(readFileSync(script)).length, 0);
}

/** Compressed bytes of all scripts that the panel loads before it shows anything. */
export const firstScripts = (): Promise<number> => withPanel(readFirstScripts);

/** Milliseconds for which the page stands still when a list opens for the first time. */
const openList = (tab: SettingsTab, name: string, before?: string): Promise<number> =>
  withPanel(async (panel) => {
    await panel.evaluate((tab) => window.useTovrin?.getState().goToPage('settings', { tab }), tab);
    if (before) await panel.getByRole('tab', { name: before }).click();
    const button = panel.getByRole('button', { name: new RegExp(`^${name}`) });
    await button.waitFor();
    // The page has slid in, and rests.
    await wait(1000);
    return button.evaluate(async (button: HTMLElement) => {
      const began = performance.now();
      button.click();
      await new Promise((drawn) => queueMicrotask(() => queueMicrotask(() => drawn(null))));
      if (!document.querySelector<HTMLElement>('[role="listbox"]')?.offsetHeight) throw new Error('No list is open');
      return performance.now() - began;
    });
  });

export const openZones = (): Promise<number> => openList('general', 'Timezone');
export const openCountries = (): Promise<number> => openList('account', 'Country', 'Phone code');

/**
 * The page of so many recurring tasks, each with ten steps: the milliseconds until it shows them, and those of each frame
 * while it scrolls from end to end. Each is the best of a few, as nothing but the machine makes one better.
 */
export const recurringTasks = (count: number): Promise<{ opens: number; scrolls: number }> =>
  withPanel(async (panel) => {
    const templates = many(count, (n) => ({
      id: String(n),
      title: `Recurring task ${n}`,
      chunks: many(10, (at) => ({ title: `Step ${at}`, minutes: 5 })),
      recurrence: { type: 'daily' as const },
      lastSpawned: today(),
    }));
    await panel.evaluate(async (all) => {
      await window.api.templates.setAll(all);
      await window.api.prefs.set({ onboarded: true, tourSeen: true });
    }, templates);
    await panel.reload();
    await panel.getByRole('tab', { name: 'Today' }).click();
    // It is loaded once, while nobody waits.
    await panel.waitForLoadState('networkidle');
    const opens: number[] = [];
    const scrolls: number[] = [];
    for (let run = 0; run < 5; run++) {
      opens.push(await panel.evaluate(openTemplates));
      scrolls.push(await workOfFrame(panel, Number.POSITIVE_INFINITY));
      await panel.evaluate(() => document.querySelector<HTMLElement>('.back-chevron')?.click());
      await panel.locator('.page').waitFor({ state: 'detached' });
    }
    return { opens: Math.min(...opens), scrolls: Math.min(...scrolls) };
  });

/** Runs in the page. */
async function openTemplates(): Promise<number> {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const before = performance.now();
  document.querySelector<HTMLElement>('[aria-label="Recurring tasks"]')?.click();
  while (!document.querySelector('.page .task')) await frame();
  await frame();
  return performance.now() - before;
}

/** What a frame may take: more, and some are dropped. */
export const FRAME_MS = 1000 / 60;

/**
 * The milliseconds for which the page in front works on each frame while it scrolls down, from end to end or for so many
 * frames, beyond those of one with nothing on it. How many it drops would tell of all else that the machine has to do.
 */
export async function workOfFrame(panel: Page, most: number): Promise<number> {
  const session = await panel.context().newCDPSession(panel);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'ThreadTime')?.value ?? Number.NaN);
  };
  const perFrame = async (isEmpty: boolean) => {
    const before = await worked();
    const frames = await panel.evaluate(scrollThrough, [most, isEmpty] as const);
    return ((await worked()) - before) / frames;
  };
  // The page has slid in.
  await wait(500);
  const work = (await perFrame(false)) - (await perFrame(true));
  await session.detach();
  return work;
}

/** Runs in the page: scrolls it, or an empty one that lies over it and is as long; answers how many frames that took. */
async function scrollThrough([most, isEmpty]: readonly [number, boolean]): Promise<number> {
  const list = document.querySelector('.page-scroller') as HTMLElement;
  const end = Math.min(list.scrollHeight - list.clientHeight, 60 * most);
  const empty = document.createElement('div');
  Object.assign(empty.style, { position: 'fixed', inset: '0', zIndex: '9999', overflow: 'auto', background: 'white' });
  const long = empty.appendChild(document.createElement('div'));
  long.style.height = `${list.scrollHeight}px`;
  if (isEmpty) document.body.append(empty);
  let frames = 0;
  for (; 60 * frames < end; frames++) {
    (isEmpty ? empty : list).scrollTop = 60 * frames;
    await new Promise(requestAnimationFrame);
  }
  empty.remove();
  return frames;
}

/** By now nobody is near: the pet rests every other nine seconds. */
export const ALONE_MS = 32_000;
const REST_TURNS_MS = 18_000;

/** The share of one processor that all of the program's windows take, while nobody is near. */
export async function windowsShare(panel: Page): Promise<number> {
  const system = await panel.context().browser()?.newBrowserCDPSession();
  if (!system) throw new Error('Nobody knows what the windows take');
  const taken = async () => {
    const { processInfo } = await system.send('SystemInfo.getProcessInfo');
    return processInfo.reduce((sum, { cpuTime }) => sum + cpuTime, 0);
  };
  const before = await taken();
  await wait(REST_TURNS_MS);
  const share = ((await taken()) - before) / (REST_TURNS_MS / 1000);
  await system.detach();
  return share;
}

/**
 * The load of the windows while nobody is near: on the page that this opens, and then on the focus tab below it. The other way
 * round, the pet may bring out one of its things meanwhile, and what rests then moves for half a minute: below a page it does
 * not, nor for 40 seconds after.
 */
export async function atRestOver(panel: Page, open: () => Promise<unknown>): Promise<{ focus: number; page: number }> {
  await open();
  await panel.locator('html[data-alone]').waitFor({ timeout: 2 * ALONE_MS });
  const page = await windowsShare(panel);
  await panel.evaluate(() => document.querySelector<HTMLElement>('.back-chevron')?.click());
  await panel.locator('.back-chevron').waitFor({ state: 'detached' });
  await wait(1000);
  return { focus: await windowsShare(panel), page };
}

/** All but that of the founding testers. */
const EARNED = ACHIEVEMENTS.length - 1;

/** `page` is the hall with every badge earned. */
export const hallAtRest = (): ReturnType<typeof atRestOver> =>
  withPanel(async (panel) => {
    const days = many(200, (n) => addDays(today(), -n));
    await panel.evaluate(async (days) => {
      const grown = await window.api.progression.getRaw();
      const MUCH = 10_000_000;
      const day = { ...Object.values(grown.days)[0], focusSeconds: 7200, breakSeconds: 7200 };
      await window.api.progression.mergeRemote({
        ...grown,
        days: Object.fromEntries(days.map((date) => [date, day])) as typeof grown.days,
        finishedSkies: Object.fromEntries(days.map((date) => [date, true])),
        restDays: { '2020-01-01': true },
        ...{ totalFocusSeconds: MUCH, sessionsCompleted: MUCH, tasksCompleted: MUCH, waterCount: MUCH },
        ...{ activityMinutes: MUCH, socialMinutes: MUCH, sharedFocusSeconds: MUCH, groupRoomSeconds: MUCH },
        ...{ commitmentsKept: MUCH, cheersSent: MUCH, plannedGetaways: MUCH, leavesReturned: MUCH },
      });
      await window.api.prefs.set({ onboarded: true, tourSeen: true });
    }, days);
    await panel.reload();
    await panel.getByRole('tab', { name: 'Today' }).waitFor();
    return atRestOver(panel, async () => {
      await panel.evaluate(() => window.useTovrin?.getState().goToPage('hall'));
      await panel
        .locator('.badge-tile.is-earned')
        .nth(EARNED - 1)
        .waitFor();
    });
  });

/**
 * Milliseconds for which the page stands still when the calendar of time off shows its month, and its year, with a year of
 * days behind it and 100 recurring tasks. Each is the best of a few.
 */
export const calendar = (): Promise<{ month: number; year: number }> =>
  withPanel(async (panel) => {
    const past = many(365, (n) => ({
      date: addDays(today(), -n - 1),
      freeFocusSeconds: 600,
      tasks: many(8, (at) => ({ title: `Task ${at}`, done: true, minutes: 25, chunks: [] })),
    }));
    const templates = many(100, (n) => ({
      id: String(n),
      title: `Recurring task ${n}`,
      chunks: [],
      recurrence: { type: 'weekly' as const, weekdays: [n % 7] },
      lastSpawned: today(),
    }));
    await panel.evaluate(
      async ([past, templates]) => {
        await window.api.history.replaceAll(past);
        await window.api.templates.setAll(templates);
        await window.api.prefs.set({ onboarded: true, tourSeen: true });
      },
      [past, templates] as const,
    );
    await panel.reload();
    await panel.getByRole('tab', { name: 'Today' }).waitFor();
    await panel.evaluate(() => window.useTovrin?.getState().goToPage('timeoff', { tab: 'calendar' }));
    // The past has been read.
    await panel
      .getByRole('button', { name: /Free focus/ })
      .first()
      .waitFor();
    await wait(1000);
    const runs = { month: [] as number[], year: [] as number[] };
    for (let run = 0; run < 7; run++) {
      runs.month.push(await panel.evaluate(showDays, 'Month'));
      runs.year.push(await panel.evaluate(showDays, 'Year'));
    }
    return { month: Math.min(...runs.month), year: Math.min(...runs.year) };
  });

/** Runs in the page. */
async function showDays(view: string): Promise<number> {
  const press = (name: string) => {
    const tabs = [...document.querySelectorAll<HTMLElement>('.cal-head [role="tab"]')];
    tabs.find((tab) => tab.textContent === name)?.click();
  };
  press('Day');
  // Everything that follows from the days is worked out anew.
  window.useTovrin?.setState(({ tasks }) => ({ tasks: [...tasks] }));
  await new Promise((rested) => setTimeout(rested, 100));
  const before = performance.now();
  press(view);
  await new Promise((drawn) => queueMicrotask(() => queueMicrotask(() => drawn(null))));
  const shown = document.querySelectorAll<HTMLElement>('[data-day]');
  if (!shown[0]?.offsetHeight) throw new Error('No day is shown');
  return performance.now() - before;
}

/** The share of one processor that a process takes for so many seconds, and its memory in MB. */
export async function costOf({ pid }: ChildProcess, seconds: number): Promise<{ processor: number; memory: number }> {
  // Ticks of 10 ms, for the program itself and for the system on its behalf.
  const ticks = () => {
    const fields = readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ')[1]?.split(' ') ?? [];
    return Number(fields[11]) + Number(fields[12]);
  };
  const before = ticks();
  await wait(seconds * 1000);
  const processor = (ticks() - before) / (seconds * 100);
  const resident = /VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${pid}/status`, 'utf8'))?.[1];
  return { processor, memory: Number(resident) / 1024 };
}

/** The load of the core while nothing happens. */
export const atRest = (seconds: number) =>
  withProgram(async (program) => {
    await wait(5000);
    return costOf(program, seconds);
  });
