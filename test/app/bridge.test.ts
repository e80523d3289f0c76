/*
 * Checks that a synchronous read gets what the write just before it sent, over fifty turns whose
 * text grows by a thousand characters each.
 */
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
});
