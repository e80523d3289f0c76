import { expect, test } from 'vitest';
import { startApp, startFocus, timer } from '../support/app';

test('a focus runs, pauses, goes on in the companion and back in the panel, and stops', async () => {
  const app = await startApp();
  const panel = await app.panel();

  expect(await startFocus(panel, 25)).toMatchObject({ kind: 'focus', total: 1500, isRunning: true });
  await app.until('the countdown runs', async () => (await timer(panel)).remaining < 1500);
  const paused = await panel.evaluate(() => window.api.timer.pause());
  expect(paused).toMatchObject({ kind: 'focus', isRunning: false });
  expect(await panel.evaluate(() => window.api.timer.resume())).toMatchObject({ isRunning: true });

  await panel.evaluate(() => window.api.window.setMode('companion')).catch(() => {});
  const companion = await app.companion();
  await app.until('the countdown goes on', async () => (await timer(companion)).remaining < paused.remaining);

  await companion.evaluate(() => window.api.window.setMode('panel')).catch(() => {});
  const again = await app.panel();
  const { startedAt } = await timer(again);
  expect(startedAt).toBe(paused.startedAt);
  expect(await again.evaluate(() => window.api.timer.cancel())).toEqual({
    kind: null,
    remaining: 0,
    total: 0,
    isRunning: false,
  });
});
