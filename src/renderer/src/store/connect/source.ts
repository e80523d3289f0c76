/**
 * Follows one source from outside the page; answers the function that ends it. It listens before it reads: news that
 * comes meanwhile is newer than the answer. A read that the page cannot be shown without goes through `wait`.
 */
export type Source = (wait: (read: Promise<unknown>) => void) => () => void;

/** One end for several. */
export const endAll =
  (...ends: (() => void)[]) =>
  (): void => {
    for (const end of ends) end();
  };

/** Listens to the page's own window or document. */
export function listen(target: EventTarget, type: string, listener: (event: Event) => void): () => void {
  target.addEventListener(type, listener);
  return () => target.removeEventListener(type, listener);
}

/** An attempt that nobody waits for may fail: the next news or the next try brings it. */
export const quietly = (attempt: Promise<unknown>): void => void attempt.catch(() => undefined);
