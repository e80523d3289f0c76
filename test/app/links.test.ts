/*
 * Brings links to the program by a first launch, by a second one and from the system, and checks
 * that the page follows them. The first test uses invite codes, the second the address of the
 * devices settings, with the window open, hidden or in its companion form.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { launch, startApp } from '../support/app';
import { openDesk } from '../support/desk';

test('a link reaches the page: from a second launch, and from the system', async () => {
  const app = await startApp();
  const page = await app.panel();
  // The page listens before anything can arrive.
  await page.evaluate(() => {
    const arrived = new Promise((resolve) => window.api.deepLink.onArrived(({ code }) => resolve(code)));
    // The promise is parked on the window, because returning it would make this call wait for a
    // link that has not been sent.
    Object.assign(window, { arrived });
  });
  const second = await launch({ home: app.home, args: ['tovrin://g/ab12cd'] });
  // The code was sent in small letters and arrives in capitals.
  expect(await page.evaluate(() => (window as { arrived?: Promise<string> }).arrived)).toBe('AB12CD');
  expect(await second.ended).toBe(0);
  await app.until('the window is brought forward', () =>
    app.log().includes('second launch: brought the window forward'),
  );

  await page.getByText('AB12CD').waitFor();

  await page.keyboard.press('Escape');
  await page.evaluate(() => window.api.window.close());
  // The window has to be hidden first, or the last check would hold without the link having done
  // anything.
  await app.until('the panel is hidden', () => page.evaluate(async () => !(await window.api.window.isShown())));
  await openDesk(app.folder).openLink('tovrin://g/EF34');
  await page.getByText('EF34').waitFor();
  expect(await page.evaluate(() => window.api.window.isShown())).toBe(true);
});

test('the link to the devices opens them: from the launch, twice in a row, and from the companion', async () => {
  const link = 'tovrin://settings/devices';
  const app = await startApp({ args: [link] });
  const desk = openDesk(app.folder);
  const tab = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name });
  const devices = (page: Page) => tab(page, 'Devices').and(page.locator('[aria-current="page"]')).waitFor();
  const panel = await app.panel();
  await devices(panel);
  // Leaving for another section gives the same link something to do the second time.
  await tab(panel, 'General').click();
  await desk.openLink(link);
  await devices(panel);

  await panel.evaluate(() => window.api.window.setMode('companion')).catch(() => {});
  await app.companion();
  await desk.openLink(link);
  await devices(await app.panel());
});
