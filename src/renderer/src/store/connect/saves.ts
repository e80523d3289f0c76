import { useTovrin } from '../index';
import { endAll, listen, type Source } from './source';

/** Saves what is still to be saved before the page goes: with its window, or when it loads anew. */
export const followWindow: Source = () => {
  const save = () => useTovrin.getState().flushPendingPersist();
  return endAll(window.api.window.onFlushSaves(save), listen(window, 'pagehide', save));
};
