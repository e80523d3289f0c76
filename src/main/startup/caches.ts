import { existsSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';

/** Folders that the page engine keeps to be faster, and builds anew when they are missing. */
const CACHES = [
  'Code Cache',
  'GPUCache',
  'DawnGraphiteCache',
  'DawnWebGPUCache',
  'ShaderCache',
  'GrShaderCache',
  'GPUPersistentCache',
];

/** A damaged cache can keep a page from opening: takes them out of use, and answers which. */
export const setAsideCaches = (folders: readonly string[]): string[] =>
  CACHES.filter((name) => folders.filter((folder) => setAside(join(folder, name))).length > 0);

function setAside(cache: string): boolean {
  const aside = `${cache}.old`;
  try {
    if (!existsSync(cache)) return false;
    rmSync(aside, { recursive: true, force: true });
    renameSync(cache, aside);
    return true;
  } catch {
    return false;
  }
}
