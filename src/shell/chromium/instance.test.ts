/*
 * Plays holder and later launch in one process, over real sockets: launches compete when they
 * share a folder, and understand each other when they share a key.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { temporaryFolder } from '../../../test/support/storage';
import { takeLock } from './instance';
import { createSecrets } from './secrets';

function program() {
  const { dataFolder: folder, remove } = temporaryFolder();
  onTestFinished(remove);
  const secrets = createSecrets(() => `${folder}/key`);
  const onLaunch = vi.fn(() => true);
  return { folder, secrets, onLaunch, args: [] };
}

it('gives the lock to the first launch, which hears of the others', async () => {
  const first = program();
  expect(await takeLock(first)).toBe(true);
  expect(await takeLock({ ...first, args: ['tovrin://g/ÄB12'] })).toBe(false);
  expect(first.onLaunch).toHaveBeenCalledExactlyOnceWith(['tovrin://g/ÄB12']);
  // Another folder hashes to another address, so this lock is free while the first is still held.
  expect(await takeLock(program())).toBe(true);
});

it('gives up on an instance that does not answer', async () => {
  const first = program();
  // The holder then leaves the socket open without a word, so the second launch waits out its 100
  // ms.
  first.onLaunch.mockReturnValue(false);
  await takeLock(first);
  expect(await takeLock(first, 100)).toBe(false);
});

it('hears nobody who cannot read its key', async () => {
  const first = program();
  await takeLock(first);
  // Same folder, other key: the holder fails to read the message and drops the socket, which
  // counts as gone, so the launch retries until its 100 ms are over.
  expect(await takeLock({ ...first, secrets: program().secrets }, 100)).toBe(false);
  expect(first.onLaunch).not.toHaveBeenCalled();
});
