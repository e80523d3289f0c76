/*
 * Checks how focus turns into progress: a finished one is credited while the page listens, and one
 * cut off by a kill is credited from its checkpoint at the next start. The page keeps the latest
 * update on its window, where the test can fetch it.
 */
import { existsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { ProgressionView } from '../../src/shared/progression/view';
import { startApp, startFocus } from '../support/app';

declare global {
  interface Window {
    grown?: ProgressionView;
  }
}

test('a finished focus lets the page see what has grown; what a killed one left is credited at the next start', async () => {
  const app = await startApp();
  const panel = await app.panel();
  await panel.evaluate(() => {
    window.api.progression.onUpdate((view) => {
      window.grown = view;
    });
  });
  const before = await panel.evaluate(() => window.api.progression.get());
  expect(before).toMatchObject({ daysTogether: 1, todaySessions: 0, energy: 100 });
  // 0.05 minutes are three seconds, the amount that the unsorted focus reaches below.
  await startFocus(panel, 0.05);
  const after = await app.until('the focus is credited', () => panel.evaluate(() => window.grown));
  expect(after).toMatchObject({ todaySessions: 1, sessionsCompleted: 1 });
  expect(after.overallLevel).toBeGreaterThan(before.overallLevel);
  const unsorted = () => panel.evaluate(async () => (await window.api.progression.get()).unsortedFocusSeconds);
  await app.until('the page has put it into the unsorted focus', async () => (await unsorted()) === 3);

  await app.kill();
  const checkpoint = join(app.folder, 'profiles', 'guest', 'focus-checkpoint.json');
  // The test writes the checkpoint itself: 600 seconds make the ten minutes in the log, and 603
  // with the three from before.
  writeFileSync(checkpoint, JSON.stringify({ elapsedSec: 600, at: Date.now() }));
  const again = await startApp({ home: app.home });
  expect(again.log()).toContain('recovered focus 10 min');
  // If the file stayed, a further start could credit the same minutes again.
  expect(existsSync(checkpoint)).toBe(false);
  expect(await (await again.panel()).evaluate(() => window.api.progression.get())).toMatchObject({
    todayFocusMinutes: 10,
    todaySessions: 2,
    unsortedFocusSeconds: 603,
  });
});
