import { expect, test } from 'vitest';
import { launch, startApp } from '../support/app';
import { openDesk } from '../support/desk';

test('a link reaches the page: from a second launch, and from the system', async () => {
  const app = await startApp();
  const page = await app.panel();
  const arrived = page.evaluate(
    () => new Promise<string>((resolve) => window.api.deepLink.onArrived(({ code }) => resolve(code))),
  );
  const second = await launch({ home: app.home, args: ['tovrin://g/ab12cd'] });
  expect(await arrived).toBe('AB12CD');
  expect(await second.ended).toBe(0);
  await app.until('the window is brought forward', () =>
    app.log().includes('second launch: brought the window forward'),
  );

  await openDesk(app.folder).openLink('tovrin://g/EF34');
  expect(await page.evaluate(() => window.api.deepLink.peek())).toEqual({ kind: 'group-invite', code: 'EF34' });
});

test('the link to the devices opens the settings: from the launch, and from the companion', async () => {
  const link = 'tovrin://settings/devices';
  const app = await startApp({ args: [link] });
  const panel = await app.panel();
  await panel.getByRole('heading', { name: 'Settings' }).waitFor();

  await panel.evaluate(() => window.api.window.setMode('companion')).catch(() => {});
  await app.companion();
  await openDesk(app.folder).openLink(link);
  await (await app.panel()).getByRole('heading', { name: 'Settings' }).waitFor();
});
