/*
 * Runs the log writer on a real temporary folder with the clock stopped, so that a whole line,
 * time included, can be compared as text.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { temporaryFolder } from '../../test/support/storage';
import { stopTime } from '../../test/support/time';
import { createLogs } from './logs';

let folder: ReturnType<typeof temporaryFolder>;

beforeEach(() => {
  folder = temporaryFolder();
  stopTime('2026-03-04T10:00:00.005Z');
});
afterEach(() => {
  vi.useRealTimers();
  folder.remove();
});

test('a log begins anew once it is over its size, and never fails its caller', () => {
  const dataFolder = join(folder.dataFolder, 'not', 'there', 'yet');
  const logs = createLogs({ dataFolder });
  const log = join(dataFolder, 'quit.log');
  const line = '2026-03-04T10:00:00.005Z [warn] asked in a box\n';
  logs.to('quit.log', 'warn', 'asked in a box');
  expect(readFileSync(log, 'utf8')).toBe(line);

  // Only a size above 64 000 bytes empties the file. At exactly 64 000 the line of 47 bytes is
  // still added, and the next call finds 64 047 and begins anew.
  writeFileSync(log, 'x'.repeat(64_000));
  logs.to('quit.log', 'warn', 'asked in a box');
  expect(readFileSync(log, 'utf8')).toBe('x'.repeat(64_000) + line);
  logs.to('quit.log', 'warn', 'asked in a box');
  expect(readFileSync(log, 'utf8')).toBe(line);

  // A file stands where the data folder should be, so making the folder throws. The test passes
  // because nothing of that reaches the caller.
  writeFileSync(join(folder.dataFolder, 'a file'), '');
  createLogs({ dataFolder: join(folder.dataFolder, 'a file') }).to('quit.log', 'info', 'lost');
});
