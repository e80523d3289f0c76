import { readFileSync, statSync, writeFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { temporaryFolder } from '../../../test/support/storage';
import { createSecrets } from './secrets';

let folder: ReturnType<typeof temporaryFolder>;
let file: string;
beforeEach(() => {
  folder = temporaryFolder();
  file = `${folder.dataFolder}/key`;
});
afterEach(() => folder.remove());

it('reads after a restart what it has encrypted, with a key only for this user', () => {
  const sealed = createSecrets(() => file).encrypt('token é');
  expect(Buffer.from(sealed).includes('token')).toBe(false);
  expect(createSecrets(() => file).decrypt(sealed)).toBe('token é');
  expect(statSync(file).mode & 0o777).toBe(0o600);
});

it('refuses what was changed or cut', () => {
  const secrets = createSecrets(() => file);
  const sealed = secrets.encrypt('token');
  for (const broken of [
    sealed.slice(0, -1),
    sealed.slice(0, 20),
    sealed.map((byte, at) => (at === 30 ? ~byte : byte)),
  ]) {
    expect(() => secrets.decrypt(broken)).toThrow();
  }
});

it('never replaces a key that cannot be used', () => {
  writeFileSync(file, 'damaged');
  const secrets = createSecrets(() => file);
  expect(secrets.available()).toBe(false);
  expect(() => secrets.encrypt('token')).toThrow('damaged');
  expect(readFileSync(file, 'utf8')).toBe('damaged');
});
