import { expect, test, vi } from 'vitest';
import { type Pattern, type Reply, reply, tooMany } from '../../../test/service/router';
import { meetPeople } from '../../../test/support/people';
import { startService } from '../../../test/support/service';

const rule = (reason: string) => reply(409, { reason });

test.each<[operation: string, pattern: Pattern, answer: Reply, failure: string]>([
  ['friends.accept', 'POST /api/friends/:id/accept', reply(422, { message: 'No.', reason: 'x' }), 'HTTP422::No.'],
  ['friends.accept', 'POST /api/friends/:id/accept', rule('cooldown'), 'HTTP409::'],
  ['coop.requestDuo', 'POST /api/coop/duo', rule('cooldown'), 'HTTP409::I18N::coop.refusal.cooldown'],
  ['coop.requestGroup', 'POST /api/groups/:id/coop', rule('daily'), 'HTTP409::I18N::coop.refusal.daily'],
  ['coop.cancelGroup', 'POST /api/groups/:id/coop/cancel', rule('cooldown'), 'HTTP409::'],
  ['groups.show', 'GET /api/groups/:id', reply(403, { message: 'Members only.' }), 'HTTP403::Members only.'],
  ['groups.show', 'GET /api/groups/:id', reply(500), 'HTTP500::'],
  [
    'groups.rename',
    'PATCH /api/groups/:id',
    reply(422, { message: 'No.', errors: { name: ['Too short.', 'Rude.'], mode: ['?'] } }),
    'HTTP422::name@@Too short.',
  ],
  [
    'groups.rename',
    'PATCH /api/groups/:id',
    reply(422, { message: 'No.', errors: { name: [] } }),
    'HTTP422::name@@No.',
  ],
])('%s, refused at %s, tells why', async (operation, pattern, answer, failure) => {
  const service = await startService();
  service.fail(pattern, { answer });
  const { ask } = meetPeople(service, service.people.signIn(service.people.ada));
  await expect(ask(operation, 7)).rejects.toThrow(new Error(failure));
});

test('"too many requests" quiets all of them but what never fails; the refusal of a rule quiets nothing', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const service = await startService();
  const { ask } = meetPeople(service, service.people.signIn(service.people.ada));
  service.fail('GET /api/cheers/notifications', { answer: reply(200, { cheers: [] }) });
  service.fail('GET /api/coop/state', { answer: tooMany({ reason: 'daily' }) }, 1);
  await expect(ask('coop.state')).rejects.toThrow('HTTP429::Too many requests.');
  await ask('friends.cheerNotifications');

  service.fail('GET /api/groups', { answer: tooMany() });
  await expect(ask('groups.list')).rejects.toThrow('HTTP429::Too many requests.');
  const asked = service.received().length;
  for (const operation of ['coop.state', 'friends.blocks', 'groups.invites']) {
    await expect(ask(operation)).rejects.toThrow('HTTP429::Easy there, the server is catching up.');
  }
  await ask('friends.cheerMarkSeen');
  await ask('notifications.seen');
  expect(await ask('friends.cheerNotifications')).toEqual({ cheers: [] });
  expect(service.received()).toHaveLength(asked);
  expect(await ask('realtime.config')).toBeTruthy();
});
