import { setTimeout as wait } from 'node:timers/promises';
import type { OverlayLayout } from '../../src/shared/stream';
import { freePort } from '../../test/support/app';
import { many } from './documents';
import { mediansInTurn } from './medians';
import { breathing } from './motion';
import { ALONE_MS, costOf, windowsShare, withPanel } from './program';

/** Turns the picture for streaming software on; answers the address of a layout. */
async function turnOn(panel: Parameters<Parameters<typeof withPanel>[0]>[0], layout: OverlayLayout): Promise<string> {
  const status = await panel.evaluate(
    async (overlayPort) => {
      await window.api.prefs.set({ overlayPort });
      return window.api.streamOverlay.setEnabled(true);
    },
    await freePort(),
  );
  return status.urls[layout];
}

/** The load of a page on which one thing breathes, and that of the picture with a pet, which never rests. */
export const measurePicture = (): Promise<number[]> =>
  withPanel(async (panel) => {
    const address = await turnOn(panel, 'pet-timer');
    const source = await panel.context().newPage();
    await wait(ALONE_MS);
    const still = async () => {
      await panel.evaluate(() => document.documentElement.removeAttribute('data-unseen'));
      await source.goto('about:blank');
      return breathing(panel);
    };
    const streamed = async () => {
      await panel.evaluate(() => document.documentElement.setAttribute('data-unseen', ''));
      await source.goto(address);
      await source.locator('.ov-pet').waitFor();
      await wait(2000);
      return windowsShare(panel);
    };
    return mediansInTurn(3, still, streamed);
  });

/** The load of the core in a focus, and in one with a room of 30 people on a stream. */
export const measureRoom = (): Promise<number[]> =>
  withPanel(async (panel, _, program) => {
    const members = many(30, (n) => ({
      k: n + 1,
      look: { color: 'mint', eyes: 'round', skin: 'free' },
      name: `Friend ${n}`,
    }));
    const address = await turnOn(panel, 'group');
    await panel.evaluate(() => window.api.timer.startFocus(90));
    const source = await panel.context().newPage();
    await wait(ALONE_MS);
    const share = async (streams: boolean) => {
      await panel.evaluate((on) => window.api.streamOverlay.setEnabled(on), streams);
      await source.goto(streams ? address : 'about:blank');
      // In place of what the page has told of a user who sits nowhere.
      await panel.evaluate((members) => {
        window.api.streamOverlay.scene({
          ...{ look: {}, room: { name: 'Readers', count: 30 }, members, count: 30, more: 0, stage: 'room' },
          ...{ goal: { current: 30, goal: 90 }, sky: { stars: 12 } },
        });
      }, members);
      if (streams) await source.locator('.village-pet').first().waitFor();
      await wait(2000);
      return (await costOf(program, 30)).processor;
    };
    return mediansInTurn(
      3,
      () => share(false),
      () => share(true),
    );
  });
