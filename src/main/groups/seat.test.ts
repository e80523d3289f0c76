/*
 * Runs two signed-in people against a started test service and counts, through the second one's
 * eyes, who sits in a room. The first joins, then either quits or signs out, and the count must
 * fall from 1 to 0.
 */
import { expect, test } from 'vitest';
import { meetPeople } from '../../../test/support/people';
import { startService } from '../../../test/support/service';

test.each(['quits', 'signs out'])('nobody waits in a room for somebody who %s', async (how) => {
  const service = await startService();
  const { ada, ben } = service.people;
  const device = meetPeople(service, service.people.signIn(ada));
  const { id } = service.groups.found('Readers', ada, ben);
  const other = meetPeople(service, service.people.signIn(ben));
  const room = async () =>
    ((await other.ask('groups.rooms', id)) as { rooms: [{ id: number; participants: number }] }).rooms[0];
  const { id: roomId } = await room();

  await device.ask('groups.joinSession', id, roomId);
  expect([device.roomSeat.isHeld(), (await room()).participants]).toEqual([true, 1]);
  if (how === 'quits') await device.roomSeat.releaseOnQuit();
  else {
    // As long as they are there, they keep it.
    await device.roomSeat.leave();
    expect((await room()).participants).toBe(1);
    // Taking the token away is the sign-out here. The same `leave` that kept the seat a moment ago
    // must now give it up.
    device.connection.held.token = null;
    await device.roomSeat.leave();
  }
  expect([device.roomSeat.isHeld(), (await room()).participants]).toEqual([false, 0]);
});
