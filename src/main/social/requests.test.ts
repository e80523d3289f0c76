import { expect, test } from 'vitest';
import { meetPeople } from '../../../test/support/people';
import { startService } from '../../../test/support/service';

const DEVICE = { device_id: 'desk' };

/** What a page asks, and what reaches the service. */
const REQUESTS: [operation: string, args: unknown[], request: string, body?: unknown][] = [
  ['friends.list', [], 'GET /api/friends'],
  ['friends.add', [' ab12cd '], 'POST /api/friends', { code: 'AB12CD' }],
  ['friends.accept', [7], 'POST /api/friends/7/accept'],
  ['friends.remove', [7], 'DELETE /api/friends/7'],
  ['friends.setMute', [7, { cheers: true }], 'PATCH /api/friends/7/mute', { cheers: true }],
  ['friends.rotateCode', [], 'POST /api/friends/invite-code/rotate'],
  ['friends.profile', [3], 'GET /api/users/3/profile'],
  ['friends.skies', [3], 'GET /api/users/3/skies'],
  ['friends.friendRequest', [3], 'POST /api/users/3/friend-request'],
  ['friends.block', [3], 'POST /api/users/3/block'],
  ['friends.unblock', [3], 'DELETE /api/users/3/block'],
  ['friends.blocks', [], 'GET /api/blocks'],
  ['friends.pushProfile', [{ pet: 'Pip', privacy: {} }], 'PUT /api/social/profile', { pet: 'Pip', privacy: {} }],
  ['friends.nameOnStream', [], 'GET /api/social/profile'],
  ['friends.setNameOnStream', ['yes'], 'PATCH /api/social/privacy', { nameOnStream: false }],
  [
    'friends.cheer',
    [7, { messageId: 'proud', deliver: true }],
    'POST /api/cheers',
    { friendship_id: 7, message_id: 'proud', deliver_in_person: true, face: null },
  ],
  ['friends.cheerHistory', [7], 'GET /api/cheers/with/7'],
  ['friends.cheerPending', [], 'GET /api/cheers/pending'],
  ['friends.cheerNotifications', [], 'GET /api/cheers/notifications'],
  ['friends.cheerMarkSeen', [], 'POST /api/cheers/seen'],
  ['friends.cheerRespond', [4, 'thanks'], 'POST /api/cheers/4/respond', { reply_id: 'thanks' }],
  ['friends.cheerIgnore', [4], 'POST /api/cheers/4/ignore'],
  ['friends.cofocusState', [], 'GET /api/cofocus/state'],
  ['friends.cofocusInvite', [7, 25], 'POST /api/cofocus/invites', { friendship_id: 7, minutes: 25 }],
  ['friends.cofocusAccept', [5], 'POST /api/cofocus/invites/5/accept'],
  ['friends.cofocusReject', [5], 'POST /api/cofocus/invites/5/reject', { reason: null, minutes: null }],
  ['friends.cofocusReject', [5, 'later', 9], 'POST /api/cofocus/invites/5/reject', { reason: 'later', minutes: 9 }],
  ['friends.cofocusCancel', [5], 'POST /api/cofocus/invites/5/cancel'],
  ['friends.cofocusJoin', [5], 'POST /api/cofocus/invites/5/join', DEVICE],
  ['friends.cofocusHeartbeat', [5], 'POST /api/cofocus/invites/5/heartbeat'],
  ['friends.cofocusLeave', [], 'POST /api/cofocus/leave', DEVICE],
  ['friends.cofocusBusy', [25], 'POST /api/cofocus/busy', { minutes: 25 }],
  ['friends.cofocusFree', [], 'POST /api/cofocus/free'],
  ['friends.cofocusPause', [], 'POST /api/cofocus/pause'],
  ['friends.cofocusResume', [], 'POST /api/cofocus/resume'],
  ['friends.cofocusHistory', [7, 2], 'GET /api/cofocus/history?friendship_id=7&page=2'],
];

test('each operation sends what the service expects, and signed out nothing', async () => {
  const service = await startService();
  const member = meetPeople(service, service.people.signIn(service.people.ada));
  const guest = meetPeople(service);
  for (const [operation, args, request, body] of REQUESTS) {
    await expect(guest.ask(operation, ...args)).rejects.toThrow(/^I18N::error\.signIn(Friends|Groups)$/);
    const before = service.received().length;
    await member.ask(operation, ...args).catch(() => {});
    const [sent] = service.received().slice(before);
    const query = String(sent?.query ?? '');
    const seen = [operation, `${sent?.method} ${sent?.path}${query && `?${query}`}`, sent?.body];
    expect(seen).toEqual([operation, request, body]);
  }
});

test('no id leads to another address', async () => {
  const service = await startService();
  const { ask } = meetPeople(service, service.people.signIn(service.people.ada));
  for (const id of ['.', '..', '', null, {}, '\ud800']) {
    await expect(ask('friends.remove', id)).rejects.toThrow('HTTP404::');
  }
  expect(service.received()).toEqual([]);
  await ask('friends.remove', '7/../../me?x#y').catch(() => {});
  expect(service.received()[0]?.path).toBe('/api/friends/7%2F..%2F..%2Fme%3Fx%23y');
});
