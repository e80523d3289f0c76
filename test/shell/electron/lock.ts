import { readFileSync, renameSync, rmSync, watch, writeFileSync } from 'node:fs';
import { join } from 'node:path';

function isAlive(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}

/** Takes a folder for this process, or hands `data` to the one that has it. */
export function takeLock(folder: string, data: object, onOther: (data: unknown) => void): boolean {
  const lock = join(folder, 'lock');
  try {
    const holder = Number(readFileSync(lock, 'utf8'));
    if (isAlive(holder)) {
      // Renamed, it is there all at once.
      const letter = join(folder, `letter-${process.pid}`);
      writeFileSync(`${letter}.part`, JSON.stringify(data));
      renameSync(`${letter}.part`, letter);
      return false;
    }
  } catch {
    // nobody has it
  }
  writeFileSync(lock, String(process.pid));
  process.on('exit', () => rmSync(lock, { force: true }));
  watch(folder, { persistent: false }, (_event, name) => {
    if (!name || !/^letter-\d+$/.test(name)) return;
    try {
      const letter = readFileSync(join(folder, name), 'utf8');
      rmSync(join(folder, name));
      onOther(JSON.parse(letter));
    } catch {
      // told twice of one
    }
  });
  return true;
}
