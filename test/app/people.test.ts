/*
 * Plays two users, each with a program of their own, against one shared service, and follows what
 * one does into what the other reads. `sitDown` starts and signs in a program, and the `ask` it
 * returns calls operations of `window.api` from inside the page. The steps build on each other:
 * the friendship's id carries the cheer and the shared focus, the group's id carries the room, and
 * signing out turns Ben into a guest for the last part.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { record } from '../../src/shared/read';
import type { Person } from '../service/people';
import type { StandIn } from '../service/service';
import { signIn, signOut, startApp } from '../support/app';
import { openDesk } from '../support/desk';
import { startService } from '../support/service';

/** A person at a program of their own. */
async function sitDown(service: StandIn, person: Person) {
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  await signIn(page, person);
  return { app, page, ask: asking(page) };
}

/** Asks the core as the page does: `friends.accept`. */
const asking =
  (page: Page) =>
  (operation: string, ...args: unknown[]): Promise<Record<string, unknown>> =>
    page.evaluate(
      async ([operation, args]) => {
        // `friends.accept` becomes the area `friends` and the name `accept`. An operation that
        // does not exist yields undefined instead of throwing, so a misspelt one shows up in the
        // expectation that follows.
        const [area = '', name = ''] = operation.split('.');
        // News would drop what the core keeps of earlier reads.
        await window.api.social.invalidate(['friends', 'notifications', 'cheer-pending', 'groups']);
        const operations = (window.api as unknown as Record<string, Record<string, (...args: unknown[]) => unknown>>)[
          area
        ];
        return (await operations?.[name]?.(...args)) as Record<string, unknown>;
      },
      [operation, args] as const,
    );

test('two people become friends, cheer, focus in a room and with a stranger, each at a program of their own', async () => {
  const service = await startService();
  const { ada: adaHerself, ben: benHimself } = service.people;
  const [ada, ben] = await Promise.all([sitDown(service, adaHerself), sitDown(service, benHimself)]);

  const { invite_code } = await ada.ask('friends.list');
  // The code is sent in lower case with a space at either end, so joining has to tolerate how
  // people type and paste it.
  expect(await ben.ask('friends.add', ` ${String(invite_code).toLowerCase()} `)).toMatchObject({ status: 'pending' });
  const { incoming } = (await ada.ask('friends.list')) as { incoming: { friendship_id: number; name: string }[] };
  expect(incoming).toMatchObject([{ name: 'Ben Okafor' }]);
  const friendship = incoming[0]?.friendship_id;
  await ada.ask('friends.accept', friendship);
  expect(await ben.ask('friends.list')).toMatchObject({
    friends: [{ name: 'Ada Winter', online: true }],
    outgoing: [],
  });

  await ada.ask('friends.cheer', friendship, { messageId: 'enc1', deliver: true, face: 'wink' });
  const { pending } = (await ben.ask('friends.cheerPending')) as { pending: { id: number }[] };
  expect(pending).toMatchObject([{ from: 'Ada Winter', message_id: 'enc1', face: 'wink' }]);
  await ben.ask('friends.cheerRespond', pending[0]?.id, 'onIt');
  const { notifications } = await ada.ask('notifications.list');
  expect(notifications).toMatchObject([{ type: 'cheer_reply', actorName: 'Ben Okafor', data: { reply_id: 'onIt' } }]);

  const { invite_id } = await ada.ask('friends.cofocusInvite', friendship, 25);
  await ben.ask('friends.cofocusAccept', invite_id);
  // The order matters: the first to join waits for the other, and the second join makes the
  // session active.
  expect(await ben.ask('friends.cofocusJoin', invite_id)).toMatchObject({ phase: 'waiting' });
  expect(await ada.ask('friends.cofocusJoin', invite_id)).toMatchObject({ phase: 'active', partner_present: true });
  await ben.ask('friends.cofocusLeave');
  expect(await ada.ask('friends.cofocusState')).toMatchObject({ session: { partner_left: true } });

  const { group } = (await ada.ask('groups.create', 'Early birds')) as { group: { id: number; inviteLink: string } };
  await ben.ask('groups.join', group.inviteLink);
  const { rooms } = (await ben.ask('groups.rooms', group.id)) as { rooms: { id: number }[] };
  const room = rooms[0]?.id;
  await ben.ask('groups.joinSession', group.id, room);
  expect(await ada.ask('groups.room', group.id)).toMatchObject({
    active: true,
    participants: [{ name: 'Ben Okafor' }],
  });
  expect(await ben.ask('realtime.authChannel', '1.2', `presence-room.${room}`)).toMatchObject({ auth: /./ });
  // The `sv` locale writes the local date as year-month-day. The 1500 credited here comes back
  // below as a `daily` of 25, which is 1500 / 60.
  await ben.ask('groups.creditRoom', group.id, room, 1500, new Date().toLocaleDateString('sv'), 9);
  const { members } = await ada.ask('groups.show', group.id);
  // An array in `toMatchObject` has to agree in length and order too, so this also says that the
  // group has two members and that Ada comes first.
  expect(members).toMatchObject([{ daily: 0 }, { name: 'Ben Okafor', daily: 25 }]);

  await signOut(ben.page);
  // Signed out, Ben is refused what needs an account, yet the stranger calls below still serve him
  // as a guest.
  await expect(ben.ask('friends.list')).rejects.toThrow('I18N::error.signInFriends');
  // Ada queues first and has to wait. Ben's join makes the pair, which Ada learns of by polling,
  // and each gets a token of their own. Asking for 25 and 50 does not keep them apart.
  expect(await ada.ask('stranger.join', 25)).toMatchObject({ state: 'waiting' });
  const { token: guestSeat } = await ben.ask('stranger.join', 50);
  const { token: seat, partner } = await ada.ask('stranger.poll');
  expect(partner).toMatchObject({ name: expect.stringMatching(/./) });
  // Ben reports before Ada asks, as her view of his presence depends on what the service has heard
  // from him.
  await ben.ask('stranger.sync', guestSeat);
  expect(await ada.ask('stranger.sync', seat)).toMatchObject({ status: 'active', partnerPresence: 'here' });
  await openDesk(ben.app.folder).tray('Quit Tovrin');
  await ben.app.ended;
  const farewells = service.received('POST /api/stranger/guest/session/:token/sync').map(({ body }) => record(body));
  // Quitting has to send one farewell, marked as unattended. For Ada the session therefore stays
  // active with a partner who is reconnecting, rather than one who has left.
  expect(farewells.filter(({ leave }) => leave)).toMatchObject([{ unattended: true }]);
  expect(await ada.ask('stranger.sync', seat)).toMatchObject({ status: 'active', partnerPresence: 'reconnecting' });
});
