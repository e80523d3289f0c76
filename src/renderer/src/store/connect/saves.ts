import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

const AGAIN_MS = 3000;

/** Saves what is still to be saved before the page goes, with its window or when it loads anew, and knows what the disk refuses. */
export const followSaves: Source = () => {
  const save = () => useTovrin.getState().flushPendingPersist();
  const note = (unsaved: boolean) => useTovrin.setState({ unsaved });
  let again: ReturnType<typeof setTimeout> | undefined;
  /** What was added to a list that could not be read is only here: it joins that list before the page goes. */
  async function openAnew(): Promise<void> {
    clearTimeout(again);
    const { checkDayRollover, loadLists } = useTovrin.getState();
    await Promise.allSettled([checkDayRollover(), loadLists()]);
    const state = useTovrin.getState();
    if (state.readFailed.some((list) => state[list].length > 0)) again = setTimeout(openAnew, AGAIN_MS);
    else location.reload();
  }
  const end = endAll(
    window.api.window.onFlushSaves(save),
    listen(window, 'pagehide', save),
    window.api.app.onUnsaved(note),
    window.api.app.onFound(openAnew),
    () => clearTimeout(again),
  );
  quietly(window.api.app.unsaved().then(note));
  return end;
};
