/*
 * Checks what a signed-in account can change about its keys and its devices, how refusals and lost
 * connections are reported, and that a signed-out device sends nothing. The tests speak to the
 * account through `ask` and look at the service's side through `service`, where `fail` swaps a
 * route's answer for a fault. Steps within a test build on each other: a code must be requested
 * before it can be read from the letters, and request counts are taken just before the calls that
 * must not add to them.
 */
import { expect, test, vi } from 'vitest';
import type { Fault } from '../../../test/service/faults';
import { reply } from '../../../test/service/router';
import { startDevice, startSignedIn } from '../../../test/support/account';

const NEW_PASSWORD = 'Ada-likes-tea-4';

test('who signed up without a password sets one, and adds a second step and takes it away', async () => {
  const { service, ada, ask } = await startSignedIn();
  // Changed on the service's side only, so the device has to refresh before it can know.
  ada.password = '';
  expect(await ask('refresh')).toMatchObject({ security: { hasUsablePassword: false } });
  expect(await ask('requestSetPasswordCode')).toEqual({ ok: true, channel: 'email' });
  const code = service.letters.codeFor(ada.email);
  // The code is right and only the password is refused. The same code still works below, so a weak
  // password does not use it up.
  expect(await ask('setPassword', code, 'short')).toMatchObject({
    ok: false,
    message: 'This password is too weak.',
    codeRefused: false,
  });
  expect(await ask('setPassword', 'x', NEW_PASSWORD)).toMatchObject({ ok: false, codeRefused: true });
  expect(await ask('setPassword', ` ${code} `, NEW_PASSWORD)).toEqual({ ok: true });
  // No refresh is asked for here: `change` awaits one before it answers, so the account is up to
  // date by now.
  expect(await ask('get')).toMatchObject({ security: { hasUsablePassword: true } });

  expect(await ask('requestTwoFactorCode', 'phone')).toMatchObject({ ok: false, message: 'No code can go there.' });
  expect(await ask('requestTwoFactorCode', 'email')).toEqual({ ok: true });
  expect(await ask('enableTwoFactor', 'email', 'x')).toMatchObject({ ok: false, codeRefused: true });
  expect(await ask('enableTwoFactor', 'email', service.letters.codeFor(ada.email))).toEqual({ ok: true });
  expect(await ask('get')).toMatchObject({ security: { twoFactorEnabled: true, twoFactorChannel: 'email' } });
  // A second device tries the new password, which leaves the first one signed in for the steps
  // that follow.
  expect(await startDevice(service).ask('signIn', ada.email, NEW_PASSWORD)).toMatchObject({ twoFactorRequired: true });
  expect(await ask('disableTwoFactor', 'x')).toMatchObject({ ok: false, message: 'That password is wrong.' });
  expect(await ask('disableTwoFactor', NEW_PASSWORD)).toEqual({ ok: true });
  expect(await ask('get')).toMatchObject({ security: { twoFactorEnabled: false } });
});

/**
 * The order matters. Where a call names no fields, the first entry is quoted, 'Other.';
 * `setPassword` names `code` before `password` and so quotes 'Wrong.', although 'Weak.' stands
 * earlier here.
 */
const errors = { other: ['Other.'], password: ['Weak.'], code: ['Wrong.'] };
const refusal = { message: 'Said.', errors };
/**
 * Both flags as they are in an ordinary refusal; a row below overrides only what differs.
 */
const PLAIN = { rateLimited: false, codeRefused: false };

// Each row holds the call, the route that fails, the fault, and what the answer has beyond
// `PLAIN`. Field errors win over the general message, which is quoted only where there are none,
// as with 'Who?'. The bare 429 brings no words, so only `rateLimited` changes.
test.each<[string, string, Fault, object]>([
  [
    'setPassword',
    'POST /api/account/password',
    { answer: reply(422, refusal) },
    { message: 'Wrong.', codeRefused: true },
  ],
  ['setPassword', 'POST /api/account/password', { answer: reply(401, { message: 'Who?' }) }, { message: 'Who?' }],
  [
    'setPassword',
    'POST /api/account/password',
    { answer: reply(422, { errors: { password: ['Weak.'] } }) },
    { message: 'Weak.' },
  ],
  ['requestSetPasswordCode', 'POST /api/account/password/code', { answer: reply(429) }, { rateLimited: true }],
  [
    'enableTwoFactor',
    'POST /api/account/2fa',
    { answer: reply(422, refusal) },
    { message: 'Other.', codeRefused: true },
  ],
  ['setName', 'PATCH /api/me/name', { answer: reply(400, refusal) }, { message: 'Other.' }],
])('%s is refused in the words of the service: %s %j', async (name, path, fault, answer) => {
  const { service, ask } = await startSignedIn();
  // The casts here and below only satisfy the types, as the table holds plain strings.
  service.fail(path as 'GET /', fault);
  expect(await ask(name as 'setPassword', '1', '2')).toEqual({ ok: false, ...PLAIN, ...answer });
});

