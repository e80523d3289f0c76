import { afterEach, beforeEach, expect, test } from 'vitest';
import { startStorage, temporaryFolder, testSecrets } from '../../../test/support/storage';
import { createLedger } from './ledger';

let folder: ReturnType<typeof temporaryFolder>;
let secrets: ReturnType<typeof testSecrets>;

beforeEach(() => {
  folder = temporaryFolder();
  secrets = testSecrets();
});
afterEach(() => folder.remove());

function start(identity: string | null = null) {
  const storage = startStorage({ ...folder, secrets, identity });
  return { ...storage, ledger: createLedger({ ...storage, openDocument: storage.open }) };
}

const edit = (key: string, seq: number) => ({ edits: { set: { tasks: { [key]: seq } } } });

test('an edit outlives the program; pages cannot change the ledger of a user who is only arriving', () => {
  const { ledger, scope } = start('ada@example.org');
  ledger.update(edit('a', 1));
  expect(start('ada@example.org').ledger.load().edits.entries).toEqual({ tasks: { a: 1 } });

  scope.switchScope('bob@example.org', true);
  ledger.update(edit('b', 2));
  expect(ledger.load().edits.entries).toEqual({});
  scope.markScopeReady();
  ledger.update(edit('c', 3));
  expect(start('bob@example.org').ledger.load().edits.entries).toEqual({ tasks: { c: 3 } });
});

test('edits made while the file could not be read join those in it', () => {
  start().ledger.update(edit('a', 1));
  secrets.works = false;
  const { ledger } = start();
  ledger.update(edit('b', 2));
  expect(ledger.load().edits.entries).toEqual({ tasks: { b: 2 } });
  secrets.works = true;
  expect(ledger.load().edits.entries).toEqual({ tasks: { a: 1, b: 2 } });
  ledger.update(edit('c', 3));
  expect(start().ledger.load().edits.entries).toEqual({ tasks: { a: 1, b: 2, c: 3 } });
});

test('the answer to a push settles the ledger that it left from', () => {
  const { ledger, scope } = start('ada@example.org');
  ledger.update(edit('a', 12));
  ledger.update({ pushes: { add: { id: 'one', seq: 12 } } });
  const settle = ledger.updateLater();
  scope.switchScope('bob@example.org', true);
  ledger.load();
  scope.markScopeReady();
  ledger.update(edit('b', 5));
  settle({ edits: { clearUpTo: 12 } });
  expect(ledger.load()).toMatchObject({ edits: { seq: 5, entries: { tasks: { b: 5 } } } });

  scope.switchScope('ada@example.org', true);
  expect(ledger.load()).toMatchObject({ edits: { cleared: 12, entries: {} }, pushes: [] });
  // Back with the user, it need not wait for the page.
  settle({ edits: { clearUpTo: 13 } });
  expect(start('ada@example.org').ledger.load().edits.cleared).toBe(13);
});
