/*
 * Runs a table of thrown values through the three readers of a failure: its status, its kind and
 * the sentence for the user. The expected sentences come from the same English catalogue that the
 * translator uses, so new wording there does not break a row.
 */
import { expect, test } from 'vitest';
import { start } from '../../../../i18n/en/start';
import { translator } from '../../../../i18n/translate';
import { apiErrorKind, apiErrorStatus, apiErrorText } from './apiError';

const t = translator('en', start);
/**
 * Electron puts such words before the message when a call to the main process fails; the rows that
 * use it expect them gone from the text.
 */
const REMOTE = "Error invoking remote method 'friends:list': ";

// Status 429 or 503 beats the detail, even a key that has a text, while a 404 shows its own. A
// prefix that does not fit exactly, with two digits or in small letters, counts as status 0 and
// stays in the text.
test.each<[thrown: unknown, status: number, kind: string, text: string]>([
  ['HTTP429::I18N::error.signInFriends', 429, 'rate', start['error.rate']],
  ['HTTP503::Down for the night', 503, 'server', start['error.server']],
  ['HTTP404::I18N::error.signInGroups', 404, 'notfound', start['error.signInGroups']],
  [new Error(`${REMOTE}Error: HTTP404::Gone`), 404, 'notfound', 'Gone'],
  ['Uncaught Error: HTTP422:: name@@Too long\nby far ', 422, 'other', 'Too long\nby far'],
  ['HTTP422::code@@I18N::error.signInFriends', 422, 'other', start['error.signInFriends']],
  ['HTTP422::code@@ ', 422, 'other', start['error.generic']],
  ['HTTP400::upstream: socket hang up', 400, 'other', start['error.network']],
  // A text that only a newer version knows.
  ['HTTP403::I18N::groups.error.tooQuick', 403, 'other', start['error.generic']],
  ['I18N::error.signInFriends', 0, 'other', start['error.signInFriends']],
  ['I18N::error. signInFriends', 0, 'other', 'I18N::error. signInFriends'],
  ['HTTP42::Short', 0, 'other', 'HTTP42::Short'],
  ['http404::Small', 0, 'other', 'http404::Small'],
  [new TypeError('fetch failed'), 0, 'other', start['error.network']],
  ['terminated', 0, 'other', start['error.network']],
  [`${REMOTE}Error: net::ERR_INTERNET_DISCONNECTED`, 0, 'other', start['error.network']],
  [{ message: 'Not an error' }, 0, 'other', start['error.generic']],
])('%j is told to the user', (thrown, status, kind, text) => {
  // Compared as one array, so that a row that fails shows all three answers together.
  expect([apiErrorStatus(thrown), apiErrorKind(thrown), apiErrorText(t, thrown)]).toEqual([status, kind, text]);
});