test('signed out nothing is sent that needs an account, and without an answer each call says so', async () => {
  const { service, ask } = await startSignedIn();
  // The third entry is the end of the message key expected when no answer comes; `setName` has
  // another one than the rest.
  const calls = [
    ['requestSetPasswordCode', [], 'networkShort'],
    ['setPassword', ['1', '2'], 'networkShort'],
    ['requestTwoFactorCode', ['email'], 'networkShort'],
    ['enableTwoFactor', ['email', '1'], 'networkShort'],
    ['disableTwoFactor', ['1'], 'networkShort'],
    ['setName', ['A', 'B'], 'offline'],
  ] as const;
  // A function, because the same calls are made twice: first with the connection cut, then signed
  // out.
  const results = () => Promise.all(calls.map(([name, args]) => ask(name, ...args)));
  // Three methods on three patterns make nine faults, which cover every route called by `results`:
  // '/api/account/password/code' fits the second pattern, '/api/me/name' the third.
  for (const method of ['POST', 'PATCH', 'DELETE'] as const) {
    for (const path of ['/api/account/:a', '/api/account/:a/:b', '/api/me/:a'] as const) {
      service.fail(`${method} ${path}`, { cut: 'before-answering' });
    }
  }
  expect(await results()).toEqual(calls.map(([, , key]) => ({ ok: false, messageKey: `account.error.${key}` })));

  await ask('signOut');
  // The count below may be taken only once the service has ended the session, or the request that
  // signs out could arrive later and be mistaken for one of the calls.
  await vi.waitFor(() => expect(service.people.sessions.size).toBe(0));
  const before = service.received().length;
  expect(await results()).toEqual(calls.map(() => ({ ok: false, messageKey: 'account.error.notSignedIn' })));
  expect(await ask('deleteAccountCode')).toEqual({ ok: false, reason: 'signedOut' });
  expect(await ask('deleteAccount', '1')).toMatchObject({
    ok: false,
    reason: 'signedOut',
    account: { signedIn: false },
  });
  expect(await ask('acceptTerms')).toMatchObject({ ok: false, code: 'unknown', message: 'Not signed in.' });
  expect(await ask('devices')).toEqual({ ok: false, reason: 'signed-out' });
  expect(await ask('signOutDevice', 1)).toEqual({ ok: false, reason: 'signed-out' });
  expect(await ask('getCustomization')).toEqual({ ok: false });
  expect(await ask('saveCustomization', {})).toBe(false);
  expect(await ask('getPublicProfilePeek')).toBe(false);
  expect(await ask('setPublicProfilePeek', true)).toBe(false);
  // The answers of these three are not looked at; they matter only for the count of requests
  // below.
  await ask('setTz', 'Europe/Lisbon');
  await ask('seedPreferences', { tz: 'Europe/Lisbon' });
  await ask('cancelDeletion');
  expect(service.received()).toHaveLength(before);
});

test('the account signs its other devices out, but not the one that asks', async () => {
  const { service, ada, ben, ask } = await startSignedIn();
  const laptop = startDevice(service);
  await laptop.ask('signIn', ada.email, ada.password);
  // Made directly at the service, with no name and a platform nobody knows, which the list has to
  // show as '' and null. Ben's session belongs to another account and must not be listed.
  const phone = service.people.signIn(ada, '', 'toaster');
  service.people.signIn(ben);
  const list = await ask('devices');
  expect(list).toMatchObject({
    ok: true,
    devices: [
      { id: 1, platform: 'mac', current: true },
      { id: 2, platform: 'mac', current: false },
      { id: phone.id, name: '', platform: null, lastUsedAt: expect.stringMatching(/^2/), current: false },
    ],
  });
  expect(await ask('signOutDevice', 1)).toEqual({ ok: false, reason: 'current' });
  expect(await ask('signOutDevice', 2)).toEqual({ ok: true });
  // Signing out a device that is already gone counts as done, so repeating the call does no harm.
  expect(await ask('signOutDevice', 2)).toEqual({ ok: true });
  expect(await laptop.ask('refresh')).toMatchObject({ signedIn: false });
  const before = service.received().length;
  // Only a positive whole number is taken for an id. Anything else fails before a request is made,
  // so '../devices/3' never becomes part of a path.
  for (const id of [0, -1, 1.5, '3', '../devices/3']) {
    expect(await ask('signOutDevice', id)).toEqual({ ok: false, reason: 'failed' });
  }
  expect(service.received()).toHaveLength(before);
});

// After the fault come the reason given by `devices` and the one given by `signOutDevice`.
test.each<[Fault, string, string]>([
  [{ answer: reply(401) }, 'signed-out', 'signed-out'],
  [{ answer: reply(500) }, 'failed', 'failed'],
  [{ answer: reply(429) }, 'failed', 'failed'],
  [{ cut: 'before-answering' }, 'offline', 'offline'],
])('devices answered with %j are "%s"', async (fault, listed, ended) => {
  const { service, ask } = await startSignedIn();
  service.fail('GET /api/account/devices', fault);
  service.fail('DELETE /api/account/devices/:id', fault);
  expect(await ask('devices')).toEqual({ ok: false, reason: listed });
  expect(await ask('signOutDevice', 7)).toEqual({ ok: false, reason: ended });
});

test('a list of devices is read as far as it goes, and a service without one is told from a failure', async () => {
  const { service, ask } = await startSignedIn();
  // The first four have no usable id and are dropped. The last is kept, with each unusable field
  // replaced: name 5 becomes '', 'dos' and the empty date become null, and 1 is not true, so
  // `current` is false.
  const odd = [
    { id: 0 },
    { id: 2.5 },
    { id: '3' },
    'x',
    { id: 4, name: 5, platform: 'dos', last_used_at: '', is_current: 1 },
  ];
  service.fail('GET /api/account/devices', { answer: reply(200, { devices: odd }) }, 1);
  const [device] = [{ id: 4, name: '', platform: null, lastUsedAt: null, current: false }];
  expect(await ask('devices')).toEqual({ ok: true, devices: [device] });
  // A 404 means that the service has no such list, which is told apart from the 'failed' of a 500.
  service.fail('GET /api/account/devices', { answer: reply(404) });
  expect(await ask('devices')).toEqual({ ok: false, reason: 'unavailable' });
});
