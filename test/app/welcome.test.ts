/*
 * Plays the welcome of a new user through the visible page, then checks the store behind it. The
 * first test carries one home through three starts: killed midway, finished, and opened once more
 * without `newcomer`. The second has an existing user sign in during the welcome in an app that is
 * given no home of the old one, so pet and task can reach it only through the service.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { signIn, startApp } from '../support/app';
import { startService } from '../support/service';

/**
 * `read` travels to the page as its source text, so it may use its argument and the page's
 * globals, but no variable of this file.
 */
const state = <T>(page: Page, read: (state: ReturnType<NonNullable<typeof window.useTovrin>['getState']>) => T) =>
  page.evaluate(`(${read})(window.useTovrin.getState())`) as Promise<T>;

const nameField = (page: Page) => page.getByRole('textbox', { name: 'What do you want to call me?' });

test('a welcome that is cut off begins anew, and one that ends never comes again', async () => {
  const first = await startApp({ newcomer: true });
  const page = await first.panel();
  await nameField(page).fill('Miso');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'How do you want me to look?' }).waitFor();
  // Killed rather than quit, so the welcome gets no orderly end.
  await first.kill();

  const second = await startApp({ home: first.home, newcomer: true });
  const again = await second.panel();
  // Set before the reload, so that the page already starts with reduced motion.
  await again.emulateMedia({ reducedMotion: 'reduce' });
  await again.reload();
  await nameField(again).fill('Miso');
  for (let step = 0; step < 6; step++) await again.getByRole('button', { name: 'Continue' }).click();
  await again.keyboard.type('Outline the essay');
  await again.keyboard.press('Enter');
  await again.getByRole('tab', { name: 'Today' }).waitFor();
  expect(await state(again, ({ tasks }) => tasks.map(({ title }) => title))).toEqual(['Outline the essay']);
  await second.quit();

  const third = await startApp({ home: first.home });
  expect(await state(await third.panel(), ({ onboarded, petName }) => [onboarded, petName])).toEqual([true, 'Miso']);
});

test('who signs in on the way and knows the program finds their own pet and tasks', async () => {
  const service = await startService();
  const env = { TOVRIN_QA_API_BASE: service.address };
  const { ada } = service.people;
  const old = await startApp({ env });
  const before = await old.panel();
  await signIn(before, ada);
  await before.evaluate(() => {
    const { setPetName, addTask } = window.useTovrin?.getState() ?? {};
    setPetName?.('Mochi');
    addTask?.('Essay');
  });
  // The name and task have to be at the service before this app ends, since the next one fetches
  // them from there.
  await before.evaluate(() => window.useTovrin?.getState().syncNow(true));
  await old.quit();

  const app = await startApp({ env, newcomer: true });
  const page = await app.panel();
  // This name must lose: the store is expected to hold 'Mochi' from the account at the end.
  await nameField(page).fill('Somebody else');
  await page.getByRole('button', { name: 'Already have an account?' }).click();
  await page.getByRole('textbox', { name: 'Email' }).and(page.locator(':focus')).waitFor();
  await page.getByRole('tab', { name: 'Password' }).click();
  await page.getByRole('textbox', { name: 'Email' }).fill(ada.email);
  await page.getByRole('textbox', { name: 'Password' }).fill(ada.password);
  await page.keyboard.press('Enter');
  await page.getByRole('tab', { name: 'Today' }).waitFor();
  // Polled, because the Today tab can be there before the synced data is.
  await expect
    .poll(() => state(page, ({ petName, tasks }) => [petName, ...tasks.map(({ title }) => title)]))
    .toEqual(['Mochi', 'Essay']);
});
