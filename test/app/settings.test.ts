/*
 * Changes settings and quits right after the last one, then opens the same home again to see that
 * they were kept and have reached the account. The checks go from the stored files' side, through
 * `config` and `prefs`, to the page, the synced document and the timezone button.
 */
import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { record } from '../../src/shared/read';
import { signIn, startApp } from '../support/app';
import { startService } from '../support/service';

const row = (page: Page, name: string) => page.getByRole('group', { name });
const openSettings = (page: Page) => page.evaluate(() => window.useTovrin?.getState().goToPage('settings'));

test('what was set in the last moment holds at the next start, and travels', async () => {
  const service = await startService();
  const { ada } = service.people;
  const env = { TOVRIN_QA_API_BASE: service.address };
  const first = await startApp({ env });
  const panel = await first.panel();
  await signIn(panel, ada);
  // The account needs a document before anything is changed, so that the first sync is not mixed
  // up with the changes.
  await vi.waitFor(() => expect(service.sync.document(ada)).toBeTruthy());
  await openSettings(panel);
  const more = row(panel, 'Default focus length').getByRole('button', { name: /^More/ });
  await more.focus();
  // Five presses on the button bring the length to the 30 that is expected after the restart.
  for (let presses = 0; presses < 5; presses += 1) await panel.keyboard.press('Enter');
  await panel.getByRole('checkbox', { name: 'Close to tray' }).press('Space');
  // A zone that the account knows of is not back when the system's own was chosen after it.
  const choose = async (zone: string) => {
    await panel.getByRole('button', { name: /^Timezone/ }).click();
    await panel.getByRole('option', { name: zone }).click();
  };
  await choose('Asia/Tokyo');
  // The account must have heard of Tokyo before the system's zone is chosen; otherwise there would
  // be no older value that could come back.
  await vi.waitFor(() => expect(service.received('POST /api/me/tz')).toHaveLength(1));
  await choose('System default');
  // Nothing waits for the last choice to be stored, so quitting itself has to see to it.
  await first.quit();

  const second = await startApp({ home: first.home, env });
  const again = await second.panel();
  expect(await again.evaluate(() => window.api.config.get())).toEqual({ focus: 30 });
  expect(await again.evaluate(() => window.api.prefs.get())).toMatchObject({
    freeFocusDefault: 30,
    closeToTray: false,
  });
  await openSettings(again);
  await row(again, 'Default focus length').getByText('30 min').waitFor();
  // Sent to the account in its own time, hence the repeated look. The document is searched as
  // text, wherever in it the length stands.
  await vi.waitFor(() => expect(JSON.stringify(record(service.sync.document(ada)))).toContain('"focusLength":30'));
  await again.getByRole('button', { name: 'Timezone: System default' }).waitFor();
});
