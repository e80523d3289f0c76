const LONGEST_MS = 1_500;

/** Ends the waiting: the first view of the page is there, or needs the rest. */
export let callRest = (): void => {};

const shown = new Promise<void>((resolve) => {
  callRest = () => {
    performance.mark('first-frame');
    resolve();
  };
  // A window that nobody sees draws no frame.
  setTimeout(callRest, LONGEST_MS);
});

/** Everything that the first frame does not need waits for it, so that it comes sooner. */
export const firstFrame = (): Promise<void> => shown;
