const LONGEST_MS = 1_500;

/** Ends the waiting: what the page shows first needs the rest. */
export let callRest = (): void => {};

/** Comes true once the page shows something, or soon where it shows nothing. */
const shown = new Promise<void>((resolve) => {
  callRest = resolve;
  setTimeout(resolve, LONGEST_MS);
  try {
    new PerformanceObserver((list) => {
      // The first paint may be the ground alone.
      if (list.getEntriesByName('first-contentful-paint').length > 0) resolve();
    }).observe({ type: 'paint', buffered: true });
  } catch {
    resolve();
  }
});

/** What the first frame does not need waits for it, so that it comes sooner. */
export const firstFrame = (): Promise<void> => shown;
