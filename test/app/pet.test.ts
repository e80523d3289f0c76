/*
 * Dresses and names a pet through the menus, then looks for the result in each place that shows
 * it. The tray and the icon file are checked in the running program, the stored state after a
 * restart with the same home, and the account through a second program with a home of its own.
 */
import { readdirSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { keepCalm, signIn, skipTour, startApp } from '../support/app';
import { openDesk } from '../support/desk';
import { startService } from '../support/service';

/**
 * While the page has no store yet, the three fields are undefined, which fails the comparison
 * instead of throwing.
 */
const shown = (page: Page) =>
  page.evaluate(() => {
    const { blobSkin, plusColor, petName } = window.useTovrin?.getState() ?? {};
    return { blobSkin, plusColor, petName };
  });

test('a pet that is dressed and named is so in the tray, as the icon, after a restart and at a second program', async () => {
  const service = await startService();
  const env = { TOVRIN_QA_API_BASE: service.address };
  const { ada } = service.people;
  const first = await startApp({ env });
  const desk = openDesk(first.folder);
  const page = await first.panel();
  await signIn(page, ada);
  await skipTour(page);
  await keepCalm(page);
  // The tray as it was before the change; its icon is compared with the later one to prove that it
  // was redrawn.
  const { tray } = await desk.view();
  const hasIcon = () => readdirSync(first.folder, { recursive: true }).some((file) => /pet-icon/.test(String(file)));
  expect(hasIcon()).toBe(false);

  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('menuitem', { name: 'Pet customization' }).click();
  await page.getByRole('tab', { name: 'Premium' }).click();
  await page.getByRole('radio', { name: 'Mint' }).click();
  await page.getByRole('button', { name: 'Edit name' }).click();
  await page.keyboard.type('Mochi');
  await page.getByRole('button', { name: 'Choose as pet' }).click();
  await desk.until((view) => view.tray?.tooltip.startsWith('Mochi') && view.tray.icon !== tray?.icon);
  await first.until('the icon is drawn', hasIcon);

  const dressed = { blobSkin: 'plus', plusColor: 'mint', petName: 'Mochi' };
  await first.quit();
  // The same home without signing in again: the look has to be there on the first read. The second
  // program below starts empty and gets it from the account, so that check is repeated until it
  // holds.
  const again = await startApp({ home: first.home, env });
  expect(await shown(await again.panel())).toEqual(dressed);
  const second = await startApp({ env });
  const other = await second.panel();
  await signIn(other, ada);
  await vi.waitFor(async () => expect(await shown(other)).toEqual(dressed));
});
