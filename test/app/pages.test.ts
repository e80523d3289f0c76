import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { launch, startApp, startFocus, timer } from '../support/app';

const hang = (page: Page) =>
  void page
    .evaluate(() => {
      for (;;);
    })
    .catch(() => {});

async function crash(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  void devtools.send('Page.crash').catch(() => {});
}

test('a page that crashes comes back by itself, and the focus runs on', async () => {
  const app = await startApp();
  const page = await app.panel();
  const { startedAt } = await startFocus(page, 25);
  await crash(page);
  await app.until('the page is back', () => app.timesReady() === 2);
  expect(await timer(await app.panel())).toMatchObject({ startedAt, isRunning: true });
});

test('a page that hangs comes back when the user opens the program again, and the focus runs on', async () => {
  const app = await startApp();
  const page = await app.panel();
  const { startedAt } = await startFocus(page, 25);
  hang(page);
  await app.until('the hang is noticed', () => app.log().includes('window not responding'));

  const second = await launch({ home: app.home });
  expect(await second.ended).toBe(0);
  expect(app.log()).toContain('this launch hands over to it and quits');
  await app.until('the page is back', () => app.timesReady() === 2);
  expect(await timer(await app.panel())).toMatchObject({ startedAt, isRunning: true });
});
