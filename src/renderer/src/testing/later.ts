import { vi } from 'vitest';

/** When the page shows all that has changed by now, and React's effects of it have run. */
export async function drawn(): Promise<void> {
  for (let frames = 0; frames < 2; frames += 1) await new Promise(requestAnimationFrame);
}

/**
 * When all that was on its way has come: parts of the page that are loaded on demand, the timers of the next seconds
 * where the clock is the test's, and React's work with them. A change that has not happened by then never does; a real
 * wait can be over before a busy machine gets to it.
 */
export async function muchLater(seconds = 10): Promise<void> {
  await vi.dynamicImportSettled();
  await drawn();
  if (vi.isFakeTimers()) await vi.advanceTimersByTimeAsync(seconds * 1000);
  await drawn();
}
