import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { keepCalm, signIn, signOut, skipTour, startApp } from '../support/app';
import { startService } from '../support/service';

test('a page asks an AI by key or by account, and nothing of one user shows to the next', async () => {
  const service = await startService();
  const { ada, ben } = service.people;
  const env = { TOVRIN_QA_API_BASE: service.address, TOVRIN_QA_PROVIDERS: service.address };
  const app = await startApp({ env });
  const page = await app.panel();
  const settings = () => page.evaluate(() => window.api.ai.getSettings());
  const steps = () =>
    page.evaluate(() =>
      window.api.ai.complete({ feature: 'chunk', persona: 'cheerful', payload: { title: 'Essay' }, locale: 'en' }),
    );
  expect(await steps()).toMatchObject({ usedFallback: true, reason: 'off' });

  // Who signs in gets the service's AI, and an account that takes another's place keeps it.
  await signIn(page, ada);
  expect(await settings()).toMatchObject({ mode: 'hosted' });
  expect(await steps()).toMatchObject({ chunks: [{}, {}, {}], usedFallback: false });
  expect(await page.evaluate(() => window.api.ai.moderate('What a rude owl'))).toMatchObject({
    category: 'harassment',
  });
  await page.evaluate(async (key) => {
    await window.api.ai.setSettings({ interests: 'Owls', persona: 'coach' });
    await window.api.ai.setKey('claude', key);
  }, service.models.key);
  await signIn(page, ben);
  expect(await settings()).toMatchObject({ mode: 'hosted', interests: '', persona: 'cheerful' });

  // His own is chosen in two steps, and hers stays the service's.
  await page.evaluate(async () => {
    await window.api.ai.setSettings({ mode: 'byo' });
    await window.api.ai.setSettings({ provider: 'ollama' });
  });
  await signIn(page, ada);
  expect(await settings()).toMatchObject({ mode: 'hosted' });
  await signIn(page, ben);
  expect(await settings()).toMatchObject({ mode: 'byo', provider: 'ollama' });

  // He asks nobody, and least of all with her key.
  await page.evaluate(() => window.api.ai.setSettings({ mode: 'off' }));
  for (const next of [signOut, signIn]) {
    await next(page, ben);
    expect(await settings()).toMatchObject({ mode: 'off' });
  }
  await signIn(page, ada);
  expect(await settings()).toMatchObject({ mode: 'hosted' });
  await signOut(page);
  expect(await settings()).toMatchObject({ mode: 'byo', provider: 'claude' });
  await app.quit();
  const files = readdirSync(app.folder, { withFileTypes: true }).filter((entry) => entry.isFile());
  const written = files.map(({ name }) => readFileSync(join(app.folder, name), 'latin1')).join('');
  expect(written + app.output()).not.toContain(service.models.key);

  const again = await startApp({ home: app.home, env });
  const later = await again.panel();
  // The AI that the settings call connected gives a task its steps.
  await skipTour(later);
  await later.evaluate(() => window.useTovrin?.getState().goToPage('settings', { tab: 'ai' }));
  await keepCalm(later);
  await later.getByText('A key is saved.').waitFor();
  await later.getByRole('button', { name: 'Test connection' }).click();
  await later.getByText('Connected. Your companion is ready.').waitFor();
  await later.evaluate(() => window.useTovrin?.getState().setNavTo('today'));
  await later.getByPlaceholder('Add an intention').fill('Essay');
  await later.keyboard.press('Enter');
  await later.getByRole('button', { name: 'Essay', exact: true }).click();
  await later.getByRole('button', { name: 'Suggest steps with AI' }).click();
  await later.getByText('Added 3 steps').waitFor();
  const signInToAi = (password: string) =>
    later.evaluate(([email, secret]) => window.api.ai.signIn(email, secret), [ada.email, password] as const);
  expect(await signInToAi('guess')).toMatchObject({ ok: false });
  expect(await signInToAi(ada.password)).toEqual({ ok: true, message: 'Signed in to Tovrin.' });
  // It is the account's sign-in: there is none beside it.
  expect(await later.evaluate(() => window.api.account.get())).toMatchObject({ signedIn: true, email: ada.email });
  expect(await later.evaluate(() => window.api.ai.signOut())).toMatchObject({ mode: 'byo', hasHostedToken: false });
});
