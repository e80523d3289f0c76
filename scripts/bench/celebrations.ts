import type { Page } from 'playwright-core';
import { withPanel } from './program';
import { memoryOf } from './scenes';

/** Paper falls for a new tier, and the user goes on. */
async function celebrate(panel: Page, tier: number): Promise<void> {
  await panel.evaluate((tierCeremony) => window.useTovrin?.setState({ tierCeremony }), tier);
  await panel.waitForFunction(() => document.querySelector('.confetti svg') !== null);
  // A celebration takes no key before it has been seen.
  await panel.waitForFunction(() => !document.querySelector('[data-settles]'));
  await panel.keyboard.press('Escape');
  await panel.waitForFunction(() => document.querySelector('.celebration') === null);
}

/** The memory of the panel in MB, after the first of 50 celebrations and after the last. */
export const measureCelebrations = (): Promise<{ first: number; last: number }> =>
  withPanel(async (panel) => {
    await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
    await panel.reload();
    await panel.getByRole('tab', { name: 'Today' }).waitFor();
    // Without the service the page says so once, in a sheet that the others wait for.
    await panel.evaluate(() => window.useTovrin?.setState({ showServerUnreachable() {}, serverUnreachable: false }));
    await celebrate(panel, 2);
    const memory = await memoryOf(panel);
    const first = await memory();
    for (let nth = 1; nth < 50; nth++) await celebrate(panel, 2 + (nth % 9));
    return { first, last: await memory() };
  });
