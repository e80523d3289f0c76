import { cpSync, rmSync } from 'node:fs';
import { join } from 'node:path';

interface Parts {
  /** The build's folder. */
  out: string;
  packaged: boolean;
  dataFolder(): string;
}

/**
 * Where a run finds what it loads only when it needs it: pages, their bridge, texts. While developing, the next build takes
 * the place of all that, so each run has a copy in its data folder, which from the lock on is its own.
 */
export function createBuilt({ out, packaged, dataFolder }: Parts): () => string {
  let own = packaged ? out : undefined;
  return () => {
    if (own) return own;
    const copy = join(dataFolder(), 'built');
    rmSync(copy, { recursive: true, force: true });
    cpSync(out, copy, { recursive: true, filter: (file) => !file.endsWith('.map') });
    own = copy;
    return own;
  };
}
