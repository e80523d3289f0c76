import { writeSync } from 'node:fs';
import type { DocumentKind } from '../../src/main/storage/document';
import { record } from '../../src/shared/read';
import { startStorage } from './storage';

export interface Entry {
  n: number;
  /** Names `n` throughout, in a length that changes with it: no mixture of two entries looks like one. */
  filler: string[];
}

export const kind: DocumentKind<Entry> = {
  file: 'entries.json',
  scoped: true,
  empty: () => ({ n: 0, filler: [] }),
  clean: (stored) => record(stored) as unknown as Entry,
};

export const entry = (n: number): Entry => ({ n, filler: Array(200 + (n % 7) * 500).fill(`entry ${n}`) });

/** Changes one document again and again, and says so after each change, until the program is killed. */
export function writeForever(dataFolder: string): never {
  const document = startStorage({ dataFolder }).open(kind);
  for (let { n } = document.read(); ; n += 1) {
    document.write(entry(n + 1));
    writeSync(1, `${n + 1}\n`);
  }
}
