import { expect, test } from 'vitest';
import { seen, signIn, skipTour, startApp, startFocus, timer } from '../support/app';
import { startService } from '../support/service';

test('what the service asks for is answered in the panel, with the keyboard, and never ends a focus', async () => {
  const service = await startService();
  await fetch(`${service.address}/try?Nobody has accepted the terms`);
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  await app.panel().then((panel) => panel.evaluate(() => void window.api.window.setMode('companion')));
  const companion = await app.companion();
  // The terms are asked for in the panel, which may open before this page has heard the answer.
  await signIn(companion, service.people.ada).catch(() => undefined);
  await companion.reload().catch(() => undefined);

  const page = await app.panel();
  const terms = page.getByRole('dialog', { name: 'A quick confirmation' });
  await seen(page, 'A quick confirmation');
  await terms.getByRole('checkbox').press('Space');
  // Four Tabs lead from the checkbox to the button that Enter presses, so this depends on the
  // order of focus in the dialog.
  for (const key of ['Tab', 'Tab', 'Tab', 'Tab', 'Enter']) await page.keyboard.press(key);
  await terms.waitFor({ state: 'detached' });
  await skipTour(page);

  await startFocus(page, 25);
  service.program.judge({ status: 'unsupported' });
  service.setGone(true);
  const ask = () => page.evaluate(() => window.api.account.refresh());
  await ask();
  await page.getByRole('dialog', { name: "Can't reach Tovrin" }).waitFor();
  service.setGone(false);
  await ask();
  await page.getByRole('dialog', { name: "Can't reach Tovrin" }).waitFor({ state: 'detached' });
  const update = page.getByRole('alertdialog', { name: 'An update is required' });
  // The verdict came with the refresh, but the dialog holds back while the focus runs and appears
  // once it is cancelled.
  expect(await update.count()).toBe(0);
  expect(await timer(page)).toMatchObject({ kind: 'focus', isRunning: true });
  await page.evaluate(() => window.api.timer.cancel());
  await update.waitFor();
});
