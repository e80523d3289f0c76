import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { build, type Plugin } from 'vite';
import { mediansInTurn } from './medians';
import { ALONE_MS, windowsShare, withPanel } from './program';

/** The scripts of this folder say nothing, and need no language. */
const silent: Plugin = {
  name: 'silent',
  resolveId: (id) => (id === 'virtual:texts' ? `\0${id}` : null),
  load: (id) => (id === '\0virtual:texts' ? 'export const texts = {};' : null),
};

/** Has a page run a script of this folder, with its styles. */
async function runOn(panel: Page, entry: string): Promise<void> {
  const built = await build({
    configFile: false,
    plugins: [silent],
    logLevel: 'error',
    build: {
      write: false,
      rolldownOptions: { input: `scripts/bench/${entry}`, output: { format: 'iife', codeSplitting: false } },
    },
  });
  for (const part of 'output' in built ? built.output : []) {
    if (part.type === 'chunk') await panel.evaluate(part.code);
    else await panel.addStyleTag({ content: String(part.source) });
  }
}

/** The load of the focus tab, and that of the page that such a script lays over it. */
const measureCover = (entry: string): Promise<number[]> =>
  withPanel(async (panel) => {
    await runOn(panel, entry);
    const share = async (covered: boolean) => {
      await panel.evaluate(`cover(${covered})`);
      await wait(2000);
      return windowsShare(panel);
    };
    await wait(ALONE_MS);
    return mediansInTurn(
      3,
      () => share(false),
      () => share(true),
    );
  });

/** 200 pets of other people. */
export const measureCrowd = () => measureCover('crowd.tsx');
/** A room in which twelve people sit. */
export const measureVillage = () => measureCover('village.tsx');

/** A draw at which the pet brings out its teapot: both move, and it steams and drips. */
const TEAPOT = 0.881;

/** The load of the focus tab while the pet breathes, and while it has a thing in its hand. */
export const measurePlay = (): Promise<number[]> =>
  withPanel(async (panel) => {
    await panel.evaluate((draw) => {
      Math.random = () => draw;
      const later = window.setTimeout;
      // The pet waits for 40 to 90 seconds until it plays. Nobody else waits that long.
      const waits = 40_000 + draw * 50_000;
      const soon = (run: () => void, ms = 0, ...more: []) => later(run, ms === waits ? 0 : ms, ...more);
      window.setTimeout = soon as typeof setTimeout;
      window.useTovrin?.setState({ tourSeen: true });
    }, TEAPOT);
    await wait(ALONE_MS);
    const share = async (plays: boolean) => {
      await panel.evaluate((shown) => {
        // The pet breathes, while all that is large rests.
        window.dispatchEvent(new Event('petwake'));
        window.useTovrin?.setState({ shown });
      }, plays);
      await panel
        .locator('.im-teapot .idle-fx')
        .first()
        .waitFor({ state: plays ? 'attached' : 'detached' });
      await wait(1000);
      return windowsShare(panel);
    };
    return mediansInTurn(
      3,
      () => share(false),
      () => share(true),
    );
  });
