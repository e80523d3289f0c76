import { copyFileSync, linkSync, mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';

interface Parts {
  /** The build's folder. */
  out: string;
  packaged: boolean;
  dataFolder(): string;
}

/** A build is never changed in place, so the same files will do where the disk allows it. */
function copyFolder(from: string, to: string): void {
  mkdirSync(to, { recursive: true });
  for (const entry of readdirSync(from, { withFileTypes: true })) {
    const [source, copy] = [join(from, entry.name), join(to, entry.name)];
    if (entry.isDirectory()) copyFolder(source, copy);
    else if (!entry.name.endsWith('.map') && !linked(source, copy)) copyFileSync(source, copy);
  }
}

function linked(source: string, copy: string): boolean {
  try {
    linkSync(source, copy);
    return true;
  } catch {
    return false;
  }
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
    copyFolder(out, copy);
    own = copy;
    return own;
  };
}
