import { setTimeout as wait } from 'node:timers/promises';
import { chromium, type Page } from 'playwright-core';
import type { MusicTrack } from '../../src/shared/media/music';
import { startStandIn } from '../../test/service/service';
import { findBrowser } from '../setup.mjs';
import { costOf, withPanel } from './program';

/** Seconds of processor time that a page's process takes in each second. */
async function loadOf(page: Page, seconds: number): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const spent = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    // A running total in seconds. Without the metric the load becomes NaN, which cannot pass for a
    // small number.
    return metrics.find(({ name }) => name === 'ProcessTime')?.value ?? Number.NaN;
  };
  const before = await spent();
  await wait(seconds * 1000);
  // 3 seconds of processor time within 20 seconds give 0.15.
  const load = ((await spent()) - before) / seconds;
  await session.detach();
  return load;
}

const play = (panel: Page, title: string) =>
  panel.evaluate(async (title) => {
    const store = window.useTovrin?.getState();
    const catalogue = await store?.loadMusicCatalog();
    const track = catalogue?.tracks.find((one) => one.title === title) as MusicTrack;
    store?.musicPlay(track, [track]);
    // Returns only once the store names the new track, so that calls in a row do not overtake one
    // another. The state is fetched anew on each turn.
    while (window.useTovrin?.getState().music.track?.id !== track.id) {
      await new Promise((later) => setTimeout(later, 50));
    }
  }, title);

const TRACK = 'Rain on the tent';
const SECONDS = 20;
const CHANGES = 50;

/** The same file in a page that has nothing else. */
async function emptyPagePlays(address: string): Promise<number> {
  // Nobody clicks in this page, and without the flag the browser may refuse to play.
  const browser = await chromium.launch({
    executablePath: findBrowser() ?? undefined,
    args: ['--autoplay-policy=no-user-gesture-required'],
  });
  const page = await browser.newPage();
  // A page of the service itself, so that the fetch below stays within one origin.
  await page.goto(`${address}/try`);
  await page.evaluate(async (address) => {
    // The whole file is loaded before it plays, so no download goes on while the load is measured.
    const file = await fetch(`${address}/api/music/tracks/1/stream`);
    await new Audio(URL.createObjectURL(await file.blob())).play();
  }, address);
  await wait(3000);
  const load = await loadOf(page, SECONDS);
  await browser.close();
  return load;
}

/** The cost of listening all day, as shares of one processor. */
export async function measureMusic() {
  const service = await startStandIn();
  try {
    const empty = await emptyPagePlays(service.address);
    return await withPanel(async (panel, player, program) => {
      await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
      await play(panel, TRACK);
      await panel.evaluate(() => window.api.window.minimize());
      // The start's late work is done by then.
      await wait(20_000);
      // Both are measured over the same 20 seconds of playing.
      const [core, track] = await Promise.all([costOf(program, SECONDS), loadOf(player, SECONDS)]);

      await play(panel, 'Pink noise');
      await wait(3000);
      const first = await loadOf(player, SECONDS);
      // Change 0 goes to Brown noise and change 49 back to Pink noise, the track on which `first`
      // was measured. With an odd number of changes the two loads would belong to different
      // tracks.
      for (let change = 0; change < CHANGES; change++) await play(panel, change % 2 ? 'Pink noise' : 'Brown noise');
      await wait(3000);
      return { empty, core, track, first, changed: await loadOf(player, SECONDS) };
    }, service.address);
  } finally {
    await service.close();
  }
}
