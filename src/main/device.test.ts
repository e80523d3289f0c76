import { cpSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { newFolder } from '../../test/support/storage';
import { createSecrets } from '../shell/chromium/secrets';
import type { BuildFacts } from '../shell/contract';
import { createDeviceId } from './device';

let processor = 'first';
vi.mock('node:os', async (load) => ({ ...(await load<object>()), cpus: () => [{ model: processor }] }));

/** A start of the program on this folder, at the computer with this key. As on a Mac, an empty text opens to an empty one. */
function idOn(dataFolder: string, key: string, platform: BuildFacts['platform'] = 'linux'): string {
  const secrets = createSecrets(() => key);
  const decrypt = (bytes: Uint8Array) => (bytes.length === 0 ? '' : secrets.decrypt(bytes));
  return createDeviceId({ app: { dataFolder }, build: { platform }, secrets: { ...secrets, decrypt } })();
}

test('data that is copied to another computer gets an id of its own there, and keeps the old one here', () => {
  const [here, there, keys] = [newFolder(), newFolder(), newFolder()];
  const [mine, other, damaged] = ['mine', 'other', 'damaged'].map((name) => join(keys, name)) as [
    string,
    string,
    string,
  ];
  const file = join(here, 'tovrin-device.json');
  // As versions without a seal have left it.
  writeFileSync(file, '{"id":"first"}');
  expect([idOn(here, mine), idOn(here, mine)]).toEqual(['first', 'first']);

  cpSync(here, there, { recursive: true });
  const copied = idOn(there, other);
  expect(copied).toMatch(/^[0-9a-f-]{36}$/);
  expect([idOn(there, other), idOn(here, mine)]).toEqual([copied, 'first']);

  // The key is not to be had just now.
  writeFileSync(damaged, '');
  const before = readFileSync(file, 'utf8');
  expect(idOn(here, damaged)).toBe('first');
  expect(readFileSync(file, 'utf8')).toBe(before);
  rmSync(file);
  expect(idOn(here, damaged)).not.toBe('first');
});

test('who moves to another Mac, where the key comes along, has a device of its own there', () => {
  const [here, keys] = [newFolder(), newFolder()];
  const start = () => idOn(here, join(keys, 'mine'), 'darwin');
  const first = start();
  expect(start()).toBe(first);
  processor = 'another';
  const moved = start();
  expect(moved).not.toBe(first);
  expect(start()).toBe(moved);
});
