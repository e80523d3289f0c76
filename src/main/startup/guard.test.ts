import { expect, test } from 'vitest';
import { createStartupGuard, parseGuard, type StartupGuardState } from './guard';

const NOW = 5_000_000;
const MINUTE = 60_000;

/** The record of a run that opened and then ended without a word. */
const crashed: StartupGuardState = {
  v: 1,
  startedAt: 1_000,
  readyAt: 2_000,
  cleanExit: false,
  gpuDeaths: 0,
  noGpu: false,
  safe: false,
  relaunchedAt: null,
  pid: 7,
};

function guardAfter(before: Partial<StartupGuardState> | string | null, now = () => NOW) {
  let file = typeof before === 'string' ? before : before && JSON.stringify({ ...crashed, ...before });
  const guard = createStartupGuard({
    read: () => file,
    write: (text) => {
      file = text;
    },
    now,
  });
  return { guard, stored: () => JSON.parse(file ?? 'null') as StartupGuardState };
}

const plain = { noGpu: false, safe: false, pid: 42 };

test.each([
  ['the first run', null, {}],
  ['a damaged file', '{"cleanExit":fal', {}],
  ['a file that says nothing', '{}', {}],
  ['a clean exit that never opened', { cleanExit: true, readyAt: null, gpuDeaths: 3 }, {}],
  ['a crash after opening', {}, {}],
  ['a run that never opened', { readyAt: null }, { safe: true, autoSafe: true }],
  ['a safe start that never opened', { readyAt: null, safe: true }, {}],
  ['a record without a start', { readyAt: null, startedAt: 0 }, {}],
  ['graphics crashes', { gpuDeaths: 1 }, { gpuOff: true, autoGpuOff: true }],
  ['graphics crashes with acceleration off', { gpuDeaths: 1, noGpu: true }, {}],
  ['a run that left a remedy', { cleanExit: true, next: { safe: true, noGpu: true } }, { safe: true, gpuOff: true }],
])('after %s', (_, before, decided) => {
  const usual = { gpuOff: false, autoGpuOff: false, safe: false, autoSafe: false };
  expect(guardAfter(before).guard.begin(plain)).toMatchObject({ ...usual, ...decided });
});

test('the record of a run follows it to its end', () => {
  const { guard, stored } = guardAfter({ relaunchedAt: 99 });
  expect(stored().pid).toBe(7);
  const { prev, ...decided } = guard.begin({ noGpu: true, safe: true, pid: 42 });
  expect(prev?.pid).toBe(7);
  expect(decided).toEqual({ gpuOff: true, autoGpuOff: false, safe: true, autoSafe: false });
  const begun = { ...crashed, startedAt: NOW, readyAt: null, noGpu: true, safe: true, relaunchedAt: 99, pid: 42 };
  expect(stored()).toEqual(begun);

  guard.noteGpuDeath();
  guard.noteReady();
  guard.noteCleanExit();
  expect(stored()).toEqual({ ...begun, gpuDeaths: 1, readyAt: NOW, cleanExit: true });
  expect(guard.state()).toEqual(stored());
});

test('only the first readiness counts, and an unwritable file stops nothing', () => {
  let now = 10;
  const guard = createStartupGuard({
    read: () => {
      throw new Error('no disk');
    },
    write: () => {
      throw new Error('no disk');
    },
    now: () => now,
  });
  expect(guard.begin(plain).prev).toBeNull();
  guard.noteReady();
  now = 20;
  guard.noteReady();
  expect(guard.state().readyAt).toBe(10);
});

test('a relaunch rules out the next one for ten minutes, across runs', () => {
  const first = guardAfter(null);
  first.guard.begin(plain);
  expect(first.guard.mayRelaunch()).toBe(true);
  first.guard.markRelaunch();
  expect(first.guard.mayRelaunch()).toBe(false);
  expect(first.stored()).toMatchObject({ cleanExit: true, relaunchedAt: NOW });

  for (const [minutes, allowed] of [
    [5, false],
    [10, true],
    [-60, true],
  ] as const) {
    const { guard } = guardAfter(first.stored(), () => NOW + minutes * MINUTE);
    guard.begin(plain);
    expect(guard.mayRelaunch()).toBe(allowed);
  }
});

test('a stored record is cleaned', () => {
  const odd = { startedAt: 'x', readyAt: '5', gpuDeaths: 2.7, noGpu: 1, safe: 'true', relaunchedAt: {}, pid: 0.5 };
  expect(parseGuard(JSON.stringify(odd))).toEqual({
    ...crashed,
    startedAt: 0,
    readyAt: null,
    cleanExit: true,
    gpuDeaths: 2,
    pid: null,
  });
  expect(parseGuard('{"next":{"safe":1,"noGpu":true}}')?.next).toEqual({ safe: false, noGpu: true });
  expect(parseGuard('{"gpuDeaths":-3,"pid":12.9}')).toMatchObject({ gpuDeaths: 0, pid: 12 });
  for (const text of [null, '', '[]', '7', 'null']) expect(parseGuard(text)).toBeNull();
});
