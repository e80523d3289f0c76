/*
 * Drives the cached reads with real documents in a temporary folder, stopped time and reads that
 * the tests supply. `start` joins storage, a switch for the rate limit and the signed-in identity,
 * and hands out shortcuts for a list kept on the disk and for keys kept in memory alone. The tests
 * follow an answer through its ages: fresh, too old, forgotten, overtaken while under way, and
 * left behind by a change of user.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startStorage, temporaryFolder } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import { createCachedReads } from './cachedReads';

const ADA = 'ada@example.org';
const BEN = 'ben@example.org';
const offline = new Error('fetch failed');

let dataFolder: string;
beforeEach(() => {
  // Ages are counted with `Date.now()`, so they grow here just as far as a test advances the
  // clock.
  stopTime();
  const folder = temporaryFolder();
  onTestFinished(folder.remove);
  ({ dataFolder } = folder);
});

/** Starts with Ada signed in; starting again is a restart. */
function start() {
  const storage = startStorage({ dataFolder, identity: ADA });
  let blocked = false;
  let signedInAs = ADA;
  const reads = createCachedReads({
    ...storage,
    rateLimits: { rateBlocked: () => blocked },
    // False between `signIn` and `become`, when the identity has changed but the documents are
    // still those of the user before.
    ownsDocuments: () => storage.scope.scopeMatches(signedInAs, true),
  });
  return {
    ...reads,
    /** The documents follow when `become` is called. */
    signIn(identity: string) {
      signedInAs = identity;
    },
    become(identity: string) {
      signedInAs = identity;
      // The change of scope makes the reads forget what they hold in memory and what is under way.
      storage.scope.switchScope(identity, true);
      storage.scope.markScopeReady();
    },
    coolDown() {
      blocked = true;
    },
    friends: (read: () => Promise<unknown>) => reads.cachedRead('friends', 45_000, read, 'friends'),
    skies: (id: number, read: () => Promise<unknown>) => reads.cachedRead(`skies:${id}`, 300_000, read),
  };
}

const answer = (value: unknown) => async () => value;
const fail = (message: string) => async () => {
  throw new Error(message);
};

/** A read that ends when the test says so. */
function slowly() {
  // Placeholders until the promise below is made. Its executor runs at once, so the real functions
  // are in place before the return.
  let resolve = (_value: unknown) => {};
  let reject = (_error: Error) => {};
  const answered = new Promise((yes, no) => {
    resolve = yes;
    reject = no;
  });
  return { read: () => answered, resolve, reject };
}

test('one request serves everybody who asks, until its answer is too old', async () => {
  const { friends } = start();
  const read = vi.fn(answer(['Ben']));
  // The first call enters its read under the key before it waits for anything, so the second finds
  // it and joins.
  expect(await Promise.all([friends(read), friends(read)])).toEqual([['Ben'], ['Ben']]);
  vi.advanceTimersByTime(44_999);
  await friends(read);
  expect(read).toHaveBeenCalledTimes(1);
  // The age is now exactly 45,000 ms, and an answer is fresh only while its age is below that.
  vi.advanceTimersByTime(1);
  await friends(read);
  expect(read).toHaveBeenCalledTimes(2);
});

test('without the service the last answer counts, also after a restart; a refusal is passed on', async () => {
  await start().friends(answer(['Ben']));
  // The new start has nothing in memory, so `Ben` comes from the document. `skies` keeps nothing
  // there and has no answer to fall back on.
  const { friends, skies } = start();
  expect(await friends(fail('fetch failed'))).toEqual(['Ben']);
  for (const refusal of ['HTTP500::', 'HTTP429::Easy there', 'I18N::error.signInFriends']) {
    await expect(friends(fail(refusal))).rejects.toThrow(refusal);
  }
  await expect(skies(1, fail('fetch failed'))).rejects.toThrow('fetch failed');
});

test('while the service rests, an old answer comes without a request', async () => {
  const { friends, skies, coolDown } = start();
  await friends(answer(['Ben']));
  vi.advanceTimersByTime(60_000);
  coolDown();
  const read = vi.fn(fail('HTTP429::Easy there'));
  expect(await friends(read)).toEqual(['Ben']);
  expect(read).not.toHaveBeenCalled();
  // With no older answer to give, the request is made even while the service rests, and its
  // refusal reaches the caller.
  await expect(skies(1, read)).rejects.toThrow('HTTP429');
});

test('what was forgotten is read again, and an answer under way is not remembered', async () => {
  const { friends, skies, invalidateCache } = start();
  await Promise.all([friends(answer('old')), skies(1, answer('old'))]);
  const late = slowly();
  const reading = skies(12, late.read);
  // The colon makes `skies:` cover both `skies:1`, already remembered, and `skies:12`, still under
  // way. `friends` is not named and keeps its old answer.
  invalidateCache(['skies:', 'groups']);
  late.resolve('old');
  expect(await reading).toBe('old');
  expect(await skies(1, answer('new'))).toBe('new');
  expect(await skies(12, answer('new'))).toBe('new');
  expect(await friends(answer('new'))).toBe('old');
});

test.each([
  ['signing out', ({ clearCache }: ReturnType<typeof start>) => clearCache()],
  ['another user', ({ become }: ReturnType<typeof start>) => become(BEN)],
])('%s leaves nothing behind, and late answers reach only who asked', async (_, change) => {
  const program = start();
  const { friends } = program;
  await friends(answer(['Ben']));
  // Past the 45 seconds, so that the next call for `friends` really starts a read and does not
  // take the fresh answer.
  vi.advanceTimersByTime(60_000);
  const late = slowly();
  const later = slowly();
  const reading = [friends(late.read), program.cachedRead('groups', 1, later.read, 'groups')];
  change(program);
  late.resolve(['Cleo']);
  expect(await reading[0]).toEqual(['Cleo']);
  await expect(friends(fail('fetch failed'))).rejects.toThrow('fetch failed');

  // The late failure of one user is not answered with what another has.
  await program.cachedRead('groups', 1, answer(['theirs']), 'groups');
  // By now `groups` holds `theirs`. The failed read began under an earlier count of users, so it
  // passes on its own error and not that list.
  later.reject(offline);
  await expect(reading[1]).rejects.toBe(offline);
});

test('each user has their own last answers', async () => {
  const { friends, become } = start();
  await friends(answer(['Ben']));
  become(BEN);
  await friends(answer(['Ada']));
  become(ADA);
  expect(await friends(fail('fetch failed'))).toEqual(['Ben']);
});

test('until the documents follow a sign-in, its lists stay in memory, and those of before stay unread', async () => {
  const { friends, signIn, invalidateCache, become } = start();
  await friends(answer(['Ben']));
  // This empties the memory but leaves the document, so the next failure shows whether Ada's list
  // on the disk is kept from Ben.
  invalidateCache(['friends']);
  signIn(BEN);
  await expect(friends(fail('fetch failed'))).rejects.toThrow('fetch failed');
  // Remembered in memory alone, as the documents are not yet Ben's. That is why it is gone after
  // `become`, and why Ada's list is intact at the end.
  await friends(answer(['Ada']));
  become(BEN);
  await expect(friends(fail('fetch failed'))).rejects.toThrow('fetch failed');
  become(ADA);
  expect(await friends(fail('fetch failed'))).toEqual(['Ben']);
});
