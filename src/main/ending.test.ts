import { expect, test } from 'vitest';
import { createEnding } from './ending';
import { NO_GPU, SAFE_START } from './startup/flags';

function ending(gpuDeaths: number, earlierGpuDeaths: number) {
  const did: unknown[] = [];
  const made = createEnding({
    app: {
      args: ['--lang=nl', 'tovrin://g/ABCD'],
      relaunch: (args) => did.push(['relaunch', ...args]),
      exit: (code) => did.push(['exit', code]),
      onBeforeQuit: () => () => {},
    },
    guard: { markRelaunch: () => did.push('marked'), gpuDeaths: () => gpuDeaths },
    log: { note: (_level, message) => did.push(message) },
    earlierGpuDeaths,
  });
  return { made, did };
}

test.each([
  { now: 0, before: 0, flags: [SAFE_START], reason: 'start safely' },
  { now: 1, before: 0, flags: [SAFE_START, NO_GPU], reason: 'start safely, graphics acceleration off' },
  { now: 0, before: 2, flags: [SAFE_START, NO_GPU], reason: 'start safely, graphics acceleration off' },
])('a safe start after $now and $before graphics crashes: $flags', ({ now, before, flags, reason }) => {
  const { made, did } = ending(now, before);
  made.startSafely();
  expect(did).toEqual([`restarting Tovrin (${reason})`, 'marked', ['relaunch', '--lang=nl', ...flags], ['exit', 0]]);
  expect(made.quitting).toBe(true);
});
