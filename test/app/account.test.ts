import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { signIn, signOut, startApp } from '../support/app';
import { startService } from '../support/service';

const moments = (page: Page) => page.evaluate(async () => (await window.api.moments.list()).map(({ id }) => id));

test('whoever signs in is still there after a kill, with documents of their own and no trace of the token', async () => {
  const service = await startService();
  const { ada } = service.people;
  const env = { TOVRIN_QA_API_BASE: service.address };
  const app = await startApp({ env });
  const panel = await app.panel();
  expect(await signIn(panel, ada)).toMatchObject({ signedIn: true, name: 'Ada Winter' });
  await panel.evaluate(() => window.api.moments.append({ type: 'breakTaken', id: 'tea' }));
  expect(await moments(panel)).toContain('tea');
  await panel.evaluate(() => window.api.focusLock.claim());
  expect(service.focus.holder(ada)).toBeDefined();
  await app.kill();

  const again = await startApp({ home: app.home, env });
  const page = await again.panel();
  expect(again.log()).toMatch(/scope.*account/);
  expect(await page.evaluate(() => window.api.account.refresh())).toMatchObject({ signedIn: true, email: ada.email });
  expect(await moments(page)).toContain('tea');
  await again.until('what the killed run held is free', () => !service.focus.holder(ada));

  const [token = ''] = service.people.sessions.keys();
  // A file may go while it is read.
  await vi.waitFor(() => expect(filesWith(token, app.home)).toEqual([]));
  expect(app.output() + again.output()).not.toContain(token);

  expect(await signOut(page)).toMatchObject({ signedIn: false, email: '' });
  expect(await moments(page)).not.toContain('tea');
  await again.until('the service has heard of it', () => service.people.sessions.size === 0);
});

/** The files below this folder that hold the text as it is. */
function filesWith(text: string, folder: string): string[] {
  // A file that is just being written takes the place of its document at any moment.
  const files = readdirSync(folder, { recursive: true, withFileTypes: true }).filter(
    (entry) => entry.isFile() && !entry.name.endsWith('.tmp'),
  );
  expect(files.length).toBeGreaterThan(5);
  return files
    .map(({ parentPath, name }) => join(parentPath, name))
    .filter((path) => readFileSync(path).includes(text));
}
