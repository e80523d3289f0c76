import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { listeners } from '../../lib/listeners';
import type { ShellApp } from '../../shell/contract';
import { attempt } from './files';
import type { DataScope } from './scope';
import type { Store } from './store';
import { createUnsaved, type Unsaved } from './unsaved';

/**
 * The life that every document of the core shares: one JSON value in one file, read whole once, kept in memory,
 * written whole after each change.
 *
 * - A missing or damaged file reads as `empty()`. So does a file that cannot be read *now*, and that value only stands in
 *   for it: it is never written. The file is tried again until it can be read; its own value is then in force, with what
 *   was done meanwhile (`change`).
 * - A change that the disk refuses is in force all the same. It is told, and tried again until it is saved (`unsaved.ts`).
 * - Documents of a user are dropped from memory when the user changes, once they are saved. While that change settles,
 *   writes by pages change nothing, neither file nor memory; the core's own writes pass (`owner`).
 */
export interface DocumentKind<T> {
  /** The file's name, in the folder of the current user (`scoped`) or at the top of the data folder. */
  file: string;
  scoped: boolean;
  empty(): T;
  /** Makes a sound document of whatever the file held. Keeps fields that it does not know. */
  clean(stored: unknown): T;
  /** False for a document that lives for one use: it never gets a last good copy. */
  lastGood?: boolean;
}

export interface Document<T> {
  /** Never change what it answers: make a new value and `write` it. */
  read(): T;
  /** As `read`, but throws while the file cannot be read now; that failure is not remembered. */
  readNow(): T;
  /**
   * Whether the value is now in force *and* on the disk. A value that is only in force is saved as soon as it can be, but
   * for one that was made from a stand-in: use `change` where that may be.
   */
  write(next: T, by?: Writer): boolean;
  /** Writes what `edit` answers. What was changed on a stand-in is changed again on the file's own value. */
  change(edit: Edit<T>, by?: Writer): void;
  /** Deletes the file and its last good copy; `empty()` is in force. A file that cannot be read now is emptied later. */
  remove(): void;
  /** Forgets what is in memory, also what waits to be saved. */
  drop(): void;
  /** False while a value stands in for a file that cannot be read. */
  isFound(): boolean;
  /** The file's own value has taken the place of a stand-in. */
  onFound(listener: () => void): () => void;
}

type Writer = 'page' | 'owner';

/**
 * `isOwn` is false for a stand-in, and for a user who has gone: then nobody is to hear of the change. An edit that changes
 * nothing answers the value that it was given.
 */
type Edit<T> = (value: T, isOwn: boolean) => T;

/** Makes the documents of one data folder. Each file belongs to one module, which opens it once. */
export type OpenDocument = <T>(kind: DocumentKind<T>) => Document<T>;

export interface Documents {
  openDocument: OpenDocument;
  unsaved: Unsaved;
}

interface Parts {
  app: Pick<ShellApp, 'dataFolder'>;
  scope: DataScope;
  store: Store;
}

interface Held<T> {
  file: string;
  value: T;
  /** The document was deleted. */
  isGone?: boolean;
  /**
   * The changes of a value that stands in for the file's own, to be made again on that; null once there was one that
   * cannot be.
   */
  standsIn?: readonly Edit<T>[] | null;
}

