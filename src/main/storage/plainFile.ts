import { readFileSync } from 'node:fs';
import { attempt, writeAtomic } from './files';

/** A small file of plain JSON that people and other programs may read. It never fails its caller. */
export interface PlainFile<T> {
  read(): T;
  /** False when the file keeps what it held: writing failed, or the file could not be read just now. */
  write(next: T): boolean;
}

/** `clean` makes a sound value of whatever the file held, and the default of `undefined`. */
export function plainFile<T>(path: string, clean: (stored: unknown) => T): PlainFile<T> {
  let unreadable = false;
  return {
    read() {
      try {
        unreadable = false;
        return clean(JSON.parse(readFileSync(path, 'utf8')));
      } catch (error) {
        const { code } = error as NodeJS.ErrnoException;
        unreadable = code !== undefined && code !== 'ENOENT';
        return clean(undefined);
      }
    },
    write: (next) => !unreadable && attempt(() => writeAtomic(path, JSON.stringify(next))),
  };
}
