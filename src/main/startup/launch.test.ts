import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { temporaryFolder } from '../../../test/support/storage';
import { listeners } from '../../lib/listeners';
import type { ChildEnd, Shell } from '../../shell/contract';
import type { StartupGuardState } from './guard';
import { launch } from './launch';

interface Start {
  /** How the run before ended; left out, there was none. */
  before?: Partial<StartupGuardState>;
  args?: string[];
  alone?: boolean;
  packaged?: boolean;
}

/** One launch on a data folder of its own. */
async function start({ before, args = [], alone = true, packaged = true }: Start = {}) {
  const { dataFolder: applicationData, remove } = temporaryFolder();
  onTestFinished(remove);
  let dataFolder = join(applicationData, 'Tovrin');
  mkdirSync(join(dataFolder, 'GPUCache'), { recursive: true });
  if (before) writeFileSync(join(dataFolder, 'startup-guard.json'), JSON.stringify(before));
  const did: string[] = [];
  const quit = listeners();
  const childGone = listeners<[ChildEnd]>();
  const shutdown = listeners();
  const shell = {
    build: { packaged, version: '1.2.3', platform: 'linux', release: '6.1' },
    app: {
      args,
      applicationData,
      get dataFolder() {
        return dataFolder;
      },
      get cacheFolders() {
        return [dataFolder];
      },
      useDataFolder(path: string) {
        dataFolder = path;
      },
      lock: async () => alone,
      ready: async () => {},
      built: () => '/nowhere',
      disableGraphicsAcceleration: () => did.push('no graphics acceleration'),
      collectCrashDumps() {},
      quit: () => did.push('quit'),
      onQuit: quit.add,
      onChildGone: childGone.add,
    },
    power: { onShutdown: shutdown.add },
  } as unknown as Shell;
  const launched = await launch(shell);
  launched?.hangWatch.stop();
  return {
    launched,
    did,
    quit,
    childGone,
    shutdown,
    folder: dataFolder.slice(applicationData.length + 1),
    cacheStays: existsSync(join(dataFolder, 'GPUCache')),
    guard: () => JSON.parse(readFileSync(join(dataFolder, 'startup-guard.json'), 'utf8')),
    /** Without their times. */
    lines: () =>
      readFileSync(join(dataFolder, 'startup.log'), 'utf8')
        .split('\n')
        .map((line) =>
          line
            .replace(/^\S+ /, '')
            .replace(/ \+\d+ms/, '')
            .replace(/\d+ms/, '0ms'),
        )
        .filter(Boolean),
  };
}

const HEADER = '[info] --- launch v1.2.3 linux 6.1';
const LOCK = '[info] lock acquired in 0ms';
const unclean = { startedAt: 1, cleanExit: false };

test.each<Start & { when: string; safe?: boolean; gpuOff?: boolean; lines: string[] }>([
  { when: 'for the first time', lines: [HEADER, LOCK] },
  {
    when: 'after a run that never opened',
    before: unclean,
    safe: true,
    lines: [
      HEADER,
      LOCK,
      '[warn] the last run did not quit normally (page never opened, graphics crashes 0)',
      '[warn] safe start for this run: the last launch never opened',
      '[info] safe start: set aside GPUCache',
    ],
  },
  {
    when: 'after graphics crashes',
    before: { ...unclean, readyAt: 2, gpuDeaths: 3 },
    gpuOff: true,
    lines: [
      HEADER,
      LOCK,
      '[warn] the last run did not quit normally (page had opened, graphics crashes 3)',
      '[warn] graphics acceleration off for this run: the last run ended after graphics crashes',
    ],
  },
  {
    when: 'safely, as the user asked',
    before: { ...unclean, cleanExit: true },
    args: ['--tovrin-safe-start', '--tovrin-no-gpu'],
    safe: true,
    gpuOff: true,
    lines: [
      `${HEADER} safe-start`,
      LOCK,
      '[warn] graphics acceleration off for this run (start safely)',
      '[info] safe start: set aside GPUCache',
    ],
  },
  {
    when: 'safely, as the run before asked',
    before: { ...unclean, cleanExit: true, next: { safe: true, noGpu: false } },
    safe: true,
    lines: [
      HEADER,
      LOCK,
      '[warn] safe start for this run: the last one asked for it',
      '[info] safe start: set aside GPUCache',
    ],
  },
])('starts $when', async ({ lines, safe = false, gpuOff = false, ...how }) => {
  const run = await start(how);
  expect(run.lines()).toEqual(lines);
  expect(run.launched?.safe).toBe(safe);
  expect(run.cacheStays).toBe(!safe);
  expect(run.did).toEqual(gpuOff ? ['no graphics acceleration'] : []);
  expect(run.guard()).toMatchObject({ pid: process.pid, readyAt: null, cleanExit: false, safe, noGpu: gpuOff });
});

test('a second launch hands over, quits and leaves the record of the running one alone', async () => {
  const running = { ...unclean, pid: 4242 };
  const run = await start({ alone: false, before: running });
  expect(run.launched).toBeNull();
  expect(run.did).toEqual(['quit']);
  expect(run.guard()).toEqual(running);
  expect(run.lines()).toEqual([
    '[info] lock: another Tovrin holds it (answered in 0ms), this launch hands over to it and quits',
  ]);
});

test('counts graphics crashes, and notes a quit in order', async () => {
  const run = await start();
  run.childGone.call({ type: 'GPU', reason: 'clean-exit', exitCode: 0 });
  run.childGone.call({ type: 'Utility', reason: 'crashed', exitCode: 5 });
  run.childGone.call({ type: 'GPU', reason: 'crashed', exitCode: 5 });
  run.quit.call();
  expect(run.guard()).toMatchObject({ gpuDeaths: 1, cleanExit: true });
  expect(run.lines().slice(2)).toEqual(['[warn] graphics process gone: crashed exit=5 (1 this run)', '[info] quit']);
});

test('a run that ends with the system is no crash', async () => {
  const run = await start();
  run.shutdown.call();
  expect(run.guard()).toMatchObject({ cleanExit: true });
});

test('developing and testing have folders of their own', async () => {
  expect((await start()).folder).toBe('Tovrin');
  expect((await start({ packaged: false })).folder).toBe('Tovrin (dev)');
  vi.stubEnv('TOVRIN_QA_PROFILE', 'one');
  expect((await start({ packaged: false })).folder).toBe(join('Tovrin (qa)', 'one'));
  expect((await start()).folder).toBe('Tovrin');
});
