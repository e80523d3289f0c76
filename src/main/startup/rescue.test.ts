/*
 * Checks the decisions that lead to ending a stuck instance: whether its mark counts, whether a
 * late lock means a hang, and which processes are its own. These run on fixed data, with the time,
 * own process id and platform passed in, so the machine does not matter. The last test lists and
 * ends a real child process.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { expect, test } from 'vitest';
import { parseGuard } from './guard';
import { endProcess, listProcesses, parsePs, parseWindowsList } from './processes';
import { isHung, markOf, parseStuck, rescueTargets } from './rescue';

const NOW = 1_000_000;
/**
 * Goes through JSON because the guard is parsed from stored text; null stands for no guard.
 */
const guardOf = (fields: object | null) => fields && parseGuard(JSON.stringify(fields));

// A mark counts when its process id, rounded down, is the guard's and its silence did not begin
// too long before the start. A beginning 1,000 ms before is accepted, one of 15,001 ms is not:
// that mark belongs to an earlier run.
test.each<[string, object | null, object | string | null, boolean]>([
  ['of the running instance', { pid: 7, startedAt: 500_000 }, { pid: 7.9, since: 600_000 }, true],
  ['of a start that hung at once', { pid: 7, startedAt: 500_000 }, { pid: 7, since: 499_000 }, true],
  ['of an earlier run with the same process id', { pid: 7, startedAt: 500_000 }, { pid: 7, since: 484_999 }, false],
  ['of another process', { pid: 8, startedAt: 500_000 }, { pid: 7, since: 600_000 }, false],
  ['that nobody vouches for', null, { pid: 7, since: 600_000 }, false],
  ['without a time', { pid: 7, startedAt: 500_000 }, { pid: 7 }, false],
  ['that is damaged', { pid: 7, startedAt: 500_000 }, '{"pid":7,', false],
])('a mark %s', (_, guard, mark, counts) => {
  const stored = typeof mark === 'string' ? mark : JSON.stringify(mark);
  expect(markOf(guardOf(guard), parseStuck(stored)) !== null).toBe(counts);
});

// Both limits are inclusive: a wait of 12,000 ms and an age of 30,000 ms already count as hung. A
// short wait decides alone, even without a guard.
test.each([
  [2000, null, false],
  [13_000, { startedAt: NOW - 10_000 }, false],
  [13_000, { startedAt: NOW - 30_000 }, true],
  [13_000, {}, true],
  [12_000, null, true],
])('a lock answered after %i ms by %j', (lockWaitMs, guard, hung) => {
  expect(isHung(guardOf(guard), lockWaitMs, NOW)).toBe(hung);
});

const tovrin = '/opt/Tovrin App/tovrin';
/**
 * Only 4242, 13 and 1000 are main processes. 4243 has a `--type=`, the helper's path merely begins
 * like the executable, and 999 just names it as an argument. Id 0 is parsed but filtered out
 * later; the heading has no id and is dropped at once.
 */
const installed = parsePs(
  `
  4242 ${tovrin} --lang=nl
 4243 ${tovrin} --type=renderer --lang=nl
   12 ${tovrin}-helper
   13 ${tovrin}
 1000 ${tovrin} tovrin://g/ABCD
  999 /usr/bin/vi ${tovrin}
    0 ${tovrin}
PID COMMAND`,
  tovrin,
);
const script = '/home/ada/tovrin/out/core/chromium.js';
const developed = parsePs(`21 /usr/bin/node ${script}\n22 /usr/bin/node /srv/shop.js`, '/usr/bin/node');
const windowsList = parseWindowsList(
  '[{"ProcessId":5,"ExecutablePath":"C:\\\\Apps\\\\Tovrin.exe","CommandLine":"x"},{"ProcessId":6,"ExecutablePath":null}]',
);

// When a script is part of the command, a missing or foreign record yields nothing, since the same
// executable may run other programs.
test.each<[string, number | null, typeof installed, string[], number[]]>([
  ['the recorded process', 4242, installed, [tovrin], [4242]],
  ['all main processes, when the recorded one is not there', 4243, installed, [tovrin], [4242, 13]],
  ['a script of its own', 21, developed, ['/usr/bin/node', script], [21]],
  ['no other script of the same executable', 22, developed, ['/usr/bin/node', script], []],
  ['no script without a record', null, developed, ['/usr/bin/node', script], []],
])('ends %s', (_, recorded, processes, command, targets) => {
  expect(rescueTargets(recorded, processes, command, { own: 1000, windows: false })).toEqual(targets);
});

test('on Windows the case of a path does not matter, and a single process comes without a list', () => {
  const windows = { own: 1, windows: true };
  expect(rescueTargets(null, windowsList, ['c:\\apps\\tovrin.exe'], windows)).toEqual([5]);
  expect(parseWindowsList('{"ProcessId":5}')).toEqual([{ pid: 5, exe: '', cmd: '' }]);
});

test('a process that does not end when asked is forced to', async () => {
  const stubborn = spawn(process.execPath, [
    '-e',
    'process.on("SIGTERM", () => {}); console.log("up"); setInterval(() => {}, 1000)',
  ]);
  // The output comes after the handler is installed. Asking earlier could end the child at the
  // first signal, and forcing would go untested.
  await once(stubborn.stdout, 'data');
  const found = (await listProcesses(process.execPath)).find(({ pid }) => pid === stubborn.pid);
  expect(found).toMatchObject({ exe: process.execPath, cmd: expect.stringContaining('SIGTERM') });
  expect(await endProcess(stubborn.pid as number)).toBe(true);
  // Windows only forces.
  if (process.platform !== 'win32') expect(stubborn.signalCode).toBe('SIGKILL');
  // Signalling a process that is gone throws, and that counts as success.
  expect(await endProcess(stubborn.pid as number)).toBe(true);
});
