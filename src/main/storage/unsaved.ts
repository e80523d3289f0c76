import { listeners } from '../../lib/listeners';

/**
 * What is in force and not on the disk, as that is full or a folder locked. It is tried again until it is there. What stands in
 * for a file that cannot be read waits here too, until somebody could read that.
 */
export interface Unsaved {
  /** Tries all of it at once; whether everything is on the disk now. */
  saveNow(): boolean;
  /** Told when the disk has refused something twice, and when all is saved after that. A moment's lock is no news. */
  onUnsaved(listener: (unsaved: boolean) => void): () => void;
}

const AGAIN_MS = 3000;

/** `note` and `settle` are for the documents: each has at most one value that waits. */
export function createUnsaved() {
  const waiting = new Map<object, () => boolean>();
  const changed = listeners<[boolean]>();
  let timer: NodeJS.Timeout | undefined;
  let isTold = false;

  function tell(unsaved: boolean): void {
    if (unsaved === isTold) return;
    isTold = unsaved;
    changed.call(unsaved);
  }

  function saveNow(): boolean {
    for (const [document, save] of waiting) if (save()) settle(document);
    tell(waiting.size > 0);
    return waiting.size === 0;
  }

  function tryLater(): void {
    if (timer) return;
    timer = setTimeout(() => {
      timer = undefined;
      if (!saveNow()) tryLater();
    }, AGAIN_MS).unref();
  }

  function settle(document: object): void {
    if (waiting.delete(document) && waiting.size === 0) tell(false);
  }

  return {
    saveNow,
    onUnsaved: changed.add,
    /** `save` answers whether there is nothing left to save. */
    note(document: object, save: () => boolean): void {
      waiting.set(document, save);
      tryLater();
    },
    settle,
  };
}
