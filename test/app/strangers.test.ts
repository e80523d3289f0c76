import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { skipTour, startApp, timer } from '../support/app';
import { startService } from '../support/service';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

test('a guest sits down beside a stranger, takes the seat along to the other window, and gives it back', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const panel = await app.panel();
  await skipTour(panel);
  await press(panel, 'Focus with a stranger');
  await panel.getByRole('dialog', { name: 'Focus with a stranger' }).getByRole('button', { name: 'Continue' }).click();
  await press(panel, 'Find someone');
  await panel.getByText('Looking for someone…').waitFor();

  // The promise is dropped with void, so evaluate returns without waiting for a change of window
  // that may take this page away.
  await panel.evaluate(() => void window.api.window.setMode('companion'));
  const companion = await app.companion();
  service.strangers.sendVisitor();
  await press(companion, 'Join');
  await app.until('the focus runs', async () => (await timer(companion)).kind === 'focus');
  const { startedAt } = await timer(companion);

  await companion.evaluate(() => void window.api.window.setMode('panel'));
  const back = await app.panel();
  await back.getByText(/^Focusing with /).waitFor();
  expect(await timer(back)).toMatchObject({ kind: 'focus', startedAt });
  // One sitting and none waiting: the change of windows has neither taken a second seat nor put
  // the guest back in the queue.
  expect(service.strangers.count()).toEqual({ waiting: 0, sitting: 1 });
  await press(back, 'Stop');
  await app.until('the seat is given back', () => service.strangers.count().sitting === 0);
});
