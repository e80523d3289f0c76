/*
 * Exercises documents on a real temporary folder, from plain restarts to failing disks and changes
 * of user. Each `start()` builds a new storage over the same folder and secrets, so reading
 * through a second one shows what reached the disk rather than what the first holds in memory.
 * Failures come in two kinds: `secrets.works = false` makes stored content unreadable, and a
 * folder placed where a file should go makes the disk refuse.
 */
import { existsSync, mkdirSync, readFileSync, rmdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { startStorage, temporaryFolder, testSecrets } from '../../../test/support/storage';
import { finite, record } from '../../shared/read';
import type { DocumentKind } from './document';

interface Count {
  n: number;
}

const count: DocumentKind<Count> = {
  file: 'count.json',
  scoped: true,
  empty: () => ({ n: 0 }),
  // The spread comes first so that unknown fields survive, and `n` then replaces the stored value
  // with a checked one.
  clean: (stored) => ({ ...record(stored), n: finite(record(stored).n, 0) }),
};

let folder: ReturnType<typeof temporaryFolder>;
/**
 * Shared by all starts of a test, so that a later one can read what an earlier one wrote.
 */
let secrets: ReturnType<typeof testSecrets>;

beforeEach(() => {
  folder = temporaryFolder();
  secrets = testSecrets();
});
afterEach(() => folder.remove());

const start = (identity: string | null = null) => startStorage({ dataFolder: folder.dataFolder, secrets, identity });
const guestFile = (): string => join(folder.dataFolder, 'profiles', 'guest', 'count.json');

test('what was written is there after a restart, with the fields of a newer version', () => {
  const document = start().open(count);
  expect(document.read()).toEqual({ n: 0 });
  expect(document.write({ n: 1, later: 'kept' } as Count)).toBe(true);
  expect(start().open(count).read()).toEqual({ n: 1, later: 'kept' });
  document.remove();
  expect(document.read()).toEqual({ n: 0 });
  expect(start().open(count).read()).toEqual({ n: 0 });
});

test('a document that cannot be read now is never written over, and comes back when it can', () => {
  start().open(count).write({ n: 1 });
  const stored = readFileSync(guestFile(), 'utf8');
  secrets.works = false;
  const document = start().open(count);
  expect(() => document.readNow()).toThrow();
  expect(document.read()).toEqual({ n: 0 });
  // False means not saved, yet the value is in force for this run: the next read gives 5.
  expect(document.write({ n: 5 })).toBe(false);
  expect(document.read()).toEqual({ n: 5 });
  document.remove();
  expect(readFileSync(guestFile(), 'utf8')).toBe(stored);

  secrets.works = true;
  // Neither the refused 5 nor the removal is carried out later; the stored value is back.
  expect(document.readNow()).toEqual({ n: 1 });
  expect(document.write({ n: 2 })).toBe(true);
});

test('of a document that cannot be read now, only changes would be lost', () => {
  start().open(count).write({ n: 1 });
  secrets.works = false;
  const { open, unsaved } = start();
  const document = open(count);
  // Nothing can be saved, but nothing was changed either, so quitting would lose nothing.
  expect([document.read(), unsaved.saveNow(), unsaved.wouldLose()]).toEqual([{ n: 0 }, false, false]);
  document.change(({ n }) => ({ n: n + 1 }));
  expect(unsaved.wouldLose()).toBe(true);
  secrets.works = true;
  // The change is a function, so it is applied again to the stored value once that is readable: 1
  // + 1, not the 0 + 1 that was in force. `wouldLose` is already false before any read.
  expect([unsaved.wouldLose(), document.read()]).toEqual([false, { n: 2 }]);
});

test('a first write finds out what it would replace', () => {
  start().open(count).write({ n: 1 });
  secrets.works = false;
  // No read came before, so the write itself has to discover that the existing file is unreadable.
  expect(start().open(count).write({ n: 5 })).toBe(false);
  secrets.works = true;
  expect(start().open(count).write({ n: 2 })).toBe(true);
  writeFileSync(guestFile(), 'damaged');
  // The damaged file held 2; what comes back is the value before the last write.
  expect(start().open(count).read()).toEqual({ n: 1 });
});

test('a document that its cleaning cannot take is not written over', () => {
  start().open(count).write({ n: 1 });
  const clean = (): never => {
    throw new TypeError('unexpected');
  };
  const document = start().open({ ...count, clean });
  expect(document.read()).toEqual({ n: 0 });
  expect(document.write({ n: 2 })).toBe(false);
  expect(start().open(count).read()).toEqual({ n: 1 });
});

describe('what the disk refuses', () => {
  const onDisk = () => start().open(count).read().n;
  // A folder in the place of the temporary file makes writes fail while the document stays
  // readable. `recursive` also creates the profile's folder when nothing has been written yet.
  const lock = () => mkdirSync(`${guestFile()}.tmp`, { recursive: true });
  const unlock = () => rmdirSync(`${guestFile()}.tmp`);
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  test('is in force, told, and tried again until it is saved', () => {
    const { open, unsaved } = start();
    const told: boolean[] = [];
    unsaved.onUnsaved((now) => told.push(now));
    const document = open(count);
    document.write({ n: 1 });
    lock();
    expect(document.write({ n: 2 })).toBe(false);
    expect(document.write({ n: 3 })).toBe(false);
    // Two refusals in a row are not told at once; the listener hears only when the trouble lasts.
    expect([document.read().n, onDisk(), told]).toEqual([3, 1, []]);
    vi.advanceTimersByTime(30_000);
    expect([onDisk(), told, unsaved.saveNow()]).toEqual([1, [true], false]);
    unlock();
    vi.advanceTimersByTime(3000);
    // The retry saves the latest value, 3; the refused 2 is not written after it.
    expect([onDisk(), told, unsaved.saveNow()]).toEqual([3, [true, false], true]);
    // A moment's lock is no news.
    lock();
    document.write({ n: 4 });
    unlock();
    document.write({ n: 5 });
    vi.advanceTimersByTime(3000);
    // The write of 5 settles the refused 4. Letting the time pass shows that no retry puts the 4
    // back and that nobody is told.
    expect([onDisk(), told]).toEqual([5, [true, false]]);
  });

  test('is deleted as soon as it can be', () => {
    const { open, unsaved } = start();
    const document = open(count);
    document.write({ n: 1 });
    const stored = readFileSync(guestFile());
    rmSync(guestFile());
    // A folder under the document's own name cannot be deleted as a file, so the removal stays
    // pending while reads already give the empty value.
    mkdirSync(guestFile());
    document.remove();
    expect([document.read().n, unsaved.saveNow()]).toEqual([0, false]);
    rmdirSync(guestFile());
    writeFileSync(guestFile(), stored);
    // The old content is back on disk, and the pending removal still deletes it.
    expect([unsaved.saveNow(), existsSync(guestFile())]).toEqual([true, false]);
  });

  test('is saved for a user who has gone, and there for one who comes back before it is', () => {
    const program = start('ada@example.org');
    const { scope, unsaved } = program;
    // Taken while she is the current user, because the path depends on the scope.
    const adas = scope.resolve('count.json');
    const ada = () => start('ada@example.org').open(count).read().n;
    const told: boolean[] = [];
    unsaved.onUnsaved((now) => told.push(now));
    const change = (identity: string | null) => {
      scope.switchScope(identity, identity !== null);
      // Without this, writes by pages would be refused after the switch.
      scope.markScopeReady();
    };
    const document = program.open(count);
    document.write({ n: 1 });
    mkdirSync(`${adas}.tmp`);
    document.write({ n: 2 });
    change(null);
    vi.advanceTimersByTime(3000);
    // The guest's write succeeds because only her file is blocked. Her disk still has 1, and the
    // listener is told although she has gone.
    expect([document.read().n, document.write({ n: 10 }), ada(), told]).toEqual([0, true, 1, [true]]);
    change('ada@example.org');
    // This 2 comes from memory, as the disk still has 1.
    expect(document.read().n).toBe(2);
    document.write({ n: 3 });
    change(null);
    rmdirSync(`${adas}.tmp`);
    vi.advanceTimersByTime(3000);
    // Her 3 replaced the waiting 2 and was saved while the guest was current, leaving the guest's
    // 10 alone.
    expect([document.read().n, ada(), onDisk(), told]).toEqual([10, 3, 10, [true, false]]);
    change('ada@example.org');
    expect(document.read().n).toBe(3);
  });

  test('goes with a guest who signs in', () => {
    // The name matters: this document moves to the account at sign-in, whereas `count.json` stays
    // with the guest.
    const tasks = { ...count, file: 'tovrin-tasks.json' };
    const { open, scope, unsaved } = start();
    const document = open(tasks);
    document.write({ n: 1 });
    mkdirSync(`${scope.resolve(tasks.file)}.tmp`);
    document.write({ n: 2 });
    scope.switchScope('ada@example.org', true);
    // The unsaved 2 moves along, not the 1 on disk, and can be saved because only the guest's path
    // is blocked.
    expect([document.read().n, unsaved.saveNow()]).toEqual([2, true]);
    expect([start('ada@example.org').open(tasks).read().n, start().open(tasks).read().n]).toEqual([2, 0]);
  });

  test('was changed before it could be read, and its user has gone: it is saved for them', () => {
    start('ada@example.org').open(count).write({ n: 1 });
    secrets.works = false;
    const { open, scope, unsaved } = start('ada@example.org');
    const document = open(count);
    const heard: boolean[] = [];
    const add = ({ n }: Count, isOwn: boolean) => {
      heard.push(isOwn);
      return { n: n + 5 };
    };
    document.change(add);
    scope.switchScope(null, false);
    expect([document.read().n, unsaved.saveNow()]).toEqual([0, false]);
    scope.switchScope('ada@example.org', true);
    // Her change still waits, for now counted from the empty value: 0 + 5.
    expect(document.read().n).toBe(5);
    // The scope was not marked ready after the switch, so the change is made as "owner".
    document.change(add, 'owner');
    scope.switchScope(null, false);
    secrets.works = true;
    // Both changes are applied to the stored value: 1 + 5 + 5 = 11. Saving the 10 computed without
    // it would have lost the 1.
    expect([unsaved.saveNow(), document.read().n, start('ada@example.org').open(count).read().n]).toEqual([
      true,
      0,
      11,
    ]);
    expect(heard).not.toContain(true);
  });

  test('is saved for its own user, and not once it is forgotten', () => {
    const { open, unsaved, scope } = start();
    const document = open(count);
    lock();
    document.write({ n: 1 });
    document.drop();
    unlock();
    // True because nothing is left to save: `drop` gave up the refused value, and the disk stays
    // empty.
    expect([unsaved.saveNow(), onDisk()]).toEqual([true, 0]);
    lock();
    document.write({ n: 2 });
    unlock();
    scope.switchScope('ada@example.org', true);
    vi.advanceTimersByTime(3000);
    // The 2 was written as guest, so it is saved there and does not leak into the account that is
    // current by then.
    expect([onDisk(), start('ada@example.org').open(count).read().n]).toEqual([2, 0]);
  });
});

test('each user has their own document, and pages cannot write while a change of user settles', () => {
  const { scope, open } = start();
  const document = open(count);
  const shared = open({ ...count, file: 'shared.json', scoped: false });
  document.write({ n: 1 });
  scope.switchScope('ada@example.org', true);

  expect(document.read()).toEqual({ n: 0 });
  expect(document.write({ n: 10 })).toBe(false);
  // Unlike a write that the disk refuses, one refused during a change of user is not in force
  // either.
  expect(document.read()).toEqual({ n: 0 });
  expect(shared.write({ n: 7 })).toBe(true);
  expect(document.write({ n: 20 }, 'owner')).toBe(true);
  // The owner's write does not open the document to others; only `markScopeReady` does.
  expect(document.write({ n: 30 })).toBe(false);
  scope.markScopeReady();
  expect(document.write({ n: document.read().n + 1 })).toBe(true);

  scope.switchScope(null, false);
  expect(document.read()).toEqual({ n: 1 });
  expect(shared.read()).toEqual({ n: 7 });
  // The owner's 20 plus the 1 added after the change had settled.
  expect(start('ada@example.org').open(count).read()).toEqual({ n: 21 });
});

test('what was read before the user was known does not reach the documents of the user', () => {
  start('ada@example.org').open(count).write({ n: 1 });
  const { app, open } = start('ada@example.org');
  // Until the app is ready the user is not known, and a read gives the empty value.
  app.isReady = false;
  const document = open(count);
  expect(document.read()).toEqual({ n: 0 });
  app.isReady = true;
  // The early empty value was not kept; otherwise it would hide the stored 1 and a later write
  // could replace it.
  expect(document.read()).toEqual({ n: 1 });
  expect(existsSync(guestFile())).toBe(false);
});
