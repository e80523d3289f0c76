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
