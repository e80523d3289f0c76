/*
 * Works the program from outside its window, through the tray and the system's questions, and
 * checks each result in the page's timer or in the way the process ends. The desk helper is opened
 * on the folder of the running app, so the app has to be started first. The second test keeps the
 * start time of the focus to prove that a refused quit leaves the same focus running.
 */
import { expect, test } from 'vitest';
import { startApp, startFocus, timer } from '../support/app';
import { openDesk } from '../support/desk';

test('the tray starts and stops a focus, and brings back the window that closing has hidden', async () => {
  const app = await startApp();
  const desk = openDesk(app.folder);
  const page = await app.panel();
  await desk.tray('Start focus');
  // The tray starts 25 minutes, or 1500 seconds, so 24:5 and one more digit matches the first ten
  // seconds of the count.
  await desk.until(({ tray }) => /^Tovrin: Focus 24:5\d$/.test(tray?.tooltip ?? ''));
  expect(await timer(page)).toMatchObject({ kind: 'focus', total: 1500, isRunning: true });

  await page.evaluate(() => window.api.window.close());
  // Closing only hides the window: the page lives on and can still be asked whether it is shown.
  await app.until('the window is hidden', async () => !(await page.evaluate(() => window.api.window.isShown())));
  await desk.clickTray();
  await app.until('the window is back', () => page.evaluate(() => window.api.window.isShown()));

  await desk.tray('Stop');
  expect(await timer(page)).toMatchObject({ kind: null });
});

test('quitting during a focus asks: the page, or the system where the page does not, and either answer counts', async () => {
  const app = await startApp();
  const desk = openDesk(app.folder);
  const page = await app.panel();
  const { startedAt } = await startFocus(page, 25);
  await desk.tray('Quit Tovrin');
  await page.getByRole('button', { name: 'Keep focusing' }).click();
  expect(await timer(page)).toMatchObject({ startedAt, isRunning: true });

  // That the page asks gets lost on its way.
  await page.evaluate(() => {
    const { send } = WebSocket.prototype;
    WebSocket.prototype.send = function (data) {
      // Drops only messages that contain 'quit:asking' and passes on all others, so the rest of
      // the page keeps working. Hearing nothing from the page, the program has to ask through the
      // system, where the next answer is given.
      if (!String(data).includes('quit:asking')) send.call(this, data);
    };
  });
  await desk.tray('Quit Tovrin');
  await desk.answer('Keep focusing');
  expect(await timer(page)).toMatchObject({ startedAt, isRunning: true });
  expect(app.read('quit.log')).toContain('intent=quit');

  await desk.tray('Quit Tovrin');
  await page.getByRole('button', { name: 'Quit anyway' }).click();
  // Resolves with the exit code once the process is gone; 0 and the clean mark in the guard show
  // an orderly end.
  expect(await app.ended).toBe(0);
  expect(app.guard()).toMatchObject({ cleanExit: true });
});
