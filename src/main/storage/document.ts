import { join } from 'node:path';
import type { ShellApp } from '../../shell/contract';
import { attempt } from './files';
import type { DataScope } from './scope';
import type { Store } from './store';
import { createUnsaved, type Unsaved } from './unsaved';

/**
 * The life that every document of the core shares: one JSON value in one file, read whole once, kept in memory,
 * written whole after each change.
 *
 * - A missing or damaged file reads as `empty()`; a file that cannot be read *now* does too, and is then never
 *   written over: changes stay in memory.
 * - A change that the disk refuses is in force all the same. It is told, and tried again until it is saved (`unsaved.ts`).
 * - Documents of a user are dropped from memory when the user changes. While that change settles, writes by pages
 *   change nothing, neither file nor memory; the core's own writes pass (`owner`).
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
   * Whether the value is now in force *and* on the disk. A value that is only in force is saved as soon as it can be.
   */
  write(next: T, by?: 'page' | 'owner'): boolean;
  /** Deletes the file and its last good copy; `empty()` is in force. A file that cannot be read now stays. */
  remove(): void;
  /** Forgets what is in memory, also what waits to be saved. */
  drop(): void;
}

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
  value: T;
  /** False when the value stands in for a file that could not be read. */
  known: boolean;
  user: string;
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
    let held: Held<T> | null = null;

    /** Differs for each user, for each of their stays, and before and after the first user is known. */
    const user = (): string => (kind.scoped ? `${changes} ${scope.currentScope()}` : '');
    const path = (): string => (kind.scoped ? scope.resolve(kind.file) : join(app.dataFolder, kind.file));
    const hold = (value: T, known: boolean): Held<T> => {
      held = { value, known, user: user() };
      return held;
    };
    const inMemory = (): Held<T> | null => (held?.user === user() ? held : null);

    function load(): Held<T> {
      const file = path();
      let stored: unknown;
      try {
        stored = store.readObject(file, kind);
      } catch (error) {
        if (store.isUnreadable(file)) throw error;
        return hold(kind.empty(), true);
      }
      return hold(kind.clean(stored), true);
    }

    function current(): Held<T> {
      try {
        return inMemory() ?? load();
      } catch {
        return hold(kind.empty(), false);
      }
    }

    function put(file: string, { value, known }: Held<T>): boolean {
      try {
        return known && store.writeObject(file, value, kind);
      } catch {
        return false;
      }
    }

    /** Brings the disk in step with what is in force now, at once or as soon as it can be. */
    function keepInStep(save: () => boolean): boolean {
      const mine = held;
      const isSaved = save();
      if (isSaved) unsaved.settle(kind);
      else unsaved.note(kind, () => inMemory() !== mine || save());
      return isSaved;
    }

    function write(next: T): boolean {
      const file = path();
      if (kind.scoped && scope.writeRefused(file)) return false;
      // The file has to be read before it is replaced.
      const mine = hold(next, current().known);
      return keepInStep(() => put(file, mine));
    }

    return {
      read: () => current().value,
      readNow() {
        const memory = inMemory();
        return (memory?.known ? memory : load()).value;
      },
      write: (next, by) => (by === 'owner' ? scope.asScopeOwner(() => write(next)) : write(next)),
      remove() {
        const file = path();
        const { known } = hold(kind.empty(), current().known);
        if (known) keepInStep(() => attempt(() => store.remove(file)));
      },
      drop() {
        held = null;
      },
    };
  }

  return { openDocument, unsaved };
}
