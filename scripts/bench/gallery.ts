/*
 * Measures the page of skies in a panel filled with made-up ones: its load at rest, and the time
 * in which the gallery opens. Both measurements store their skies through `keep` first, since it
 * reloads the page, and only then go to the sky. For the gallery, openGallery runs five times in
 * the same page and closes what it opened, so that each run begins without tiles.
 */
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { atRestOver, withPanel } from './program';
import { yearOfSkies } from './skies';

async function keep(panel: Page, skies: ReturnType<typeof yearOfSkies>): Promise<void> {
  await panel.evaluate(async (days) => {
    await window.api.constellation.replaceAll(days);
    await window.api.prefs.set({ onboarded: true, tourSeen: true, skyTourSeen: true });
  }, skies);
  await panel.reload();
  await panel.getByRole('tab', { name: 'Today' }).waitFor();
}

/** `page` is today's sky. */
export const skyAtRest = (): ReturnType<typeof atRestOver> =>
  withPanel(async (panel) => {
    await keep(panel, yearOfSkies().slice(0, 1));
    return atRestOver(panel, async () => {
      await panel.evaluate(() => window.useTovrin?.getState().goToPage('constellation'));
      await panel.locator('.night-target').first().waitFor();
    });
  });

/** Milliseconds until the gallery shows so many past nights, the first time and not; the best of a few. */
export const gallery = (nights: number): Promise<number> =>
  withPanel(async (panel) => {
    // One sky more than the nights asked for, as the first is today's and not a past one: 30
    // nights take 31 skies.
    await keep(panel, yearOfSkies().slice(0, nights + 1));
    await panel.evaluate(() => window.useTovrin?.getState().goToPage('constellation'));
    await panel.locator('.night-target').first().waitFor();
    await wait(1000);
    const runs: number[] = [];
    for (let run = 0; run < 5; run++) runs.push(await panel.evaluate(openGallery));
    return Math.min(...runs);
  });

/** Runs in the page. */
async function openGallery(): Promise<number> {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const tiles = () => document.querySelectorAll('.night-tile .night-art').length;
  const before = performance.now();
  document.querySelector<HTMLElement>('[data-skytour="gallery"]')?.click();
  while (tiles() === 0) await frame();
  // Tiles that have just been found may not be painted yet, so one more frame passes before the
  // clock stops.
  await frame();
  const opens = performance.now() - before;
  await new Promise((slid) => setTimeout(slid, 500));
  // Closing comes after `opens` is taken and does not count. Of several back buttons, the last in
  // the document is pressed.
  [...document.querySelectorAll<HTMLElement>('.back-chevron')].at(-1)?.click();
  while (tiles() > 0) await frame();
  return opens;
}
