import { expect, test } from 'vitest';
import type { Fault } from '../../../test/service/faults';
import { reply } from '../../../test/service/router';
import { startDevice } from '../../../test/support/account';
import { startService } from '../../../test/support/service';

const EMAIL = 'dora@example.org';
const dora = { signupToken: 'x', email: EMAIL, firstName: ' Dora ', lastName: '', accepted: true };

async function start() {
  const service = await startService();
  return { service, ...startDevice(service) };
}

test('an address, its code and a name make an account, which is signed in', async () => {
  const { service, ask } = await start();
  expect(await ask('signupRequestEmail', service.people.ada.email)).toMatchObject({ ok: false, code: 'exists' });
  expect(await ask('signupRequestEmail', 'dora')).toEqual({
    ok: false,
    code: 'invalid',
    message: 'This is no e-mail address.',
  });
  expect(await ask('signupRequestEmail', ` ${EMAIL} `)).toEqual({ ok: true });
  expect(await ask('signupVerifyEmail', EMAIL, 'x')).toEqual({ ok: false, code: 'otp' });
  const { signupToken = '' } = await ask('signupVerifyEmail', EMAIL, service.letters.codeFor(EMAIL));

  const newcomer = { ...dora, signupToken };
  // Only a yes is a yes, and without one nothing is sent.
  const before = service.received().length;
  for (const accepted of [false, 'true', 1, undefined]) {
    expect(await ask('signupComplete', { ...newcomer, accepted })).toMatchObject({
      ok: false,
      code: 'unknown',
      signupCode: 'invalid',
      message: 'Confirm that you are 18 or older and accept the Terms and Privacy Policy.',
    });
  }
  expect(service.received()).toHaveLength(before);

  expect(await ask('signupComplete', { ...newcomer, firstName: '7' })).toMatchObject({
    signupCode: 'name',
    message: 'A name has letters.',
  });
  expect(await ask('signupComplete', newcomer)).toMatchObject({
    ok: true,
    message: 'Signed in.',
    account: { signedIn: true, email: EMAIL, firstName: 'Dora', locale: 'en', usedDesktopBefore: false },
  });
  expect(await ask('signupComplete', newcomer)).toMatchObject({ ok: false, signupCode: 'expired' });
});

test('too many wrong codes use the right one up', async () => {
  const { service, ask } = await start();
  await ask('signupRequestEmail', EMAIL);
  for (const _ of [1, 2, 3, 4]) expect(await ask('signupVerifyEmail', EMAIL, 'x')).toMatchObject({ code: 'otp' });
  for (const code of ['x', service.letters.codeFor(EMAIL)]) {
    expect(await ask('signupVerifyEmail', EMAIL, code)).toEqual({ ok: false, code: 'usedUp' });
  }
});

const said = (status: number, body: object = {}): Fault => ({ answer: reply(status, { message: 'Said.', ...body }) });
const named = { errors: { first_name: ['Name.'], signup_token: ['Old.'] } };

test.each<[Fault, object, object, object]>([
  [said(201, { token: 't', signup_token: 't' }), { code: 'unknown' }, { code: 'unknown' }, { signupCode: 'unknown' }],
  [said(200), {}, { code: 'server' }, { signupCode: 'server', code: 'server' }],
  [said(404), { code: 'unavailable' }, { code: 'unavailable' }, { signupCode: 'unavailable', code: 'unknown' }],
  [said(405), { code: 'unavailable' }, { code: 'unavailable' }, { signupCode: 'unavailable' }],
  [said(409), { code: 'unknown' }, { code: 'unknown' }, { signupCode: 'unknown' }],
  [said(422, named), { code: 'invalid', message: 'Said.' }, { code: 'otp' }, { signupCode: 'expired' }],
  [said(422), { code: 'invalid', message: 'Said.' }, { code: 'otp' }, { signupCode: 'invalid', message: 'Said.' }],
  [said(429), { code: 'throttled', message: 'Said.' }, { code: 'throttled' }, { signupCode: 'throttled' }],
  [said(503), { code: 'server' }, { code: 'server' }, { signupCode: 'server', code: 'server' }],
  [
    { cut: 'before-answering' },
    { code: 'network' },
    { code: 'network' },
    { signupCode: 'network', code: 'network', message: 'fetch failed' },
  ],
])('the steps, answered with %j, are %j, %j and %j', async (fault, requested, checked, completed) => {
  const { service, ask } = await start();
  service.fail('POST /api/auth/register/email/:step', fault);
  const ok = 'code' in requested ? { ok: false } : { ok: true };
  expect(await ask('signupRequestEmail', EMAIL)).toEqual({ ...ok, ...requested });
  expect(await ask('signupVerifyEmail', EMAIL, '1')).toEqual({ ok: false, ...checked });
  const wanted = { ok: false, message: 'Could not create the account.', account: { signedIn: false }, ...completed };
  expect(await ask('signupComplete', dora)).toMatchObject(wanted);
});
