/*
 * Plays account deletion through from start to end: a test begins with a user signed in, calls the
 * program by name through `ask`, and bends the test service with `fail` or `hold` before the call
 * in question. The checks look at both sides, at what the program reports and at what the service
 * has stored.
 */
import { expect, test, vi } from 'vitest';
import type { Fault } from '../../../test/service/faults';
import { reply } from '../../../test/service/router';
import { startSignedIn } from '../../../test/support/account';

test('an account is deleted after a code, which signs out, and can be taken back on another device', async () => {
  const { service, ada, signIn, ask } = await startSignedIn();
  expect(await ask('deleteAccountCode')).toEqual({ ok: true, channel: 'email', expiresInMinutes: 10 });
  expect(await ask('deleteAccount', 'x')).toMatchObject({
    ok: false,
    reason: 'codeWrong',
    message: 'That code is wrong.',
    account: { signedIn: true },
  });
  // The blanks around the code stand for a careless paste; the handler trims them before the code
  // is sent.
  const deleted = await ask('deleteAccount', ` ${service.letters.codeFor(ada.email)} `);
  const scheduledFor = service.account.of(ada).deletionAt;
  expect(deleted).toMatchObject({ ok: true, scheduledFor, graceDays: 30, account: { signedIn: false, email: '' } });
  await vi.waitFor(() => expect(service.people.sessions.size).toBe(0));

  expect(await signIn()).toMatchObject({
    account: { scheduledForDeletionAt: scheduledFor },
  });
  // Cut before the service reads the request, the deletion stays due. Cut before it answers, the
  // deletion is already off, and the program has to find that out without the answer.
  const healed = service.fail('POST /api/me/cancel-deletion', { cut: 'before-reading' });
  expect(await ask('cancelDeletion')).toMatchObject({ scheduledForDeletionAt: scheduledFor });
  healed();
  service.fail('POST /api/me/cancel-deletion', { cut: 'before-answering' });
  expect(await ask('cancelDeletion')).toMatchObject({ signedIn: true, scheduledForDeletionAt: null });
});

test('a deletion that is confirmed late does not sign out whoever came after', async () => {
  const { service, ada, ben, signIn, ask } = await startSignedIn();
  await ask('deleteAccountCode');
  const answer = service.hold('POST /api/account/delete');
  const deleting = ask('deleteAccount', service.letters.codeFor(ada.email));
  // The service has scheduled the deletion while its answer is held, which leaves a gap for Ben to
  // sign in.
  await vi.waitFor(() => expect(service.account.of(ada).deletionAt).not.toBeNull());
  await signIn(ben);
  answer();
  expect(await deleting).toMatchObject({ ok: true, account: { signedIn: true, email: ben.email } });
  expect(service.people.devicesOf(ben)).toHaveLength(1);
});

/**
 * The blank message is dropped on the way, and `toEqual` takes an undefined `message` as absent,
 * so most rows need not name one.
 */
const said = (status: number, body: object = {}): Fault => ({ answer: reply(status, { message: ' ', ...body }) });

// The rows pin the order of the checks: a 404 or 401 wins over `code_wrong`, and `code_wrong` wins
// over the plain 429. `toString` must not be found as an inherited property, and a 201 is no
// success here.
test.each<[Fault, object]>([
  [
    said(404, { code: 'code_wrong' }),
    { reason: 'unavailable', websiteUrl: expect.stringMatching(/^http.*\d\/dashboard\/settings\?tab=security$/) },
  ],
  [said(401, { code: 'code_wrong' }), { reason: 'signedOut' }],
  [said(429, { code: 'code_wrong', message: 'Wrong.' }), { reason: 'codeWrong', message: 'Wrong.' }],
  [said(422, { code: 'no_verified_contact' }), { reason: 'noContact' }],
  [said(422, { code: 'toString' }), { reason: 'unknown' }],
  [said(429), { reason: 'throttled' }],
  [said(500), { reason: 'server' }],
  [said(201, { ok: true }), { reason: 'unknown' }],
  [said(200, { ok: 'true', code: 'code_wrong' }), { reason: 'server' }],
  [{ cut: 'before-answering' }, { reason: 'network' }],
])('a deletion answered with %j is refused: %j', async (fault, refusal) => {
  const { service, ask } = await startSignedIn();
  service.fail('POST /api/account/delete/code', fault);
  service.fail('POST /api/account/delete', fault);
  expect(await ask('deleteAccountCode')).toEqual({ ok: false, ...refusal });
  const { account, ...confirmed } = await ask('deleteAccount', '1');
  expect(confirmed).toEqual({ ok: false, ...refusal });
  expect(account.signedIn).toBe(true);
});

test('what the service leaves out has a sound value, but a deletion without a date is none', async () => {
  const { service, ask } = await startSignedIn();
  service.fail('POST /api/account/delete/code', said(200, { ok: true, channel: 'pigeon', expiresInMinutes: 0 }));
  expect(await ask('deleteAccountCode')).toEqual({ ok: true, channel: 'email', expiresInMinutes: 15 });
  // `Date.parse('soon')` is NaN, so even a 200 with `ok: true` is refused as `server`, and nobody
  // is signed out.
  const healed = service.fail('POST /api/account/delete', said(200, { ok: true, scheduledFor: 'soon' }));
  expect(await ask('deleteAccount', '1')).toMatchObject({ reason: 'server', account: { signedIn: true } });
  healed();
  service.fail(
    'POST /api/account/delete',
    said(200, { ok: true, scheduledFor: '2027-01-01T00:00:00Z', graceDays: -1 }),
  );
  expect(await ask('deleteAccount', '1')).toMatchObject({ ok: true, graceDays: 30 });
});
