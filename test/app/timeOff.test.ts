import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { signIn, startApp } from '../support/app';
import { startService } from '../support/service';

const openTimeOff = async (page: Page, tab: 'regular' | 'irregular') => {
  await page.evaluate((tab) => {
    const { setPreferences, goToPage } = window.useTovrin?.getState() ?? {};
    // A badge that is earned meanwhile would be celebrated over the page.
    setPreferences?.({ tourSeen: true, timeOffTourSeen: true, minimalist: true });
    goToPage?.('timeoff', { tab });
  }, tab);
  // The state changes before the page is drawn, so this waits for the panel of the chosen tab
  // before any click.
  await page.getByRole('tabpanel', { name: tab === 'regular' ? 'Regular' : 'Irregular', exact: true }).waitFor();
};
/**
 * A leave without a last day has null in to, so 'At the lake' with only its first day chosen
 * becomes ['At the lake', true].
 */
const leaves = (page: Page) =>
  page.evaluate(() => window.useTovrin?.getState().timeOff?.leaves.map(({ note, to }) => [note, to === null]));

test('days off and leaves are kept through a restart, and on a second device', async () => {
  const service = await startService();
  const env = { TOVRIN_QA_API_BASE: service.address };
  const [desk, laptop] = await Promise.all([startApp({ env }), startApp({ env })]);
  const page = await desk.panel();
  await signIn(page, service.people.ada);
  await openTimeOff(page, 'regular');
  await page.getByRole('button', { name: 'Sat', exact: true }).click();
  await page.getByRole('button', { name: 'Save schedule' }).click();
  await page.getByRole('button', { name: 'Save last week' }).waitFor();
  // Days that cannot be chosen stay in the page with aria-disabled, so they are left out by hand
  // before the first one is taken.
  await page.locator('.rhythm.is-dated').last().locator('button:not([aria-disabled])').first().click();
  await page.getByRole('button', { name: 'Save last week' }).click();
  // Saving last week locks it. Waiting for the word also makes sure that the click has taken
  // effect before the tab changes.
  await page.getByText('Locked', { exact: true }).waitFor();

  await page.getByRole('tab', { name: 'Irregular' }).click();
  await page.getByRole('button', { name: 'Add time off' }).click();
  // The last day of the later month lies ahead on every day of the year.
  await page.locator('.calendar').last().locator('.calendar-cell:not([aria-disabled])').last().click();
  await page.getByPlaceholder('Add a note (optional)').fill('At the lake');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByText('At the lake').waitFor();

  const other = await laptop.panel();
  await signIn(other, service.people.ada);
  await openTimeOff(other, 'irregular');
  await vi.waitFor(
    async () => {
      // Asked for again on each try, once a second for up to a minute, since a single request
      // could come before the desk's change has reached the service.
      await other.evaluate(() => window.useTovrin?.getState().requestWake());
      expect(await leaves(other)).toEqual([['At the lake', true]]);
    },
    { timeout: 60_000, interval: 1000 },
  );
  await other.getByText('At the lake').waitFor();

  await desk.quit();
  const again = await (await startApp({ home: desk.home, env })).panel();
  await openTimeOff(again, 'regular');
  // The button exists either way; that it is pressed is what shows the schedule was kept.
  await again.getByRole('button', { name: 'Sat', exact: true, pressed: true }).waitFor();
  await again.getByText('Locked', { exact: true }).waitFor();
  expect(await leaves(again)).toEqual([['At the lake', true]]);
});
