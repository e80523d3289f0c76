import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import type { UpdateStatus } from '../../bridge/updater';
import type { Sender, Updates } from '../../shell/contract';
import { createUpdater } from './updater';

beforeEach(() => stopTime());
const from = {} as Sender;
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

interface Start {
  mode?: string;
  supported?: boolean;
  appStore?: boolean;
}

/** The program in this mode, with a feed that a test fills: `feed.newest`, or a failure. */
function start({ mode, supported = true, appStore = false }: Start = {}) {
  const feed: { newest: string | null; failure: string | null; checks: number } = {
    newest: null,
    failure: null,
    checks: 0,
  };
  const did: unknown[] = [];
  let prefs: Record<string, unknown> = { theme: 'nord', autoUpdate: mode };
  let refuse: (reason: string) => void = () => {};
  let finish: (error?: Error) => void = () => {};
  const updates: Partial<Updates> = {
    async check() {
      feed.checks += 1;
      if (feed.failure !== null) throw new Error(feed.failure);
      return feed.newest === null ? null : { version: feed.newest };
    },
    download: (onProgress) =>
      new Promise((resolve, reject) => {
        for (const percent of [10.4, 10.2]) onProgress(percent);
        finish = (error) => (error ? reject(error) : resolve());
      }),
    setInstallOnQuit: (on) => void did.push(on ? 'installs at quit' : 'waits'),
    onLog: () => () => {},
  };
  const told: UpdateStatus[] = [];
  const { handlers, ...updater } = createUpdater({
    updates: supported ? (updates as Updates) : null,
    build: { appStore },
    settings: {
      getSettings: () => ({ prefs }) as never,
      saveSettings: (patch) => {
        prefs = patch.prefs ?? prefs;
      },
    },
    windows: { tellAll: (_event, ...[status]) => void told.push(status as never) },
    ending: {
      installUpdate(failed) {
        did.push('install');
        refuse = (reason) => failed(new Error(reason));
      },
    },
    logs: { to() {} },
  });
  updater.start();
  return {
    ...updater,
    feed,
    did,
    told,
    prefs: () => prefs,
    finish: async (error?: Error) => {
      finish(error);
      await pass(0);
    },
    check: () => handlers.check([], from) as Promise<void>,
    refuseInstall: (reason: string) => refuse(reason),
    setMode: (next: string) => handlers.setMode([next], from),
    install: () => handlers.install([], from),
    installOnQuit: () => handlers.installOnQuit([], from),
    status: () => handlers.getStatus([], from) as UpdateStatus,
  };
}

test('an update is found, downloaded and installed', async () => {
  const { feed, told, finish, install, did, status } = start();
  feed.newest = '1.10.0';
  await pass(7999);
  expect(feed.checks).toBe(0);
  install();
  await pass(1);
  await finish();
  expect(told.map(({ state, percent }) => `${state} ${percent}`)).toEqual([
    'checking undefined',
    'downloading 0',
    'downloading 10',
    'downloaded 100',
  ]);
  expect(status()).toMatchObject({
    supported: true,
    version: '1.10.0',
    lastResult: 'available',
    lastCheckedAt: Date.now(),
  });
  install();
  expect(did).toEqual(['installs at quit', 'install']);
});

test('what is downloaded stays so until there is something newer', async () => {
  const { feed, check, finish, status, setMode, told } = start();
  feed.newest = '1.10.0';
  await check();
  await finish();
  const states: unknown[] = [];
  for (const [newest, failure] of [
    ['1.10.0', null],
    ['1.9.0', null],
    [null, null],
    [null, 'no network'],
  ] as const) {
    Object.assign(feed, { newest, failure });
    await check();
    states.push([status().state, status().lastResult]);
  }
  expect(states).toEqual([
    ['downloaded', 'available'],
    ['downloaded', 'available'],
    ['downloaded', 'none'],
    ['downloaded', 'error'],
  ]);
  setMode('off');
  await pass(0);
  expect(new Set(told.slice(4).map(({ state }) => state))).toEqual(new Set(['downloaded']));

  setMode('notify');
  Object.assign(feed, { newest: '1.11.0', failure: null });
  await pass(0);
  await check();
  expect(status()).toMatchObject({ state: 'downloading', version: '1.11.0' });
  await finish(new Error('disk full'));
  expect(status()).toMatchObject({ state: 'error', error: 'disk full', version: '1.11.0', percent: 10 });
});

test('what cannot be installed says so, and is downloaded again', async () => {
  const { feed, check, finish, install, refuseInstall, status } = start();
  feed.newest = '1.10.0';
  await check();
  await finish();
  install();
  expect(status().state).toBe('downloaded');
  refuseInstall('read-only');
  expect(status()).toMatchObject({ state: 'error', error: 'read-only', lastResult: 'not-installed' });
  await pass(6 * 60 * 60_000);
  await finish();
  expect(status()).toMatchObject({ state: 'downloaded', error: undefined, lastResult: 'available' });
});

test('the mode decides about checks and about the next quit', async () => {
  const { feed, setMode, did, prefs, installOnQuit, status, check } = start({ mode: 'notify' });
  setMode('off');
  await pass(24 * 60 * 60_000);
  await check();
  expect([feed.checks, status().state]).toEqual([0, 'idle']);
  setMode('sometimes');
  expect(prefs()).toEqual({ theme: 'nord', autoUpdate: 'off' });
  setMode('notify');
  await pass(6 * 60 * 60_000);
  expect(feed.checks).toBe(2);
  installOnQuit();
  setMode('notify');
  expect(did).toEqual(['waits', 'waits', 'waits', 'installs at quit', 'installs at quit']);
});

test('a check answers when it has ended, and says why it failed', async () => {
  const { feed, check, status } = start();
  feed.failure = '';
  await Promise.all([check(), check()]);
  expect(feed.checks).toBe(1);
  expect(status()).toMatchObject({ state: 'error', error: 'Update check failed.', lastResult: 'error' });
  feed.failure = null;
  await check();
  expect(status()).toMatchObject({ state: 'none', error: undefined, lastResult: 'none' });
});

test.each([
  ['a build that cannot update itself', { supported: false }, 'none'],
  ['a build of the app store', { supported: false, appStore: true }, 'idle'],
])('%s says so', async (_, options, state) => {
  const { check, status } = start(options);
  await check();
  expect(status()).toMatchObject({ state, supported: false });
});
