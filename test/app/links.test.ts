import { expect, test } from 'vitest';
import { launch, startApp } from '../support/app';
import { openDesk } from '../support/desk';

test('a link reaches the page: from a second launch, from the system, and from the launch itself', async () => {
  const app = await startApp({ args: ['tovrin://settings/devices'] });
  const page = await app.panel();
  expect(await page.evaluate(() => window.api.deepLink.peekNav())).toEqual({ kind: 'devices' });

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
