import { expect, test } from 'vitest';
import { startApp } from '../support/app';

test('a synchronous call sees what the page told before it', async () => {
  const app = await startApp();
  const page = await app.panel();
  const read = await page.evaluate(() =>
    Array.from({ length: 50 }, (_, turn) => {
      window.api.village.write('room', `seats ${turn} ${'.'.repeat(turn * 1000)}`);
      return window.api.village.read('room')?.split(' ')[1];
    }),
  );
  expect(read).toEqual(Array.from({ length: 50 }, (_, turn) => String(turn)));
  expect(await page.evaluate(() => [window.__tovrinQa, window.startup.safe])).toEqual([true, false]);
});

test('a packaged build knows no test profile, and starts safely where it is told to', async () => {
  const app = await startApp({ packaged: true, args: ['--tovrin-safe-start'] });
  const page = await app.panel();
  expect(await page.evaluate(() => [window.__tovrinQa, window.startup.safe])).toEqual([false, true]);
});
