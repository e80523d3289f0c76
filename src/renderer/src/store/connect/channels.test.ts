import { expect, onTestFinished, test, vi } from 'vitest';
import { meetPeople } from '../../../../../test/support/people';
import { startService } from '../../../../../test/support/service';
import { openStore } from '../../../../../test/support/store';
import { system } from '../../../../bridge/system';
import { anAccount } from '../../testing/fixtures';

test('what others send while the connection is away, or the computer asleep, is there afterwards', async () => {
  const service = await startService();
  const { people, friends, live } = service;
  const { ada, ben } = people;
  friends.befriend(ada, ben);
  const [hers, his] = [ada, ben].map((person) => meetPeople(service, people.signIn(person)).ask) as [Ask, Ask];
  const known = (await his('friends.list')) as { friends: [{ friendship_id: number }] };
  const inviteTo = async (name: string) => {
    const { group } = (await his('groups.create', name)) as { group: { id: number } };
    await his('groups.invite', group.id, known.friends[0].friendship_id);
  };

  const { state, setState, tell } = await openStore({
    realtime: {
      config: () => hers('realtime.config'),
      authChannel: (...asked) => hers('realtime.authChannel', ...asked),
    },
    groups: { list: () => hers('groups.list'), invites: () => hers('groups.invites') },
    social: { invalidate: () => undefined },
  });
  setState({ account: anAccount({ signedIn: true, id: ada.id, email: ada.email }) });
  const { openChannels } = await import('./channels');
  onTestFinished(openChannels());
  const invited = () => state().groupInvites?.map(({ group_name }) => group_name);
  const pulses = () => [state().socialPulse, state().roomsPulse];
  await vi.waitFor(() => expect(pulses()).toEqual([1, 1]), 10_000);

  live.set('refusing');
  await inviteTo('Owls');
  live.set('well');
  await vi.waitFor(() => expect(invited()).toEqual(['Owls']), 10_000);
  // Screens that show friends, cheers or groups read them anew.
  await vi.waitFor(() => expect(pulses()).toEqual([2, 2]));

  live.set('silent');
  await inviteTo('Larks');
  tell(system.onWake, 'resume');
  await vi.waitFor(() => expect(invited()).toEqual(['Owls', 'Larks']));
});

type Ask = ReturnType<typeof meetPeople>['ask'];
