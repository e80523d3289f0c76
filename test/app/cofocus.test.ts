import { expect, test, vi } from 'vitest';
import type { Person } from '../service/people';
import type { StandIn } from '../service/service';
import { CELEBRATION, signIn, startApp, timer } from '../support/app';
import { openDesk } from '../support/desk';
import { startService } from '../support/service';

async function sitDown(service: StandIn, person: Person) {
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  await signIn(page, person);
  await page.evaluate(() => window.useTovrin?.getState().setPreferences({ tourSeen: true }));
  // A focus that begins sends celebrations away: a press that closes one in that moment might reach what lies under it.
  await page.removeLocatorHandler(page.locator(CELEBRATION));
  return { app, page, press: (name: string) => page.getByRole('button', { name, exact: true }).dispatchEvent('click') };
}

test('two friends focus side by side, also when one has two computers on; who stays reads why the other has gone', async () => {
  const service = await startService();
  service.friends.befriend(service.people.ada, service.people.ben);
  const { ada: her, ben: him } = service.people;
  const [ada, laptop, ben] = await Promise.all([her, her, him].map((person) => sitDown(service, person)));
  if (!ada || !laptop || !ben) throw new Error('Nobody is there');

  await ben.page.evaluate(async () => {
    // His own focus would be over long before hers.
    await window.useTovrin?.getState().startFreeFocus(5);
    await window.api.timer.pause();
    const { friends } = (await window.api.friends.list()) as { friends: { friendship_id: number }[] };
    await window.api.friends.cofocusInvite(friends[0]?.friendship_id ?? 0, 25);
  });
  await ada.press('Accept');
  await laptop.press('Join');
  await ben.press('Join');
  const says = (page: typeof ben.page, text: string) => page.getByRole('status').getByText(text).waitFor();
  await Promise.all([says(laptop.page, 'Focusing with Ben Okafor'), says(ben.page, 'Focusing with Ada Winter')]);
  const [here, there] = await Promise.all([timer(laptop.page), timer(ben.page)]);
  expect([here.total, there.isRunning]).toEqual([1500, true]);
  expect(Math.abs(here.remaining - there.remaining)).toBeLessThan(3);
  expect(await timer(ada.page)).toMatchObject({ kind: null });

  await ben.press('Pause');
  await laptop.page.getByText('In pause').waitFor();
  await ben.press('Resume');
  await laptop.page.getByText('In pause').waitFor({ state: 'detached' });

  await ben.app.kill();
  // For so long the service hears no sign of life, and then another news.
  const now = Date.now;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + 80_000);
  service.live.toPerson(her, 'cofocus');
  await says(laptop.page, "Ben Okafor's app stopped answering. Your focus carries on.");
  vi.restoreAllMocks();
  expect(await timer(laptop.page)).toMatchObject({ kind: 'focus', isRunning: true });

  // Nobody has to wait for her silence. In a pause she is not asked whether to quit, and the page has nothing to say.
  await laptop.press('Pause');
  await laptop.page.getByRole('button', { name: 'Resume', exact: true }).waitFor();
  await openDesk(laptop.app.folder).tray('Quit Tovrin');
  await laptop.app.ended;
  expect(service.received('POST /api/cofocus/leave')).toHaveLength(1);
});
