import type { friends as area } from '../../bridge/friends';
import { isNumber, isRecord, type Json, record, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { DeviceId } from '../device';
import type { Hall } from '../progression/achievements/hall';
import { to } from '../service/address';
import type { CachedReads } from '../service/cachedReads';
import type { Forward, Row } from '../service/forward';
import type { MarkSession } from '../service/since';
import type { Settings } from '../settings';
import type { DataScope, ScopeKey } from '../storage/scope';
import type { Seat } from './seat';

interface Parts {
  forward: Forward;
  invalidateCache: CachedReads['invalidateCache'];
  markSession: MarkSession;
  scope: Pick<DataScope, 'currentScope'>;
  settings: Pick<Settings, 'isFound'>;
  hall: Pick<Hall, 'adoptCheersSent'>;
  deviceId: DeviceId;
  friendSeat: Seat;
  /** That the user focuses. */
  busySeat: Seat;
}

/** Cached reads that hold friendships. A friendship's id does not tell whose profile changes with it, so all go. */
const STANDING = ['friends', 'profile:'];

export function friendHandlers(parts: Parts): HandlersOf<typeof area> {
  const { forward, invalidateCache, markSession, scope, settings, hall, deviceId, friendSeat, busySeat } = parts;
  const { run, ask, tell } = forward;

  /** Whom the skies were last shown to, and whose they are. */
  let shown: { scope: ScopeKey; privacy: Json } | null = null;

  const cheerHistory = ([friendshipId]: readonly unknown[]): Row => ({
    ...to`GET /api/cheers/with/${friendshipId}`,
    cached: { key: `cheer-history:${friendshipId}`, seconds: 30 },
  });
  const cofocusHistory = ([friendshipId, page]: readonly unknown[]): Row => ({
    ...to`GET /api/cofocus/history`,
    query: { friendship_id: friendshipId, page },
    cached: { key: `cofocus-history:${friendshipId}:${page}`, seconds: 30 },
  });

  /** The session in which the user sits on this device. */
  let seatIn: unknown;
  const leaveFriend = (): Row => ({ ...to`POST /api/cofocus/leave`, body: { device_id: deviceId() } });
  function sit(id: unknown): void {
    seatIn = id;
    friendSeat.take(leaveFriend());
  }

  /** Reads the next tabs of a friend's profile ahead. */
  function readAhead(friendshipId: unknown): void {
    for (const row of [cheerHistory([friendshipId]), cofocusHistory([friendshipId, 1])]) run(row).catch(() => {});
  }

  return {
    list: ask(() => ({ ...to`GET /api/friends`, cached: { key: 'friends', seconds: 45, kept: 'friends' } })),
    add: ask(([code]) => ({
      ...to`POST /api/friends`,
      body: { code: text(code).trim().toUpperCase() },
      drops: STANDING,
    })),
    accept: tell(([id]) => ({ ...to`POST /api/friends/${id}/accept`, drops: STANDING })),
    remove: tell(([id]) => ({ ...to`DELETE /api/friends/${id}`, drops: STANDING })),
    setMute: ask(([id, prefs]) => ({ ...to`PATCH /api/friends/${id}/mute`, body: record(prefs), drops: ['friends'] })),
    rotateCode: ask(() => to`POST /api/friends/invite-code/rotate`),

    profile: ask(([id]) => {
      const { sameToken } = markSession();
      return {
        ...to`GET /api/users/${id}/profile`,
        cached: { key: `profile:${id}`, seconds: 60 },
        after: ({ friendshipId }) => void (friendshipId && sameToken() && readAhead(friendshipId)),
      };
    }),
    skies: ask(([id]) => ({ ...to`GET /api/users/${id}/skies`, cached: { key: `skies:${id}`, seconds: 300 } })),
    friendRequest: ask(([id]) => ({
      ...to`POST /api/users/${id}/friend-request`,
      drops: ['friends', `profile:${id}`],
    })),
    block: tell(([id]) => ({ ...to`POST /api/users/${id}/block`, drops: ['friends', 'blocks', `profile:${id}`] })),
    unblock: tell(([id]) => ({ ...to`DELETE /api/users/${id}/block`, drops: ['friends', 'blocks', `profile:${id}`] })),
    blocks: ask(() => ({ ...to`GET /api/blocks`, cached: { key: 'blocks', seconds: 120 } })),

    async pushProfile([profile]) {
      // A page tells of the user whose documents it shows: the status of a user who is gone must not go out under the
      // name of the next. While the settings cannot be read, it does not know what they hide.
      const { token, ownDocuments } = markSession();
      if (token && !(ownDocuments() && settings.isFound())) return;
      const { privacy } = record(profile);
      const owner = scope.currentScope();
      await run({
        ...to`PUT /api/social/profile`,
        body: record(profile),
        after() {
          if (!isRecord(privacy)) return;
          if (shown?.scope !== owner || showsSkiesElse(shown.privacy, privacy)) invalidateCache(['skies:']);
          shown = { scope: owner, privacy };
        },
      });
    },
    nameOnStream: async () => isNameOnStream(await run(to`GET /api/social/profile`)),
    setNameOnStream: async ([on]) =>
      isNameOnStream(await run({ ...to`PATCH /api/social/privacy`, body: { nameOnStream: on === true } })),

    cheer: tell(([friendshipId, cheer]) => {
      const { messageId, deliver, face } = record(cheer);
      const { ownDocuments } = markSession();
      return {
        ...to`POST /api/cheers`,
        body: {
          friendship_id: friendshipId,
          message_id: messageId,
          deliver_in_person: deliver,
          face: face ?? null,
        },
        after: ({ cheersSent }) => void (isNumber(cheersSent) && ownDocuments() && hall.adoptCheersSent(cheersSent)),
      };
    }),
    cheerHistory: ask(cheerHistory),
    cheerPending: ask(() => ({ ...to`GET /api/cheers/pending`, cached: { key: 'cheer-pending', seconds: 10 } })),
    cheerNotifications: ask(() => ({
      ...to`GET /api/cheers/notifications`,
      cached: { key: 'cheers', seconds: 120, kept: 'cheers' },
    })),
    cheerMarkSeen: tell(() => ({ ...to`POST /api/cheers/seen`, drops: ['cheers', 'friends'], canWait: true })),
    cheerRespond: ask(([id, replyId]) => ({ ...to`POST /api/cheers/${id}/respond`, body: { reply_id: replyId } })),
    cheerIgnore: ask(([id]) => to`POST /api/cheers/${id}/ignore`),

    cofocusState: ask(() => ({
      ...to`GET /api/cofocus/state`,
      after: ({ session }) => void (record(session).invite_id !== seatIn && friendSeat.drop()),
    })),
    cofocusInvite: ask(([friendshipId, minutes]) => ({
      ...to`POST /api/cofocus/invites`,
      body: { friendship_id: friendshipId, minutes },
    })),
    cofocusAccept: ask(([id]) => to`POST /api/cofocus/invites/${id}/accept`),
    cofocusReject: ask(([id, reason, minutes]) => ({
      ...to`POST /api/cofocus/invites/${id}/reject`,
      body: { reason: reason ?? null, minutes: minutes ?? null },
    })),
    cofocusCancel: ask(([id]) => to`POST /api/cofocus/invites/${id}/cancel`),
    cofocusJoin: ask(([id]) => {
      sit(id);
      return { ...to`POST /api/cofocus/invites/${id}/join`, body: { device_id: deviceId() } };
    }),
    cofocusHeartbeat: ask(([id]) => {
      // The program may have begun in the middle of it.
      sit(id);
      return to`POST /api/cofocus/invites/${id}/heartbeat`;
    }),
    cofocusLeave: ask(() => {
      // It says as well that the user is free.
      busySeat.drop();
      return friendSeat.leaving(leaveFriend());
    }),
    cofocusBusy: ask(([minutes]) => {
      busySeat.take(to`POST /api/cofocus/free`);
      return { ...to`POST /api/cofocus/busy`, body: { minutes } };
    }),
    cofocusFree: ask(() => busySeat.leaving(to`POST /api/cofocus/free`)),
    cofocusPause: ask(() => to`POST /api/cofocus/pause`),
    cofocusResume: ask(() => to`POST /api/cofocus/resume`),
    cofocusHistory: ask(cofocusHistory),
  };
}

const isNameOnStream = (profile: unknown): boolean => record(profile).nameOnStream === true;

/** Whether others may see more or fewer of the user's skies than before. A field that is missing is off. */
const showsSkiesElse = (before: Json, after: Json): boolean =>
  ['skiesSolo', 'skiesDuo', 'skiesGroup'].some((row) =>
    ['friends', 'privateGroups', 'publicGroups'].some(
      (audience) => Boolean(record(before[row])[audience]) !== Boolean(record(after[row])[audience]),
    ),
  );
