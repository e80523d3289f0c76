import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

/** Saves what is still to be saved before the page goes, with its window or when it loads anew, and knows what the disk refuses. */
export const followSaves: Source = () => {
  const save = () => useTovrin.getState().flushPendingPersist();
  const note = (unsaved: boolean) => useTovrin.setState({ unsaved });
  const end = endAll(
    window.api.window.onFlushSaves(save),
    listen(window, 'pagehide', save),
    window.api.app.onUnsaved(note),
  );
  quietly(window.api.app.unsaved().then(note));
  return end;
};
