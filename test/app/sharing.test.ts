/*
 * Takes one study group from its creation to its deletion, with the owner and a friend at separate
 * programs on one service. Ben enters by code, by invitation and from the public list, and is out
 * again before each new way is tried. Most waits are on Ben's page after something Ada did, so
 * they also show that her changes reach him without a reload.
 */
import { expect, test } from 'vitest';
import type { Person } from '../service/people';
import type { StandIn } from '../service/service';
import { CELEBRATION, signIn, startApp } from '../support/app';
import { startService } from '../support/service';

/** A person at a program of their own, among their study groups. */
async function sitDown(service: StandIn, person: Person) {
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  await signIn(page, person);
  await page.evaluate(() => {
    // Marks the tours as seen, so that none opens over the pages used here.
    window.useTovrin?.getState().setPreferences({ tourSeen: true, groupsTourSeen: true, groupDetailTourSeen: true });
    window.useTovrin?.getState().goToPage('social', 'groups');
  });
  // A celebration may stay: the buttons here are pressed beneath it.
  await page.removeLocatorHandler(page.locator(CELEBRATION));
  // The event goes straight to the button, so it arrives even if something lies on top. A dialog's
  // name narrows the search where the page behind has a button of the same name.
  const press = (name: string, dialog?: string) =>
    (dialog ? page.getByRole('dialog', { name: dialog }) : page)
      .getByRole('button', { name, exact: true })
      .dispatchEvent('click');
  return {
    page,
    press,
    tab: (name: string) => page.getByRole('tab', { name }).dispatchEvent('click'),
    title: (name: string) => page.getByRole('heading', { name, exact: true }),
    type: (field: string, text: string) => page.getByRole('textbox', { name: field }).fill(text),
    /** A group asks once a week by itself what one wants to do for it. */
    later: () => press("Don't show until next week"),
  };
}

test('a group is shared by code, invitation and public list; its owner changes it, removes a member and deletes it', async () => {
  const service = await startService();
  // Made at the service before either signs in, because the invitation further down picks Ben from
  // Ada's friends.
  service.friends.befriend(service.people.ada, service.people.ben);
  const [ada, ben] = await Promise.all([sitDown(service, service.people.ada), sitDown(service, service.people.ben)]);
  await ada.type('Group name…', 'Owls');
  await ada.press('Create');
  await ada.later();
  const code = (await ada.page.locator('[data-grouptour="invite"] code').textContent()) ?? '';
  // Entered in lower case, which has to be accepted as well.
  await ben.type('Paste an invite link or enter a code', code.toLowerCase());
  await ben.press('Join');
  await ben.later();
  await ben.title('Owls').waitFor();

  await ada.press('Settings');
  await ada.type('Rename', 'Night owls');
  await ada.press('Save & close');
  await ben.title('Night owls').waitFor();

  await ada.press('Member options: Ben Okafor');
  await ada.press('Remove from group');
  // The first press opens a dialog with the same name as its button; this one confirms inside it.
  await ada.press('Remove from group', 'Remove from group');
  await ben.page.getByText("You're not in any group yet.").waitFor();

  await ada.page.locator('[data-grouptour="invite"]').getByText('Add a friend').dispatchEvent('click');
  await ada.press('Invite: Ben Okafor');
  await ben.tab('Notifications');
  await ben.press('Accept: Night owls');
  await ben.tab('Study groups');
  await ben.press('Leave: Night owls');
  await ben.press('Leave', 'Leave');
  await ben.page.getByText("You're not in any group yet.").waitFor();

  // The dialog has stayed open since the invitation was sent.
  await ada.press('Close', 'Add a friend');
  await ada.press('Settings');
  await ada.tab('General');
  await ada.tab('Public');
  await ada.press('Save & close');
  // The page does not tell when the change has arrived, so the service is asked until it has. Ben
  // can find the group in the public list after that.
  await expect.poll(() => service.groups.of(service.people.ada)).toMatchObject([{ visibility: 'public' }]);
  await ben.tab('Public groups');
  await ben.press('View: Night owls');
  await ben.press('Join', 'Night owls');
  await ben.title('Night owls').waitFor();

  await ada.press('Settings');
  await ada.tab('Danger');
  await ada.press('Delete group');
  // Both presses go to a button of the same name. Waiting for the question between them makes sure
  // that the second one answers it and does not repeat the first.
  await ada.page.getByText('Delete this group for everyone?').waitFor();
  await ada.press('Delete group');
  await ben.title('Night owls').waitFor({ state: 'detached' });
  expect(service.groups.of(service.people.ada)).toEqual([]);
});
