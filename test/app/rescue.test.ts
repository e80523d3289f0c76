/*
 * Freezes a running program and launches it a second time with the same home. The second launch
 * finds no answer, ends the first and exits with 0, while a third process opens in safe mode. The
 * guard file links them: its `pid` tells when another process has taken over.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { launch, startApp } from '../support/app';

test('launched again while it hangs, the program is ended and opens safely', async () => {
  const app = await startApp();
  // It has run for a while.
  const guardFile = join(app.folder, 'startup-guard.json');
  const guard = JSON.parse(readFileSync(guardFile, 'utf8'));
  // Moves the recorded start back by 60,000 ms, one minute.
  writeFileSync(guardFile, JSON.stringify({ ...guard, startedAt: guard.startedAt - 60_000 }));
  // A stopped process still exists and holds what it held, but can answer nothing.
  process.kill(app.pid, 'SIGSTOP');

  const second = await launch({ home: app.home });
  expect(await second.ended).toBe(0);
  expect(app.log()).toMatch(/did not answer the lock for \d+ms; ended it \(1 of 1\) and starting again safely/);
  const { pid } = await app.until('another has started', () => {
    const now = app.guard();
    return now?.pid === app.pid ? null : now;
  });
  // Registered before the remaining checks, so the new process is ended even if one of them fails.
  onTestFinished(async () => {
    process.kill(pid as number, 'SIGTERM');
    await app.until('it has ended', () => app.guard()?.cleanExit);
  });
  await app.until('its page is ready', () => app.guard()?.readyAt);
  expect(await (await second.panel()).evaluate(() => window.startup.safe)).toBe(true);
  expect(app.log()).toMatch(/safe start: set aside Code Cache, GPUCache/);
});
