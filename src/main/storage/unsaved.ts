import { listeners } from '../../lib/listeners';

/**
 * Values that are in force and not on the disk, as that is full or a folder locked. They are tried again until they are
 * there. The stand-in for a file that cannot be read waits here too, until the file could be read.
 */
export interface Unsaved {
  /**
   * Each file has at most one change that waits. `save` tries it, and answers whether there is nothing left to save.
   * `isChange` is false where the file only waits to be read.
   */
  note(file: unknown, save: () => boolean, isChange?: boolean): void;
  settle(file: unknown): void;
  /** Tries all of it at once; whether everything is on the disk now. */
  saveNow(): boolean;
  /** Tries it too; whether a change would be gone if the program ended now. */
  wouldLose(): boolean;
  /** Told when the disk has refused something twice, and when all is saved after that. A moment's lock is no news. */
  onUnsaved(listener: (unsaved: boolean) => void): () => void;
}

const AGAIN_MS = 3000;

export function createUnsaved(): Unsaved {
  const waiting = new Map<unknown, { save: () => boolean; isChange: boolean }>();
  const changed = listeners<[boolean]>();
  let timer: NodeJS.Timeout | undefined;
  let isTold = false;

  function tell(unsaved: boolean): void {
    if (unsaved === isTold) return;
    isTold = unsaved;
    changed.call(unsaved);
  }

  function saveNow(): boolean {
    for (const [file, noted] of waiting) {
      // Another change of the file may wait by then.
      if (noted.save() && waiting.get(file) === noted) settle(file);
    }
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

  function settle(file: unknown): void {
    if (waiting.delete(file) && waiting.size === 0) tell(false);
  }

  return {
    note(file, save, isChange = true) {
      waiting.set(file, { save, isChange });
      tryLater();
    },
    settle,
    saveNow,
    wouldLose: () => !saveNow() && [...waiting.values()].some(({ isChange }) => isChange),
    onUnsaved: changed.add,
  };
}
