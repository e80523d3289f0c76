/*
 * Checks on three platforms, whatever machine runs the test, that `findBrowser` finds an
 * executable in the one folder its environment names.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../test/support/storage';
import { findBrowser } from './setup.mjs';

test.each([
  ['win32', 'LOCALAPPDATA', 'Microsoft/Edge/Application/msedge.exe'],
  ['darwin', 'HOME', 'Applications/Google Chrome.app/Contents/MacOS/Google Chrome'],
  ['linux', 'PATH', 'google-chrome'],
] as const)('on %s the tests find the browser below %s', (platform, place, browser) => {
  const folder = newFolder();
  const path = join(folder, browser);
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, '', { mode: 0o755 });
  // On win32 the other two folders are undefined: `join` throws inside the search's `try`, and the
  // next folder gets its turn.
  expect(findBrowser({ platform, env: { [place]: folder } } as never)).toBe(path);
});
