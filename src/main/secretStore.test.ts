/*
 * Runs the secret store on a real temporary folder and looks at its answers and at the files it
 * leaves. A restart is a second store over the same folder and the same `secrets`, so it knows
 * just what reached the disk. Failures are staged by putting folders where files belong, or by
 * switching encryption off. Where a test passes its own `unsaved`, `saveNow` runs the retries that
 * the store has noted.
 */
import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { type TestSecrets, temporaryFolder, testSecrets } from '../../test/support/storage';
import { createLogs } from './logs';
import { createSecretStore } from './secretStore';
import { createUnsaved } from './storage/unsaved';

let dataFolder: string;
let secrets: TestSecrets;
beforeEach(() => {
  const folder = temporaryFolder();
  onTestFinished(folder.remove);
  ({ dataFolder } = folder);
  // One for the whole test, so that a restarted store can open what an earlier one sealed.
  secrets = testSecrets();
});

/** Starting again is a restart. */
const start = (isReady = true, unsaved = createUnsaved()) =>
  createSecretStore({ app: { dataFolder, isReady }, secrets, logs: createLogs({ dataFolder }), unsaved });
const file = () => join(dataFolder, 'tovrin-ai-secret.json');
/**
 * Contents count here, not names: the file's own name holds the word `secret`. A folder inside
 * would make this throw.
 */
const everything = () => readdirSync(dataFolder).map((name) => readFileSync(join(dataFolder, name), 'utf8'));

test('a secret survives restarts and is never in the clear', () => {
  const { setSecret, clearSecret } = start();
  expect(setSecret('hosted:token', '7|secret')).toBe(true);
  expect(setSecret('byo:claude', 'key')).toBe(true);
  expect(start().getSecret('hosted:token')).toBe('7|secret');
  expect(everything().join()).not.toContain('secret');

  clearSecret('hosted:token');
  expect(setSecret('byo:claude', '')).toBe(true);
  const { getSecret, hasSecret } = start();
  expect([getSecret('hosted:token'), hasSecret('hosted:token'), hasSecret('byo:claude')]).toEqual([null, false, false]);
});

test('what was removed does not come back because the disk was locked', () => {
  start().setSecret('byo:claude', 'key');
  // A folder under the temporary name makes the write fail, while the old file stays readable.
  mkdirSync(`${file()}.tmp`);
  const unsaved = createUnsaved();
  const { clearSecret, hasSecret } = start(true, unsaved);
  clearSecret('byo:claude');
  // The entry is gone from memory, the retry fails too, and a restart still finds it in the old
  // file.
  expect([hasSecret('byo:claude'), unsaved.saveNow(), start().hasSecret('byo:claude')]).toEqual([false, false, true]);
  rmSync(`${file()}.tmp`, { recursive: true });
  expect([unsaved.saveNow(), start().hasSecret('byo:claude')]).toEqual([true, false]);
});

test('without encryption nothing is stored or opened, but removing works', () => {
  start().setSecret('hosted:token', 'ada');
  secrets.works = false;
  const before = readFileSync(file(), 'utf8');
  const { setSecret, getSecret, hasSecret } = start();
  expect(setSecret('hosted:token', 'ben')).toBe(false);
  // `hasSecret` looks at the sealed text without opening it, so it stays true while `getSecret`
  // gives null.
  expect([getSecret('hosted:token'), hasSecret('hosted:token')]).toEqual([null, true]);
  expect(readFileSync(file(), 'utf8')).toBe(before);
  expect(setSecret('hosted:token', null)).toBe(true);
  expect(start().hasSecret('hosted:token')).toBe(false);
});

test('a file that cannot be read is kept aside before another takes its place', () => {
  // Broken JSON throws an error without a `code`. That tells it from a locked file, so no retry is
  // noted.
  writeFileSync(file(), '{"hosted:token": "abc');
  const { setSecret, getSecret } = start();
  expect(getSecret('hosted:token')).toBeNull();
  // Reading moves nothing; the broken file is renamed by the first write.
  expect(readdirSync(dataFolder)).toHaveLength(1);
  expect(setSecret('hosted:token', 'ben')).toBe(true);
  expect(start().getSecret('hosted:token')).toBe('ben');
  expect(everything()).toContain('{"hosted:token": "abc');
  expect(readFileSync(join(dataFolder, 'startup.log'), 'utf8')).toContain(
    'kept aside as tovrin-ai-secret.json.corrupt-',
  );
});

test('a file that is locked is tried again until it can be read, and that is told', () => {
  start().setSecret('hosted:token', 'ada');
  renameSync(file(), `${file()}.held`);
  // Reading a folder fails with a `code` other than ENOENT, which the store takes for a lock.
  mkdirSync(file());
  const unsaved = createUnsaved();
  const { getSecret, onFound } = start(true, unsaved);
  const told = vi.fn();
  onFound(told);
  expect([getSecret('hosted:token'), unsaved.saveNow(), told.mock.calls.length]).toEqual([null, false, 0]);
  rmSync(file(), { recursive: true });
  renameSync(`${file()}.held`, file());
  // `getSecret` loads the file but tells nobody; the listener is called when `saveNow` runs the
  // noted `find`.
  expect([getSecret('hosted:token'), unsaved.saveNow(), told.mock.calls.length]).toEqual(['ada', true, 1]);
});

test('a secret that did not reach the disk is not stored, and one that was removed stays so', () => {
  const { setSecret, getSecret, clearSecret } = start();
  setSecret('hosted:token', 'ada');
  // No file can take a folder's place.
  rmSync(file());
  mkdirSync(join(file(), 'full'), { recursive: true });
  // With `ada` in memory nothing is set aside. The write fails before `held` is replaced, so the
  // old value goes on counting.
  expect(setSecret('hosted:token', 'ben')).toBe(false);
  expect(getSecret('hosted:token')).toBe('ada');
  clearSecret('hosted:token');
  expect(getSecret('hosted:token')).toBeNull();
});

test('a secret asked for too early is noted', () => {
  start(false).getSecret('hosted:token');
  expect(readFileSync(join(dataFolder, 'startup.log'), 'utf8')).toContain(
    'read before the app was ready: the hosted:token secret',
  );
});
