/*
 * Covers signing in by password, by password and second step, and by a code alone, first against a
 * working service and then against one that refuses, is cut off or is slow. Each test starts its
 * own service with a device that is signed in nowhere. The tables pin down which status leads to
 * which failure code, and whether the user reads the service's words or the app's own.
 */
import { expect, test, vi } from 'vitest';
import type { Fault } from '../../../test/service/faults';
import { reply } from '../../../test/service/router';
import { startDevice } from '../../../test/support/account';
import { startService } from '../../../test/support/service';

const NO_MATCH = 'Those credentials did not match.';
const WRONG_CODE = 'That code is incorrect or expired.';
const INCOMPLETE = 'Could not complete sign-in.';

async function start() {
  const service = await startService();
  return { service, ada: service.people.ada, ...startDevice(service) };
}

test('a password brings a token for this device', async () => {
  const { service, ada, ask } = await start();
  expect(await ask('signIn', ` ${ada.email} `, ada.password)).toMatchObject({
    ok: true,
    message: 'Signed in.',
    account: { signedIn: true, email: ada.email, usedDesktopBefore: false },
  });
  const [request] = service.received('POST /api/auth/token');
  // `toEqual` allows no further fields, and the e-mail has lost the spaces it was typed with.
  expect(request?.body).toEqual({
    email: ada.email,
    password: ada.password,
    device_name: expect.stringMatching(/./),
    platform: 'mac',
  });
  expect(request?.headers.has('authorization')).toBe(false);
  expect(await ask('signIn', ada.email, ada.password)).toMatchObject({ account: { usedDesktopBefore: true } });
});

test('where a second step is wanted, the password alone signs nobody in', async () => {
  const { service, ada, ask } = await start();
  // Set at the service: the phone gives a second channel, and `secondStep` makes the password
  // insufficient.
  Object.assign(service.account.of(ada), { phone: '912', secondStep: 'email' });
  const credentials = [ada.email, ada.password];
  const wanted = { ok: false, message: '', twoFactorRequired: true, channel: 'email', channels: ['email', 'phone'] };
  const asked = await ask('signIn', ...credentials);
  expect(asked).toMatchObject({ ...wanted, account: { signedIn: false } });
  // A wanted second step is no failure, and the missing `code` tells the two apart.
  // `toMatchObject` would not notice one that was there.
  expect(asked).not.toHaveProperty('code');
  // A code of blanks counts as none, so the service is asked with the password alone and wants the
  // second step again.
  expect(await ask('verifyTwoFactor', ...credentials, '  ')).toMatchObject(wanted);
  expect(await ask('resendTwoFactor', ...credentials, 'phone')).toMatchObject({ ...wanted, channel: 'phone' });
  expect(await ask('verifyTwoFactor', ...credentials, '1')).toMatchObject({
    code: 'otp',
    message: 'That code is wrong.',
  });
  // The code is the one sent to the phone, since the resend above chose that channel.
  expect(await ask('verifyTwoFactor', ...credentials, ` ${service.letters.codeFor('912')} `)).toMatchObject({
    ok: true,
  });
});

test('a code alone signs in, by e-mail or by phone', async () => {
  const { service, ada, ask } = await start();
  service.account.of(ada).phone = '912';
  expect(await ask('requestEmailOtp', ada.email)).toEqual({ ok: true });
  expect(await ask('verifyEmailOtp', ada.email, service.letters.codeFor(ada.email))).toMatchObject({
    ok: true,
    account: { email: ada.email },
  });
  expect(await ask('requestPhoneOtp', ' 912', 'PT')).toEqual({ ok: true });
  expect(await ask('verifyPhoneOtp', '912', service.letters.codeFor('912'), 'PT')).toMatchObject({ ok: true });
  expect(service.received('POST /api/auth/otp/phone/verify')[0]?.body).toMatchObject({
    phone: '912',
    phone_country: 'PT',
  });
});

/**
 * Each pair joins the name of a call to the route it uses, so that a row can make that route fail
 * and then make the call.
 */
