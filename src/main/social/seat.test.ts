import { expect, test } from 'vitest';
import { meetPeople } from '../../../test/support/people';
import { startService } from '../../../test/support/service';

async function sitDown(place: 'room' | 'friend') {
  const service = await startService();
  const { ada, ben } = service.people;
  const device = meetPeople(service, service.people.signIn(ada));
  const other = meetPeople(service, service.people.signIn(ben));
  if (place === 'room') {
    const { id } = service.groups.found('Readers', ada, ben);
    const room = async () =>
      ((await other.ask('groups.rooms', id)) as { rooms: [{ id: number; participants: number }] }).rooms[0];
    await device.ask('groups.joinSession', id, (await room()).id);
    return { device, seat: device.roomSeat, isThere: async () => (await room()).participants === 1 };
  }
  service.friends.befriend(ada, ben);
  const { friends } = (await device.ask('friends.list')) as { friends: [{ friendship_id: number }] };
  const invite = (await device.ask('friends.cofocusInvite', friends[0].friendship_id, 25)) as { invite_id: number };
  await other.ask('friends.cofocusAccept', invite.invite_id);
  for (const one of [device, other]) await one.ask('friends.cofocusJoin', invite.invite_id);
  await device.ask('friends.cofocusState');
  const state = async () => (await other.ask('friends.cofocusState')) as { session: { partner_left: boolean } };
  return { device, seat: device.friendSeat, isThere: async () => !(await state()).session.partner_left };
}

test.each([
  ['room', 'quits'],
  ['room', 'signs out'],
  ['friend', 'quits'],
  ['friend', 'signs out'],
] as const)('nobody waits for somebody who %2$s: %1$s', async (place, how) => {
  const { device, seat, isThere } = await sitDown(place);
  expect([seat.isHeld(), await isThere()]).toEqual([true, true]);
  if (how === 'quits') await seat.releaseOnQuit();
  else {
    // As long as they are there, they keep it.
    await seat.leave();
    expect(await isThere()).toBe(true);
    device.connection.held.token = null;
    await seat.leave();
  }
  expect([seat.isHeld(), await isThere()]).toEqual([false, false]);
});

test('a seat is held until the service has heard that it is given back, or says that the session is over', async () => {
  const { device, seat } = await sitDown('friend');
  await device.ask('friends.cofocusLeave');
  expect(seat.isHeld()).toBe(false);
  await device.ask('friends.cofocusHeartbeat', 1).catch(() => {});
  expect(seat.isHeld()).toBe(true);
  await device.ask('friends.cofocusState');
  expect(seat.isHeld()).toBe(false);
});
