/*
 * Keeps files and folders in memory behind synchronous calls shaped like those of `node:fs`. Each
 * call of `memoryDisk` starts empty, and its functions share one map from path to content, one set
 * of folder paths and a counter for temporary names. Paths are plain keys: nothing normalises
 * them, and writing a file neither needs nor creates its folder.
 */
import { dirname, join, sep } from 'node:path';

/**
 * A disk without a disk, for tests that save thousands of times: `vi.mock('node:fs', memoryDisk)`. It knows what the core asks
 * of one.
 */
export function memoryDisk() {
  const files = new Map<string, string | Uint8Array>();
  const folders = new Set<string>();
  let made = 0;

  // Carries the `code` that Node's own errors have, for callers that tell an absent file from
  // other failures.
  const missing = (path: string) => Object.assign(new Error(`ENOENT: ${path}`), { code: 'ENOENT' });
  // The separator keeps neighbours apart: `/a/b` holds `/a/b/c` but not `/a/bc`. The path itself
  // counts as within.
  const within = (path: string) => (other: string) => other === path || other.startsWith(path + sep);
  const at = (path: string): string | Uint8Array => {
    const content = files.get(path);
    if (content === undefined) throw missing(path);
    return content;
  };

  return {
    existsSync: (path: string) => files.has(path) || folders.has(path),
    mkdirSync(path: string) {
      // Climbs from the deepest folder until it meets a known one or the root, whose `dirname` is
      // itself. For `/a/b` on an empty disk it adds `/a/b`, then `/a`.
      for (let folder = path; !folders.has(folder) && folder !== dirname(folder); folder = dirname(folder)) {
        folders.add(folder);
      }
    },
    mkdtempSync(prefix: string) {
      made += 1;
      folders.add(prefix + made);
      return prefix + made;
    },
    readdirSync: (path: string) =>
      [...files.keys(), ...folders]
        .filter((entry) => dirname(entry) === path)
        .map((entry) => entry.slice(path.length + 1)),
    readFileSync(path: string, encoding?: string) {
      // `Buffer.from` copies, so a caller that changes the bytes it read leaves the stored file as
      // it was.
      const bytes = Buffer.from(at(path) as string);
      return encoding ? bytes.toString(encoding as BufferEncoding) : bytes;
    },
    writeFileSync: (path: string, content: string | Uint8Array) => void files.set(path, content),
    appendFileSync: (path: string, more: string) => void files.set(path, `${files.get(path) ?? ''}${more}`),
    linkSync: (from: string, to: string) => void files.set(to, at(from)),
    renameSync(from: string, to: string) {
      const file = files.get(from);
      if (file !== undefined) {
        files.set(to, file);
        files.delete(from);
        return;
      }
      if (!folders.has(from)) throw missing(from);
      // The keys are listed before the loop, since it adds to the map it walks. Moving `/a` to
      // `/b` turns `/a/x/y` into `/b` joined with `/x/y`.
      for (const path of [...files.keys()].filter(within(from))) {
        files.set(join(to, path.slice(from.length)), at(path));
        files.delete(path);
      }
      for (const path of [...folders].filter(within(from))) {
        folders.add(join(to, path.slice(from.length)));
        folders.delete(path);
      }
    },
    rmSync(path: string) {
      if (files.delete(path)) return;
      for (const file of [...files.keys()].filter(within(path))) files.delete(file);
      for (const folder of [...folders].filter(within(path))) folders.delete(folder);
    },
  };
}
