import { expect, test } from 'vitest';
import { keepCalm, signIn, skipTour, startApp } from '../support/app';
import { openDesk } from '../support/desk';
import { startService } from '../support/service';

test('what others want is counted at once, and answered among the notices', async () => {
  const service = await startService();
  const { ada, ben } = service.people;
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  await signIn(page, ada);
  await skipTour(page);
  await keepCalm(page);

  service.friends.ask(ben, ada);
  service.notices.mail(ada, { subject: 'Your week', text: 'It was a good one.' });
  await page.getByRole('button', { name: 'Menu' }).click();
  // Two are the request and the mail; the link comes later.
  await page.getByRole('menuitem', { name: /Notifications\s*2/ }).waitFor();
  await page.keyboard.press('Escape');
  // The link leads to the notices, which counts them as seen.
  const { code } = service.groups.found('Early birds', ben);
  await openDesk(app.folder).openLink(`tovrin://g/${code}`);

  await page.getByRole('button', { name: 'Read it' }).click();
  await page.getByText('It was a good one.').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Accept: Ben/ }).click();
  const link = page.getByRole('region', { name: 'Invite link' });
  await link.getByText('Early birds').waitFor();
  await link.getByRole('button', { name: 'Accept' }).click();
  await link.waitFor({ state: 'detached' });

  await page.getByRole('tab', { name: 'Friends' }).click();
  await page.getByText('Ben Okafor').waitFor();
  await page.getByRole('tab', { name: 'Study groups' }).click();
  await page.getByText('Early birds').first().waitFor();
  expect(service.received('POST /api/notifications/seen')).not.toEqual([]);
  // The exact name fits only when no count is attached to it any more, so this waits until the
  // notices are taken as seen.
  await page.getByRole('tab', { name: 'Notifications', exact: true }).waitFor();
});
