import { afterEach, expect, test, vi } from 'vitest';
import { connect, startService } from '../../../test/support/service';
import { fakeShell } from '../../../test/support/shell';
import { listeners } from '../../lib/listeners';
import type { Preferences } from '../../shared/settings';
import type { ChildEnd, ProcessEnd } from '../../shell/contract';
import { type Problem, pageProblem, problemOf } from '../problems';
import type { PreparedReport } from '../startup/hangWatch';
import { reportEndedProcesses } from './ended';
import { prepareHangReport } from './hangReport';
import { createCrashReporter } from './reporter';

afterEach(() => vi.useRealTimers());

async function start({ packaged = true, prefs = {} as Preferences, found = true } = {}) {
  const service = await startService();
  const { callService, apiBase } = connect(service);
  const { build } = fakeShell({ packaged, platform: 'darwin' });
  const settings = { getSettings: () => ({ prefs }) as never, isFound: () => found };
  const prepared: (PreparedReport | null)[] = [];
  return {
    report: createCrashReporter({ build, settings, callService }),
    prepared,
    prepareHangReport: () =>
      prepareHangReport({ build, settings, apiBase, hangWatch: { allowReport: (next) => prepared.push(next) } }),
    service,
    received: () => service.received('POST /api/crash-reports').map(({ body }) => body),
  };
}

const problem: Problem = { name: 'Error', message: 'no /home/ann/x', stack: null, isFatal: false, context: {} };

test('a report says what broke on what system, and nothing of whom', async () => {
  const { report, received } = await start();
  expect(await report({ ...problem, context: { step: 'config', email: 'ann@example.org' } })).toBe(true);
  expect(await report(pageProblem({ message: 7, stack: 'at /Users/ann/b.js' }))).toBe(true);
  expect(await report(problemOf('ann@example.org', true))).toBe(true);
  const system = { platform: 'desktop', app_version: '1.2.3', os: 'mac', os_version: '6.1' };
  expect(received()).toEqual([
    {
      ...system,
      name: 'Error',
      message: 'no /home/~/x',
      stack: null,
      is_fatal: false,
      context: { step: 'config' },
    },
    {
      ...system,
      name: null,
      message: null,
      stack: 'at /Users/~/b.js',
      is_fatal: true,
      context: { source: 'renderer' },
    },
    { ...system, name: 'NonError', message: '[email]', stack: null, is_fatal: true, context: null },
  ]);
});

test.each([
  ['while developing', { packaged: false }],
  ['when the user said no', { prefs: { crashReports: false } }],
  ['while nobody can read whether they did', { found: false }],
])('nothing is sent %s', async (_, options) => {
  const { report, received, prepareHangReport, prepared } = await start(options);
  expect(await report(problem)).toBe(false);
  prepareHangReport();
  expect(prepared).toEqual([null]);
  expect(received()).toEqual([]);
});

test('ten reports a minute are enough', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const { report, received } = await start();
  for (let sent = 0; sent < 10; sent += 1) expect(await report(problem)).toBe(true);
  vi.advanceTimersByTime(60_000);
  expect(await report(problem)).toBe(false);
  vi.advanceTimersByTime(1);
  expect(await report(problem)).toBe(true);
  expect(received()).toHaveLength(11);
});

test('the report of a hang is ready to be sent from another thread', async () => {
  const { prepareHangReport, prepared, received, service } = await start();
  prepareHangReport();
  const { address, ...request } = prepared[0] as PreparedReport;
  await fetch(address, { method: 'POST', ...request });
  expect(received()).toEqual([expect.objectContaining({ name: 'MainUnresponsive', is_fatal: true, context: {} })]);
  expect(service.received()[0]?.headers.get('x-tovrin-client')).toBe('tovrin-desktop/1.2.3');
});

test('pages and helpers that end out of order are reported', () => {
  const pages = listeners<[ProcessEnd]>();
  const children = listeners<[ChildEnd]>();
  const report = vi.fn(async (_problem: Problem) => true);
  reportEndedProcesses({ windows: { onPageGone: pages.add }, app: { onChildGone: children.add }, report });
  for (const reason of ['clean-exit', 'killed', 'oom']) pages.call({ reason, exitCode: 9 });
  children.call({ type: 'Utility', reason: 'normal', exitCode: 0 });
  children.call({ type: 'Utility', reason: 'crashed', exitCode: 5, serviceName: 'audio' });
  expect(report.mock.calls.map(([{ message, isFatal }]) => [message, isFatal])).toEqual([
    ['Renderer process gone: killed', false],
    ['Renderer process gone: oom', true],
    ['Utility process gone: crashed', false],
  ]);
  expect(report.mock.lastCall?.[0].context).toEqual({
    native: true,
    kind: 'child-process-gone',
    processType: 'Utility',
    reason: 'crashed',
    exitCode: 5,
    serviceName: 'audio',
    name: null,
  });
});
