import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { setAsideCaches } from './caches';

test('sets the caches aside, in place of what an earlier safe start left', () => {
  const folder = mkdtempSync(join(tmpdir(), 'tovrin-caches-'));
  for (const name of ['GPUCache', 'GPUCache.old', 'Code Cache', 'profiles']) {
    mkdirSync(join(folder, name));
    writeFileSync(join(folder, name, `of ${name}`), '');
  }
  expect(setAsideCaches([folder])).toEqual(['Code Cache', 'GPUCache']);
  expect(readdirSync(folder).sort()).toEqual(['Code Cache.old', 'GPUCache.old', 'profiles']);
  expect(existsSync(join(folder, 'GPUCache.old', 'of GPUCache'))).toBe(true);
  expect(setAsideCaches([folder])).toEqual([]);
  rmSync(folder, { recursive: true });
});
