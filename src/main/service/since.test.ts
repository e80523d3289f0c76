import { expect, test } from 'vitest';
import { listeners } from '../../lib/listeners';
import { createMarks } from './since';

test('a late answer knows who has come and gone meanwhile', () => {
  const changes = listeners();
  let token: string | null = 'ada';
  let owned = true;
  const mark = createMarks({
    session: { authToken: () => token },
    scope: { onScopeChange: changes.add },
    ownsDocuments: () => owned,
  });
  const since = mark();
  expect([since.sameToken(), since.sameUser()]).toEqual([true, true]);
  token = null;
  expect([since.sameToken(), since.sameUser()]).toEqual([false, true]);

  // The same user came back: what they did in between must not be overwritten.
  token = 'ada';
  changes.call();
  changes.call();
  expect([since.sameToken(), since.sameUser(), since.ownDocuments()]).toEqual([true, false, false]);
  expect([mark().sameUser(), mark().ownDocuments()]).toEqual([true, true]);

  // Somebody else has just signed in: these documents are not theirs.
  owned = false;
  expect([mark().sameUser(), mark().ownDocuments()]).toEqual([true, false]);
});
