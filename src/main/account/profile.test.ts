/*
 * Checks that names, choices, terms and the pet's look end up the same at the service and in the
 * program, and stay with the user they came from. `hold` keeps an answer back so that another call
 * or another sign-in can slip in before it, and `fail` puts a fault in its place. Results are read
 * both through `ask` and in the service's own records.
 */
import { expect, test, vi } from 'vitest';
import { type Fault, pageInBetween } from '../../../test/service/faults';
import { reply } from '../../../test/service/router';
import { startSignedIn } from '../../../test/support/account';

test('what the user says of themselves reaches the service, and is known here at once', async () => {
  const { service, ada, ask, opened } = await startSignedIn();
  expect(await ask('setName', ' Ada', 'Summer')).toMatchObject({ ok: true, account: { name: 'Ada Summer' } });
  expect(await ask('setName', ' ', '')).toMatchObject({ ok: false, message: 'Enter a first name.' });
  await ask('markOnboarded');
  await ask('setTz', 'Europe/Lisbon');
  // The service refuses this zone, and `setTz` records one only after a success, so Lisbon stays
  // on both sides.
  await ask('setTz', 'Nowhere/Else');
  expect(await ask('setOnboardingToken', 'leaf')).toMatchObject({ onboardingToken: 'leaf' });
  expect(await ask('setOnboardingToken', 'stone')).toMatchObject({
    name: 'Ada Summer',
    onboarded: true,
    tz: 'Europe/Lisbon',
    onboardingToken: 'leaf',
  });
  // The locale is taken over, while the time zone that is already set stays.
  await ask('seedPreferences', { locale: 'pt-BR', tz: 'Asia/Tokyo' });
  expect(service.account.of(ada)).toMatchObject({
    onboarded: true,
    keepsake: 'leaf',
    tz: 'Europe/Lisbon',
    locale: 'pt-BR',
  });
  expect(await ask('setPublicProfilePeek', true)).toBe(true);
  expect(await ask('getPublicProfilePeek')).toBe(true);
  // The stored choice is still true, but a profile that cannot be read answers false, so the peek
  // is not claimed to be open without proof.
  service.fail('POST /api/me/public-profile-peek', { answer: reply(500) });
  service.fail('GET /api/me', { answer: reply(500) });
  expect(await ask('setPublicProfilePeek', false)).toBe(false);
  expect(await ask('getPublicProfilePeek')).toBe(false);

  for (const name of ['Account', 'Register', 'ForgotPassword', 'Guidelines', 'Contact'] as const) ask(`open${name}`);
  const paths = ['/dashboard/account', '/register', '/forgot-password', '/guidelines', '/contact'];
  expect(opened.map((address) => new URL(address).pathname)).toEqual(paths);
});

test('of two quick changes the service keeps the later, however slow the first', async () => {
  const { service, ada, ask } = await startSignedIn();
  // The first answer of each kind is held, so the second change has to wait its turn instead of
  // running ahead.
  const slow = (['POST /api/me/locale', 'POST /api/me/tz', 'PATCH /api/me/name'] as const).map((call) =>
    service.hold(call),
  );
  const changes = [
    ask('setLocale', 'de'),
    ask('setTz', 'Europe/Berlin'),
    ask('setName', 'Ada', 'Winter'),
    ask('setLocale', 'fr'),
    ask('setTz', 'Europe/Paris'),
    ask('setName', 'Ada', 'Summer'),
  ];
  for (const answer of slow) answer();
  await Promise.all(changes);
  expect(service.account.of(ada)).toMatchObject({ locale: 'fr', tz: 'Europe/Paris' });
  expect(await ask('refresh')).toMatchObject({ name: 'Ada Summer' });
});

test('the keepsake that another device chose first is the account’s', async () => {
  const { service, ada, ask } = await startSignedIn();
  service.account.of(ada).keepsake = 'shell';
  expect(await ask('setOnboardingToken', 'leaf')).toMatchObject({ onboardingToken: 'shell' });
});

test('accepted terms stay accepted, also when a profile lags behind', async () => {
  const { service, ada, ask, restart } = await startSignedIn();
  service.account.of(ada).termsAccepted = false;
  expect(await ask('refresh')).toMatchObject({ termsAccepted: false });
  expect(await ask('acceptTerms')).toMatchObject({ ok: true, message: 'Confirmed.', account: { termsAccepted: true } });
  // The profile now says otherwise, yet the acceptance noted in this run outweighs it; after
  // `restart` the profile counts again.
  service.account.describe(ada, { termsAccepted: false });
  expect(await ask('refresh')).toMatchObject({ termsAccepted: true });
  expect(await restart().ask('refresh')).toMatchObject({ termsAccepted: false });
});

