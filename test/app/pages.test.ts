/*
 * Breaks the panel's page while the program runs on, and checks what survives. Two tests start a
 * focus, crash the page or lock it in a loop, wait for a second ready signal and compare
 * `startedAt`. The third tours the screens with weak references to their elements and asks for
 * garbage collection until no element is left.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { settleIn, visitAll } from '../../scripts/screens/tour';
import { launch, startApp, startFocus, timer } from '../support/app';
import { startService } from '../support/service';

/**
 * The evaluation cannot settle while the loop runs, so awaiting it would lock the test as well.
 * The catch takes the rejection that comes once the page is torn down.
 */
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
  // The first start counts as one, so two means that the page has loaded again. The panel is then
  // asked for anew, as the old handle belongs to the dead page.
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

test('nothing keeps a page that was closed', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const panel = await app.panel();
  // The map lives in the page and holds weak references, so it does not keep an element alive
  // itself.
  const opened = await panel.evaluateHandle(() => new Map<string, WeakRef<Element>>());
  await visitAll(panel, await settleIn(panel, service), (name) =>
    opened.evaluate((all, name) => {
      const page = [...document.querySelectorAll('[data-page]')].at(-1);
      if (page) all.set(name, new WeakRef(page));
    }, name),
  );
  const kept = () => opened.evaluate((all) => [...all].filter(([, page]) => page.deref()).map(([name]) => name));
  // Without this floor, a tour that recorded nothing would pass the check below at once.
  expect(await opened.evaluate((all) => all.size)).toBeGreaterThan(30);
  const collected = async () => {
    await panel.requestGC();
    return kept();
  };
  await expect.poll(collected, { interval: 500 }).toEqual([]);
});
