import { expect, test } from 'vitest';
import { listeners } from '../../lib/listeners';
import { createMarks } from './since';

test('a late answer knows who has come and gone meanwhile', () => {
  const changes = listeners();
  let token: string | null = 'ada';
  const mark = createMarks({ session: { authToken: () => token }, scope: { onScopeChange: changes.add } });
  const since = mark();
  expect([since.sameToken(), since.sameUser()]).toEqual([true, true]);
  token = null;
  expect([since.sameToken(), since.sameUser()]).toEqual([false, true]);

  // The same user came back: what they did in between must not be overwritten.
  token = 'ada';
  changes.call();
  changes.call();
  expect([since.sameToken(), since.sameUser()]).toEqual([true, false]);
  expect(mark().sameUser()).toBe(true);
});
