/**
 * The life that every document of the core shares: one JSON value in one file, read whole once, kept in memory,
 * written whole after each change.
 *
 * - A missing or damaged file reads as `empty()`; a file that cannot be read *now* does too, and is then never
 *   written over.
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
  /** Whether the value is now in force *and* on the disk. */
  write(next: T, by?: 'page' | 'owner'): boolean;
  /** Deletes the file and its last good copy; `empty()` is in force. */
  remove(): void;
  /** Forgets what is in memory. */
  drop(): void;
}

/** Makes the documents of one data folder. */
export type OpenDocument = <T>(kind: DocumentKind<T>) => Document<T>;
