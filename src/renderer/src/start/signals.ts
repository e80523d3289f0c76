/** The signals with which the page tells the core of its start. A page without the bridge draws all the same. */

export const signalStage = (stage: 'script' | 'mounted'): void => quietly(() => window.startup.stage(stage));

export const signalReady = (): void => quietly(() => window.startup.ready());

function quietly(tell: () => void): void {
  try {
    tell();
  } catch {
    // Nobody is there to be told.
  }
}
