import { expect, test } from 'vitest';
import { addDays, today } from '../../src/shared/days';
import { signIn, startApp } from '../support/app';
import { startService } from '../support/service';

test('notices lead to the badge of a group and to its week; what is promised and given there counts', async () => {
  const service = await startService();
  const { ada, ben } = service.people;
  const group = service.groups.found('Early birds', ada, ben);
  Object.assign(group, { selfReport: true, goals: { daily: null, weekly: 600, monthly: null } });
  // The 7200 seconds fall on the very day that the summary names as the start of its week, and its
  // dialog shows them as 2h.
  service.groups.credit(group, ben, addDays(today(), -7), 7200);
  const told = { group_id: group.id };
  service.notices.notify(ada, 'weekly_group_summary', group.name, { ...told, week_start: addDays(today(), -7) });
  service.notices.notify(ada, 'group_badge', group.name, { ...told, achievement_ids: ['firstFocus'] });

  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  await signIn(page, ada);
  await page.evaluate(() => {
    const { setPreferences, goToPage } = window.useTovrin?.getState() ?? {};
    // A badge that is earned meanwhile would be celebrated under the dialogs.
    setPreferences?.({ tourSeen: true, minimalist: true });
    goToPage?.('social', 'notifications');
  });

  await page.getByRole('button', { name: 'View summary' }).click();
  const week = page.getByRole('dialog', { name: 'Your week in Early birds study group' });
  await week.getByText('2h', { exact: true }).waitFor();
  await week.getByRole('button', { name: 'Close' }).click();

  // Names match in part unless exact is set, and View would also fit View summary.
  await page.getByRole('button', { name: 'View', exact: true }).click();
  const badge = page.getByRole('dialog', { name: 'First Flight' });
  await badge.getByText(/^The group earned this on/).waitFor();
  await badge.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'Edit commitment' }).click();
  // A decimal comma is understood too: 1,5 is shown as 1.5h below.
  await page.getByRole('textbox', { name: 'Weekly (h)' }).fill('1,5');
  await page.getByRole('button', { name: 'Save & close' }).click();
  await page.getByRole('article').getByText('0h / 1.5h').waitFor();
  // She has focused elsewhere.
  service.profiles.tell(ada, { daily_focus: { [today()]: 90 } });
  await page.getByRole('button', { name: 'Self-report focus time' }).click();
  await page.getByRole('button', { name: /^1h 30m\s*Available/ }).click();
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await page.getByText('Kept!').waitFor();
  await page.getByText('Current: 1h 30m').waitFor();
  // The commitment has gone to the service in a single request.
  expect(service.received('POST /api/groups/:id/commitment')).toHaveLength(1);
});