// `ok: true` alone is not enough, and `termsAccepted: true` under a 500 does not count either. A
// reply that never arrives is told apart as `network`.
test.each<[Fault, string]>([
  [{ answer: reply(401) }, 'server'],
  [{ answer: reply(200, { ok: true }) }, 'server'],
  [{ answer: reply(500, { termsAccepted: true }) }, 'server'],
  [{ cut: 'before-answering' }, 'network'],
])('terms whose acceptance is answered with %j are not accepted: "%s"', async (fault, code) => {
  const { service, ask } = await startSignedIn();
  service.fail('POST /api/account/legal/accept', fault);
  const message = 'Could not save the confirmation.';
  expect(await ask('acceptTerms')).toMatchObject({ ok: false, code, message, account: { signedIn: true } });
});

test('no answer that comes late is written down for another user', async () => {
  const { service, ada, ben, signIn, ask } = await startSignedIn();
  service.account.of(ada).keepsake = 'shell';
  // Leaves Ben's terms unknown, so an acceptance that leaked over from Ada would show up as true
  // instead of null.
  service.account.describe(ben, { termsAccepted: undefined });
  const paths = [
    'PATCH /api/me/name',
    'POST /api/me/tz',
    'POST /api/me/onboarding-token',
    'POST /api/account/legal/accept',
  ] as const;
  const answers = paths.map(service.hold);
  const asked = [
    ask('setName', 'Late', 'Answer'),
    ask('setTz', 'Asia/Tokyo'),
    ask('setOnboardingToken', 'leaf'),
    ask('acceptTerms'),
  ];
  // All four must have reached the service before Ben signs in: a queued call that had not left by
  // then would be dropped, and no late answer would be tested.
  await vi.waitFor(() => expect(paths.flatMap((path) => service.received(path))).toHaveLength(4));
  await signIn(ben);
  for (const answer of answers) answer();
  await Promise.all(asked);
  expect(await ask('get')).toMatchObject({ name: 'Ben Okafor', tz: null, onboardingToken: null, termsAccepted: null });
});

test('the pet’s look goes with its name, when others may read that', async () => {
  const { service, ada, ask, settings, petLook } = await startSignedIn();
  const rename = async (petName: string) => {
    settings.saveSettings({ prefs: { petName } });
    await petLook.rename();
  };
  // An account without a look gets none from a new name.
  await rename('Miso');
  expect(await ask('getCustomization')).toEqual({ ok: true, look: null });

  expect(await ask('saveCustomization', { eyes: 'star' })).toBe(true);
  expect(await ask('getCustomization')).toEqual({ ok: true, look: { eyes: 'star', petName: 'Miso' } });
  // A name that the word list rejects, or a blank one, is sent as null. The last one loses its
  // outer blanks and then its 41st character: 39 letters and one turtle make 40. That counts code
  // points; a turtle takes two UTF-16 units, so a cut after 40 units would split the first one in
  // half.
  const names = { Rude: null, '  ': null, [` ${'Ü'.repeat(39)}🐢🐢 `]: `${'Ü'.repeat(39)}🐢` };
  for (const [name, shown] of Object.entries(names)) {
    await rename(name);
    expect(service.account.of(ada).look).toEqual({ eyes: 'star', petName: shown });
  }

  // Only one PUT fails, so the name stays unheard until the next `getCustomization` sends it again
  // in the background, hence the wait below.
  service.fail('PUT /api/customization', { cut: 'before-reading' }, 1);
  await rename('Mochi');
  await ask('getCustomization');
  await vi.waitFor(() => expect(service.account.of(ada).look).toEqual({ eyes: 'star', petName: 'Mochi' }));

  service.fail('PUT /api/customization', { answer: reply(500) });
  expect(await ask('saveCustomization', {})).toBe(false);
  for (const answer of [reply(500), pageInBetween(200)]) {
    service.fail('GET /api/customization', { answer }, 1);
    expect(await ask('getCustomization')).toEqual({ ok: false });
  }
});

test('looks are saved one after another, and never for the next user', async () => {
  const { service, ada, ben, signIn, ask, petLook } = await startSignedIn();
  await ask('saveCustomization', { eyes: 'dot' });
  // While the rename is still reading the old look, the save must queue behind it; otherwise the
  // rename could write `dot` back over `star`.
  const answer = service.hold('GET /api/customization');
  const renamed = petLook.rename();
  const saved = ask('saveCustomization', { eyes: 'star' });
  await vi.waitFor(() => expect(service.received('GET /api/customization')).toHaveLength(1));
  answer();
  await renamed;
  expect(await saved).toBe(true);
  expect(service.account.of(ada).look).toMatchObject({ eyes: 'star' });

  // `oval` has reached the service when Ben signs in, so it counts as saved. The other two were
  // asked for by Ada and still wait, so they are dropped: the save answers false, the rename
  // nothing.
  const slow = service.hold('PUT /api/customization');
  const first = ask('saveCustomization', { eyes: 'oval' });
  const second = ask('saveCustomization', { eyes: 'wide' });
  const third = petLook.rename();
  await vi.waitFor(() => expect(service.account.of(ada).look).toMatchObject({ eyes: 'oval' }));
  await signIn(ben);
  slow();
  expect(await Promise.all([first, second, third])).toEqual([true, false, undefined]);
  expect([ada, ben].map((who) => service.account.of(who).look?.eyes)).toEqual(['oval', undefined]);
});
