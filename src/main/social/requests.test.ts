import { expect, test } from 'vitest';
import { meetPeople } from '../../../test/support/people';
import { startService } from '../../../test/support/service';

const DEVICE = { device_id: 'desk' };

type Case = [operation: string, args: unknown[], request: string, body?: unknown];
/** What a page asks, and what reaches the service. */
const REQUESTS: Case[] = [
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

  ['notifications.list', [], 'GET /api/notifications'],
  ['notifications.more', [90], 'GET /api/notifications?before=90'],
  ['notifications.seen', [], 'POST /api/notifications/seen'],
  ['mail.show', [12], 'GET /api/mail/12'],

  ['coop.state', [], 'GET /api/coop/state'],
  ['coop.requestDuo', [7], 'POST /api/coop/duo', { friendship_id: 7 }],
  ['coop.requestGroup', [2], 'POST /api/groups/2/coop'],
  ['coop.cancelGroup', [2], 'POST /api/groups/2/coop/cancel'],
  ...['accept', 'decline', 'withdraw', 'abandon', 'rejoin'].map(
    (verb): Case => [`coop.${verb}`, [6], `POST /api/coop/challenges/6/${verb}`],
  ),
  ['coop.show', [6], 'GET /api/coop/challenges/6'],
  ['coop.name', [6, { art_name: 'Fox' }], 'PATCH /api/coop/challenges/6', { art_name: 'Fox' }],
  ['coop.groupHistory', [2], 'GET /api/groups/2/coop?page=1'],
  ['coop.mine', [], 'GET /api/coop/mine?page=1&per_page=60'],
  ['coop.profilePin', [6, false], 'PATCH /api/coop/challenges/6/profile', { show_on_profile: false }],

  ['groups.list', [], 'GET /api/groups'],
  ['groups.create', ['Owls', { mode: 'chill' }], 'POST /api/groups', { name: 'Owls', mode: 'chill' }],
  ['groups.join', ['https://example.org/g/ab12cd?from=mail'], 'POST /api/groups/join', { code: 'AB12CD' }],
  ['groups.join', [` ${'no code '.repeat(40)}`], 'POST /api/groups/join', { code: 'no code '.repeat(25) }],
  ['groups.invitePreview', [' ab c+ '], 'GET /api/groups/invite?code=ab+c%2B'],
  ['groups.discover', [{ q: ' ', region: 'global', page: 1 }], 'GET /api/groups/discover?page=1'],
  [
    'groups.discover',
    [{ region: 'de', perPage: 20, page: 2, dir: 'desc', sort: 'name', q: ' owls ' }],
    'GET /api/groups/discover?q=owls&sort=name&dir=desc&page=2&perPage=20&region=de',
  ],
  ['groups.joinPublic', [2], 'POST /api/groups/2/join-public'],
  ['groups.publicPreview', [2], 'GET /api/groups/2/public-preview'],
  ['groups.show', [2], 'GET /api/groups/2'],
  ['groups.rename', [2, 'Larks'], 'PATCH /api/groups/2', { name: 'Larks' }],
  ['groups.settings', [2, { mode: 'chill' }], 'POST /api/groups/2/settings', { mode: 'chill' }],
  ['groups.regenerateCode', [2], 'POST /api/groups/2/regenerate-code'],
  ['groups.notificationPrefs', [2, { coopApp: true }], 'POST /api/groups/2/notification-prefs', { coopApp: true }],
  ['groups.leave', [2], 'POST /api/groups/2/leave', { new_owner_id: null }],
  ['groups.remove', [2], 'DELETE /api/groups/2'],
  ['groups.removeMember', [2, 3], 'DELETE /api/groups/2/members/3'],
  ['groups.setFallbackOwner', [2, 3], 'POST /api/groups/2/fallback-owner', { fallback_owner_id: 3 }],
  ['groups.setChallenge', [2, 600], 'POST /api/groups/2/challenge', { goal_minutes: 600 }],
  [
    'groups.setCommitment',
    [2, { daily_minutes: null, weekly_minutes: null }],
    'POST /api/groups/2/commitment',
    { daily_minutes: null, weekly_minutes: null },
  ],
  ['groups.commitReminder', [2, { app: true }], 'POST /api/groups/2/commit-reminder', { app: true }],
  ['groups.commitVisibility', [2, false], 'POST /api/groups/2/commit-visibility', { show_to_members: false }],
  ['groups.bank', [2], 'GET /api/groups/2/bank'],
  ['groups.allocate', [2, 30], 'POST /api/groups/2/allocate', { minutes: 30 }],
  ['groups.invites', [], 'GET /api/groups/invites'],
  ['groups.invite', [2, 7], 'POST /api/groups/2/invite', { friendship_id: 7 }],
  ['groups.inviteByCode', [2, ' ab12cd'], 'POST /api/groups/2/invite-by-code', { code: ' ab12cd' }],
  ['groups.acceptInvite', [8], 'POST /api/groups/invites/8/accept'],
  ['groups.declineInvite', [8], 'DELETE /api/groups/invites/8'],
  ['groups.rooms', [2], 'GET /api/groups/2/rooms'],
  ['groups.createRoom', [2, { kind: 'timeless' }], 'POST /api/groups/2/rooms', { kind: 'timeless' }],
  ['groups.roomDetail', [2, 9], 'GET /api/groups/2/rooms/9'],
  ['groups.renameRoom', [2, 9, 'Attic'], 'PATCH /api/groups/2/rooms/9', { name: 'Attic' }],
  ['groups.deleteRoom', [2, 9], 'DELETE /api/groups/2/rooms/9'],
  ['groups.joinSession', [2, 9], 'POST /api/groups/2/rooms/9/join', DEVICE],
  ['groups.heartbeatRoom', [2, 9], 'POST /api/groups/2/rooms/9/heartbeat', DEVICE],
  [
    'groups.creditRoom',
    [2, 9, 300, '2026-03-04', 10],
    'POST /api/groups/2/rooms/9/credit',
    { seconds: 300, date: '2026-03-04', hour: 10 },
  ],
  ['groups.leaveSession', [2, 9], 'POST /api/groups/2/rooms/9/leave', DEVICE],
  ['groups.sessions', [2], 'GET /api/groups/2/sessions'],
  ['groups.room', [2], 'GET /api/groups/2/room'],
  ['groups.startRoom', [2, 25], 'POST /api/groups/2/room', { minutes: 25, ...DEVICE }],
  ['groups.joinRoom', [2], 'POST /api/groups/2/room/join', DEVICE],
  ['groups.leaveRoom', [2], 'POST /api/groups/2/room/leave', DEVICE],
  ['groups.charts', [2], 'GET /api/groups/2/charts'],
  ['groups.hall', [2], 'GET /api/groups/2/hall'],
  ['groups.achievements', [2], 'GET /api/groups/2/achievements'],
  ['groups.weeklySummary', [2], 'GET /api/groups/2/weekly-summary'],
  ['groups.weeklySummary', [2, '2026-W10'], 'GET /api/groups/2/weekly-summary?week=2026-W10'],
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
