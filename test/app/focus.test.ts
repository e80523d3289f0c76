/*
 * Lets real focus sessions run in the started program and follows their time through pauses,
 * changes of window and changes of account. A change of mode replaces the page, so the tests fetch
 * the new one and go on asking the same core through it. Two tests run in real time with short
 * waits; the last one makes the core's clock leap, since it needs ten minutes at a time.
 */
import { expect, test } from 'vitest';
import { signIn, signOut, startApp, startFocus, timer } from '../support/app';
import { startService } from '../support/service';

test('a focus runs, pauses, goes on in the companion and back in the panel, and stops', async () => {
  const app = await startApp();
  const panel = await app.panel();

  expect(await startFocus(panel, 25)).toMatchObject({ kind: 'focus', total: 1500, isRunning: true });
  // 25 minutes are 1500 seconds; anything below shows that time has run before the pause.
  await app.until('the countdown runs', async () => (await timer(panel)).remaining < 1500);
  const paused = await panel.evaluate(() => window.api.timer.pause());
  expect(paused).toMatchObject({ kind: 'focus', isRunning: false });
  expect(await panel.evaluate(() => window.api.timer.resume())).toMatchObject({ isRunning: true });

  await panel.evaluate(() => window.api.window.setMode('companion')).catch(() => {});
  const companion = await app.companion();
  // Falling below the value at the pause shows that the companion carries the same countdown on
  // and did not begin a new one.
  await app.until('the countdown goes on', async () => (await timer(companion)).remaining < paused.remaining);

  await companion.evaluate(() => window.api.window.setMode('panel')).catch(() => {});
  const again = await app.panel();
  const { startedAt } = await timer(again);
  // Neither the pause nor the two changes of window may give the session a new beginning.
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
  // The list was saved past the page's store, so the page has to load again to know the active
  // task before the focus begins.
  await panel.reload();
  await app.until('the page has the list', () => app.timesReady() === 2);
  // A sixtieth of a minute is one second, so the focus ends about when the panel goes and the
  // companion comes.
  await startFocus(panel, 1 / 60);
  await panel.evaluate(() => window.api.window.setMode('companion')).catch(() => {});

  const companion = await app.companion();
  const list = () => companion.evaluate(() => window.api.tasks.load());
  await app.until('the task is done', async () => (await list()).tasks[0]?.done);
  // The one second is counted on the task itself, which is why the unsorted focus below stays at
  // zero.
  expect(await list()).toMatchObject({ tasks: [{ manualSeconds: 1, focusedSeconds: 1 }], activeId: null });
  expect(await companion.evaluate(() => window.api.progression.get())).toMatchObject({
    todaySessions: 1,
    todayCompletions: 1,
    unsortedFocusSeconds: 0,
  });
});

/** The core's clock leaps ahead by ten minutes with each signal. */
const LEAPS = `
  const now = performance.now.bind(performance);
  let ahead = 0;
  performance.now = () => now() + ahead;
  process.on('SIGUSR2', () => { ahead += 600_000; });
`;

test('a focus that outlasts its user gives each minute to whoever sat it', async () => {
  const service = await startService();
  const { ada, fay } = service.people;
  // The script is loaded ahead of the program's own code and replaces performance.now there. It is
  // encoded because NODE_OPTIONS is split at spaces.
  const NODE_OPTIONS = `--import=data:text/javascript,${encodeURIComponent(LEAPS)}`;
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address, NODE_OPTIONS } });
  const page = await app.panel();
  const tenMinutes = async () => {
    const shown = () => page.evaluate(() => window.useTovrin?.getState().timer?.remaining ?? 0);
    const before = await shown();
    // Without the handler from the script this signal would end the process.
    process.kill(app.pid, 'SIGUSR2');
    // From 3600 seconds the page has to come down to 3000 or less before the next step, or the
    // leap might be counted for the next user.
    await app.until('the page shows it', async () => (await shown()) <= before - 600);
  };
  const minutes = () =>
    page.evaluate(async () => {
      const { todayFocusMinutes, unsortedFocusSeconds } = await window.api.progression.get();
      // Rounded down to minutes, so the few real seconds that the test takes do not show.
      return [todayFocusMinutes, Math.floor(unsortedFocusSeconds / 60)];
    });

  await signIn(page, ada);
  await startFocus(page, 60);
  await tenMinutes();
  await signOut(page);
  await tenMinutes();
  expect(await minutes()).toEqual([0, 0]);
  // The first sign-in takes over what the guest has, and that was ten minutes.
  await signIn(page, fay);
  await tenMinutes();
  await page.evaluate(() => window.useTovrin?.getState().stopFocusSplit());
  // Of the thirty minutes Fay has twenty: ten that the guest sat and ten of her own. The guest is
  // left with none, and Ada later finds the ten from before she signed out.
  expect(await minutes()).toEqual([20, 20]);
  await signOut(page);
  expect(await minutes()).toEqual([0, 0]);
  await signIn(page, ada);
  expect(await minutes()).toEqual([10, 10]);
});