const PASSWORD = ['signIn', 'POST /api/auth/token'] as const;
const SECOND_STEP = ['verifyTwoFactor', 'POST /api/auth/token/2fa'] as const;
const RESEND = ['resendTwoFactor', 'POST /api/auth/token/2fa/resend'] as const;
const MAILED_CODE = ['verifyEmailOtp', 'POST /api/auth/otp/email/verify'] as const;

/**
 * Every text differs, so a message shows where it was taken from: 'Said.' is the general one,
 * 'Code.' the first error of the field `code`.
 */
const said = { message: 'Said.', errors: { email: ['First.'], code: ['Code.', 'More.'] } };
const refused = (status: number, body: unknown = said): Fault => ({ answer: reply(status, body) });

type Way = typeof PASSWORD | typeof SECOND_STEP | typeof RESEND | typeof MAILED_CODE;

// A wrong password gets fixed words whatever the service says, a second step quotes the field
// error, and a code alone quotes the general message. A 409 is 'server' everywhere. With 401 the
// ways part: 'credentials', 'otp' or 'server'. A 200 without a token passes the status checks and
// fails only in `finish`.
test.each<[Way, Fault, string, string]>([
  [PASSWORD, refused(401), 'credentials', NO_MATCH],
  [PASSWORD, refused(422), 'credentials', NO_MATCH],
  [PASSWORD, refused(409), 'server', INCOMPLETE],
  [PASSWORD, refused(429), 'server', 'Sign-in failed (429).'],
  [PASSWORD, refused(200, {}), 'server', 'No token returned.'],
  [PASSWORD, { cut: 'before-answering' }, 'network', 'fetch failed'],
  [SECOND_STEP, refused(401), 'otp', 'Code.'],
  [SECOND_STEP, refused(422, {}), 'otp', WRONG_CODE],
  [SECOND_STEP, refused(409), 'server', INCOMPLETE],
  [RESEND, refused(401), 'credentials', NO_MATCH],
  [RESEND, refused(409), 'server', 'Could not send a new code (409).'],
  [MAILED_CODE, refused(401), 'server', 'Said.'],
  [MAILED_CODE, refused(409), 'server', INCOMPLETE],
  [MAILED_CODE, refused(422), 'otp', 'Said.'],
  [MAILED_CODE, refused(422, {}), 'otp', WRONG_CODE],
  [MAILED_CODE, refused(429, {}), 'server', INCOMPLETE],
  [MAILED_CODE, refused(200, {}), 'server', INCOMPLETE],
])('%s answered with %j is "%s"', async ([name, path], fault, code, message) => {
  const { service, ask } = await start();
  service.fail(path, fault);
  // All ways get the same three arguments but read them differently: for `verifyEmailOtp` the
  // second is already the code, and for `resendTwoFactor` the third is the channel.
  expect(await ask(name, 'a@example.org', 'secret', '246810')).toMatchObject({
    ok: false,
    code,
    message,
    account: { signedIn: false },
  });
});

test('an answer that takes too long is told as that', async () => {
  const { service, ask } = await start();
  // Made before the spy is set, as afterwards `timeout` would return the mocked value. Every
  // timeout is then this one of 50 ms, well before the answer at 500 ms.
  const soon = AbortSignal.timeout(50);
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(soon);
  service.fail('POST /api/auth/token', { delayMs: 500 });
  expect(await ask('signIn', 'a@example.org', 'secret')).toMatchObject({ ok: false, code: 'timeout' });
});

// A 404 or 422 is reported as ok, so that nobody learns from it whether an address has an account.
// Only 426, 429 and 500 upwards are told as failures, and only 429 passes on the service's words.
test.each<[Fault, object]>([
  [refused(404), { ok: true }],
  [refused(422), { ok: true }],
  [refused(429), { ok: false, message: 'Said.' }],
  [refused(429, {}), { ok: false }],
  [refused(426), { ok: false }],
  [refused(500), { ok: false }],
  [{ cut: 'before-answering' }, { ok: false, code: 'network' }],
])('asking for a code, answered with %j, is %j', async (fault, answer) => {
  const { service, ask } = await start();
  service.fail('POST /api/auth/otp/email/request', fault);
  // `toEqual` ignores undefined fields, so a 429 without a message equals a bare `{ ok: false }`.
  expect(await ask('requestEmailOtp', 'a@example.org')).toEqual(answer);
});
