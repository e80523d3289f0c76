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

test('a focus finishes its task, also when its end falls into a change of windows', async () => {
  const app = await startApp();
  const panel = await app.panel();
  await panel.evaluate(async () => {
    const essay = { id: 'essay', title: 'Essay', done: false, createdAt: '', chunks: [], minutes: 25 };
    const list = await window.api.tasks.load();
    window.api.tasks.save(JSON.stringify({ ...list, tasks: [essay], activeId: 'essay' }));
  });
  await panel.reload();
  await app.until('the page has the list', () => app.timesReady() === 2);
  await startFocus(panel, 1 / 60);
  await panel.evaluate(() => window.api.window.setMode('companion')).catch(() => {});

  const companion = await app.companion();
  const list = () => companion.evaluate(() => window.api.tasks.load());
  await app.until('the task is done', async () => (await list()).tasks[0]?.done);
  expect(await list()).toMatchObject({ tasks: [{ manualSeconds: 1, focusedSeconds: 1 }], activeId: null });
  expect(await companion.evaluate(() => window.api.progression.get())).toMatchObject({
    todaySessions: 1,
    todayCompletions: 1,
    unsortedFocusSeconds: 0,
  });
});
