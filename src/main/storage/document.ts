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

/** `isOwn` is false for a stand-in. An edit that changes nothing answers the value that it was given. */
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
  value: T;
  /**
   * The changes of a value that stands in for a file, to be made again on the file's own; null once there was one that
   * cannot be.
   */
  standsIn?: readonly Edit<T>[] | null;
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
    const found = listeners();

    /** Differs for each user, for each of their stays, and before and after the first user is known. */
    const user = (): string => (kind.scoped ? `${changes} ${scope.currentScope()}` : '');
    const path = (): string => (kind.scoped ? scope.resolve(kind.file) : join(app.dataFolder, kind.file));
    const inMemory = (): Held<T> | null => (held?.user === user() ? held : null);

    function hold(value: T, standsIn?: Held<T>['standsIn']): Held<T> {
      const mine = { value, standsIn, user: user() };
      held = mine;
      if (standsIn !== undefined) unsaved.note(kind, () => inMemory() !== mine || (standsIn !== null && attempt(load)));
      return mine;
    }

    function stored(file: string): T {
      let found: unknown;
      try {
        found = store.readObject(file, kind);
      } catch (error) {
        if (store.isUnreadable(file)) throw error;
        return kind.empty();
      }
      return kind.clean(found);
    }

    /** Throws while the file cannot be read. */
    function load(): Held<T> {
      const standIn = inMemory();
      const own = stored(path());
      const mine = hold((standIn?.standsIn ?? []).reduce(changedAgain, own));
      if (mine.value === own) unsaved.settle(kind);
      else save(mine);
      if (standIn) found.call();
      return mine;
    }

    function current(): Held<T> {
      try {
        return inMemory() ?? load();
      } catch {
        return hold(kind.empty(), []);
      }
    }

    /** Brings the disk in step with what is in force now, at once or as soon as it can be. */
    function keepInStep(mine: Held<T>, toDisk: () => boolean): boolean {
      const isSaved = toDisk();
      if (isSaved) unsaved.settle(kind);
      else unsaved.note(kind, () => inMemory() !== mine || toDisk());
      return isSaved;
    }

    function save(mine: Held<T>): boolean {
      const file = path();
      return keepInStep(mine, () => {
        try {
          return store.writeObject(file, mine.value, kind);
        } catch {
          return false;
        }
      });
    }

    function write(next: T, edit?: Edit<T>): boolean {
      if (kind.scoped && scope.writeRefused(path())) return false;
      // The file has to be read before it is replaced.
      const { standsIn } = current();
      if (standsIn === undefined) return save(hold(next));
      hold(next, standsIn && edit ? [...standsIn, edit] : null);
      return false;
    }

    function change(edit: Edit<T>): void {
      const { value, standsIn } = current();
      const next = edit(value, standsIn === undefined);
      if (next !== value || standsIn) write(next, edit);
    }

    const runAs = <R>(by: Writer | undefined, run: () => R): R => (by === 'owner' ? scope.asScopeOwner(run) : run());

    return {
      read: () => current().value,
      readNow() {
        const memory = inMemory();
        return (memory?.standsIn === undefined ? (memory ?? load()) : load()).value;
      },
      write: (next, by) => runAs(by, () => write(next)),
      change: (edit, by) => runAs(by, () => change(edit)),
      remove() {
        const file = path();
        const { standsIn } = current();
        if (standsIn === undefined) keepInStep(hold(kind.empty()), () => attempt(() => store.remove(file)));
        else hold(kind.empty(), standsIn && [kind.empty]);
      },
      drop() {
        held = null;
      },
      isFound: () => current().standsIn === undefined,
      onFound: found.add,
    };
  }

  return { openDocument, unsaved };
}

/** A change that fails on the file's own value leaves that as it is. */
function changedAgain<T>(own: T, edit: Edit<T>): T {
  try {
    return edit(own, true);
  } catch {
    return own;
  }
}
