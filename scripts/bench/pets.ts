import { setTimeout as wait } from 'node:timers/promises';
import { build } from 'vite';
import { mediansInTurn } from './medians';
import { ALONE_MS, windowsShare, withPanel } from './program';

/** A script of this folder, as one that a page can run. */
async function scriptFor(entry: string): Promise<string> {
  const built = await build({
    configFile: false,
    logLevel: 'error',
    build: {
      write: false,
      rolldownOptions: { input: `scripts/bench/${entry}`, output: { format: 'iife', codeSplitting: false } },
    },
  });
  const [script] = 'output' in built ? built.output : [];
  if (script?.type !== 'chunk') throw new Error(`${entry} gave no script`);
  return script.code;
}

/** What the focus tab takes, and what a page with 200 pets of other people does. */
export const measureCrowd = (): Promise<number[]> =>
  withPanel(async (panel) => {
    await panel.evaluate(await scriptFor('crowd.tsx'));
    const share = async (crowd: boolean) => {
      await panel.evaluate(`crowd(${crowd})`);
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

/** A draw at which the pet brings out its teapot: both move, and it steams and drips. */
const TEAPOT = 0.881;

/** What the focus tab takes while the pet breathes, and while it has a thing in its hand. */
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