export function createDocuments({ app, scope, store }: Parts): Documents {
  const unsaved = createUnsaved();
  // The last chance for what belongs into the old folder.
  scope.beforeScopeChange(unsaved.saveNow);
  let changes = 0;
  scope.onScopeChange(() => {
    changes += 1;
  });

  function openDocument<T>(kind: DocumentKind<T>): Document<T> {
    const found = listeners();
    let held: Held<T> | null = null;
    let heldFor = '';
    /** What is still to be saved, by its file: also that of users who have gone, and who may come back before it is. */
    const waiting = new Map<string, Held<T>>();

    /** Differs for each user, for each of their stays, and before and after the first user is known. */
    const user = (): string => (kind.scoped ? `${changes} ${scope.currentScope()}` : '');
    const path = (): string => (kind.scoped ? scope.resolve(kind.file) : join(app.dataFolder, kind.file));

    function inMemory(): Held<T> | null {
      const now = user();
      if (heldFor !== now) held = waiting.get(path()) ?? null;
      heldFor = now;
      return held;
    }

    function hold(mine: Held<T>): Held<T> {
      held = mine;
      heldFor = user();
      return mine;
    }

    function settle(file: string): void {
      waiting.delete(file);
      unsaved.settle(file);
    }

    function toDisk({ file, value, isGone }: Held<T>): boolean {
      try {
        if (!isGone) return store.writeObject(file, value, kind);
        store.remove(file);
        return true;
      } catch {
        return false;
      }
    }

    /** Brings the disk in step with the value, at once or as soon as it can be. */
    function save(mine: Held<T>): boolean {
      const { file } = mine;
      const isSaved = toDisk(mine);
      if (isSaved) {
        settle(file);
      } else {
        waiting.set(file, mine);
        unsaved.note(file, () => toDisk(mine) && waiting.delete(file));
      }
      return isSaved;
    }

    /** Tries the file again until it can be read; for a user who has gone, only where that saves something. */
    function findLater(mine: Held<T>): Held<T> {
      const { file, standsIn } = mine;
      if (standsIn?.length) waiting.set(file, mine);
      else waiting.delete(file);
      const look = () => {
        if (!standsIn?.length && inMemory() !== mine) return true;
        return standsIn !== null && attempt(() => find(mine));
      };
      unsaved.note(file, look, standsIn?.length !== 0);
      return mine;
    }

    function stored(file: string): T {
      let value: unknown;
      try {
        value = store.readObject(file, kind);
      } catch (error) {
        if (store.isUnreadable(file)) throw error;
        return kind.empty();
      }
      return kind.clean(value);
    }

    /** Puts the file's own value into the place of a stand-in, with its changes. Throws while the file cannot be read. */
    function find(standIn: Held<T>): Held<T> {
      const { file, standsIn } = standIn;
      const own = stored(file);
      const isInForce = inMemory() === standIn;
      const mine = { file, value: (standsIn ?? []).reduce((value, edit) => changedAgain(value, edit, isInForce), own) };
      if (isInForce) hold(mine);
      if (mine.value === own) settle(file);
      else save(mine);
      if (isInForce) found.call();
      return mine;
    }

    /** Throws while the file cannot be read. */
    function load(): Held<T> {
      const file = path();
      return hold({ file, value: stored(file) });
    }

    function current(): Held<T> {
      try {
        return inMemory() ?? load();
      } catch {
        return findLater(hold({ file: path(), value: kind.empty(), standsIn: [] }));
      }
    }

    function write(value: T, edit?: Edit<T>): boolean {
      const file = path();
      if (kind.scoped && scope.writeRefused(file)) return false;
      // The file has to be read before it is replaced.
      const { standsIn } = current();
      if (standsIn === undefined) return save(hold({ file, value }));
      findLater(hold({ file, value, standsIn: standsIn && edit ? [...standsIn, edit] : null }));
      return false;
    }

    function change(edit: Edit<T>): void {
      const { value, standsIn } = current();
      const next = edit(value, standsIn === undefined);
      if (next !== value || standsIn) write(next, edit);
    }

    /** A guest who signs in takes their documents along, and what is still to be saved with them. */
    function followGuest(): void {
      let former = '';
      scope.beforeScopeChange(() => {
        former = waiting.size > 0 ? path() : '';
      });
      scope.onGuestAdopted(() => {
        const left = waiting.get(former);
        const file = path();
        if (!left || file === former || existsSync(former)) return;
        if (left.standsIn) findLater({ ...left, file });
        else save({ ...left, file });
        settle(former);
      });
    }
    if (kind.scoped) followGuest();

    const runAs = <R>(by: Writer | undefined, run: () => R): R => (by === 'owner' ? scope.asScopeOwner(run) : run());

    return {
      read: () => current().value,
      readNow() {
        const memory = inMemory() ?? load();
        return (memory.standsIn === undefined ? memory : find(memory)).value;
      },
      write: (next, by) => runAs(by, () => write(next)),
      change: (edit, by) => runAs(by, () => change(edit)),
      remove() {
        const file = path();
        const value = kind.empty();
        const { standsIn } = current();
        if (standsIn === undefined) save(hold({ file, value, isGone: true }));
        else findLater(hold({ file, value, standsIn: standsIn && [kind.empty] }));
      },
      drop() {
        settle(path());
        held = null;
      },
      isFound: () => current().standsIn === undefined,
      onFound: found.add,
    };
  }

  return { openDocument, unsaved };
}

/** A change that fails on the file's own value leaves that as it is. */
function changedAgain<T>(own: T, edit: Edit<T>, isOwn: boolean): T {
  try {
    return edit(own, isOwn);
  } catch {
    return own;
  }
}
