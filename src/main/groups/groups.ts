/*
 * Turns each group call of a page into one request to the service. A handler takes the page's
 * arguments as an array, builds a Row from them (address, and where needed body, query, cache key
 * and keys to drop) and leaves the sending to `ask` or `tell` of `forward`. Reads that are cached
 * and writes that drop are tied together only by the spelling of their keys. Sitting in a room
 * also involves `roomSeat`, which is handed the leave call at the join, and a credited room focus
 * is passed on to `hall`.
 */
import type { groups as area } from '../../bridge/groups';
import { parseGroupInvite } from '../../shared/links';
import { record, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { DeviceId } from '../device';
import type { Hall } from '../progression/achievements/hall';
import { queryOf, to } from '../service/address';
import type { Forward, Manner, Row } from '../service/forward';
import type { MarkSession } from '../service/since';
import type { Seat } from '../social/seat';

/** How calls about groups fail: a page shows the message beside the field that it is about. */
export const groupManner: Manner = {
  signIn: 'I18N::error.signInGroups',
  detail({ message, fields }) {
    const [field] = Object.entries(fields);
    return field ? `${field[0]}@@${field[1] || message}` : message;
  },
};

interface Parts {
  forward: Forward;
  markSession: MarkSession;
  hall: Pick<Hall, 'recordGroupRoomFocus'>;
  /**
   * A function, not a value: the id is read anew for each request body that needs it.
   */
  deviceId: DeviceId;
  /**
   * Keeps the ready leave call from joinSession until leaveSession, or until something else has to
   * give the seat back.
   */
  roomSeat: Seat;
}

export function groupHandlers({ forward, markSession, hall, deviceId, roomSeat }: Parts): HandlersOf<typeof area> {
  const { ask, tell } = forward;
  // For changes to which groups the user is in. Search results are stored under 'discover:' plus
  // their query, so the bare 'discover:' stands for the beginning of those keys, not for a whole
  // one.
  const lists = ['groups', 'discover:'];
  // For changes inside one group: the list may show what changed as well as the group's own page.
  // For id 7 this gives 'groups' and 'group:7', the latter being the key that `show` stores under.
  const shown = (id: unknown) => ['groups', `group:${id}`];
  // The join and the leave of a numbered room share this row, so the seat given back is the very
  // one that was taken: same group, same room, same device. The handler of the same name further
  // down is another call; it posts to the group's single `room` and does not touch `roomSeat`.
  const leaveRoom = (id: unknown, roomId: unknown): Row => ({
    ...to`POST /api/groups/${id}/rooms/${roomId}/leave`,
    body: { device_id: deviceId() },
  });

  // A key under `cached` and its counterpart under `drops` must be changed together. `renameRoom`,
  // for one, drops 'room-detail:7:3', which has to match what `roomDetail` stores for room 3 of
  // group 7.
  return {
    list: ask(() => ({ ...to`GET /api/groups`, cached: { key: 'groups', seconds: 30, kept: 'groups' } })),
    create: ask(([name, options]) => {
      // Both options are left out of the body when they are empty or absent, instead of being sent
      // as empty values. Options of { visibility: 'public' } give a body with `name` and
      // `visibility` and no `mode`.
      const { visibility, mode } = record(options);
      return {
        ...to`POST /api/groups`,
        body: { name, ...(visibility ? { visibility } : {}), ...(mode ? { mode } : {}) },
        drops: ['groups'],
      };
    }),
    join: ask(([code]) => ({ ...to`POST /api/groups/join`, body: { code: inviteCode(code) }, drops: lists })),
    invitePreview: ask(([code]) => ({ ...to`GET /api/groups/invite`, query: { code: inviteCode(code) } })),
    discover: ask(([query]) => {
      const { q, sort, dir, page, perPage, region } = record(query);
      // One object serves as the query and as the source of the cache key, so two searches that
      // differ in any part, such as the page number, cannot share a result. Trimming comes first,
      // which lets ' maths ' and 'maths' use the same entry. The page's 'global' goes out as an
      // empty region; other regions pass unchanged.
      const asked = { q: text(q).trim(), sort, dir, page, perPage, region: region === 'global' ? '' : region };
      return {
        ...to`GET /api/groups/discover`,
        query: asked,
        cached: { key: `discover:${queryOf(asked)}`, seconds: 60 },
      };
    }),
    joinPublic: ask(([id]) => ({ ...to`POST /api/groups/${id}/join-public`, drops: lists })),
    publicPreview: ask(([id]) => to`GET /api/groups/${id}/public-preview`),

    show: ask(([id]) => ({ ...to`GET /api/groups/${id}`, cached: { key: `group:${id}`, seconds: 15 } })),
    rename: ask(([id, name]) => ({ ...to`PATCH /api/groups/${id}`, body: { name }, drops: shown(id) })),
    settings: ask(([id, changes]) => ({
      ...to`POST /api/groups/${id}/settings`,
      body: record(changes),
      drops: shown(id),
    })),
    regenerateCode: ask(([id]) => ({ ...to`POST /api/groups/${id}/regenerate-code`, drops: shown(id) })),
    notificationPrefs: ask(([id, prefs]) => ({
      ...to`POST /api/groups/${id}/notification-prefs`,
      body: record(prefs),
      drops: shown(id),
    })),
    leave: tell(([id, newOwner]) => ({
      ...to`POST /api/groups/${id}/leave`,
      body: { new_owner_id: newOwner ?? null },
      drops: lists,
    })),
    remove: tell(([id]) => ({ ...to`DELETE /api/groups/${id}`, drops: lists })),
    removeMember: ask(([id, userId]) => ({ ...to`DELETE /api/groups/${id}/members/${userId}`, drops: shown(id) })),
    setFallbackOwner: ask(([id, userId]) => ({
      ...to`POST /api/groups/${id}/fallback-owner`,
      body: { fallback_owner_id: userId },
      drops: shown(id),
    })),

    setChallenge: ask(([id, minutes]) => ({
      ...to`POST /api/groups/${id}/challenge`,
      body: { goal_minutes: minutes },
      drops: shown(id),
    })),
    setCommitment: ask(([id, minutes]) => ({
      ...to`POST /api/groups/${id}/commitment`,
      body: record(minutes),
      drops: shown(id),
    })),
    commitReminder: ask(([id, levels]) => ({
      ...to`POST /api/groups/${id}/commit-reminder`,
      body: record(levels),
      drops: shown(id),
    })),
    commitVisibility: ask(([id, show]) => ({
      ...to`POST /api/groups/${id}/commit-visibility`,
      body: { show_to_members: show },
      drops: shown(id),
    })),
    bank: ask(([id]) => to`GET /api/groups/${id}/bank`),
    allocate: ask(([id, minutes]) => ({ ...to`POST /api/groups/${id}/allocate`, body: { minutes }, drops: shown(id) })),

    invites: ask(() => to`GET /api/groups/invites`),
    invite: ask(([id, friendshipId]) => ({
      ...to`POST /api/groups/${id}/invite`,
      body: { friendship_id: friendshipId },
    })),
    inviteByCode: ask(([id, code]) => ({ ...to`POST /api/groups/${id}/invite-by-code`, body: { code } })),
    acceptInvite: ask(([inviteId]) => ({ ...to`POST /api/groups/invites/${inviteId}/accept`, drops: lists })),
    declineInvite: ask(([inviteId]) => to`DELETE /api/groups/invites/${inviteId}`),

    rooms: ask(([id]) => to`GET /api/groups/${id}/rooms`),
    createRoom: ask(([id, room]) => ({ ...to`POST /api/groups/${id}/rooms`, body: record(room), drops: ['groups'] })),
    roomDetail: ask(([id, roomId]) => ({
      ...to`GET /api/groups/${id}/rooms/${roomId}`,
      cached: { key: `room-detail:${id}:${roomId}`, seconds: 15 },
    })),
    renameRoom: ask(([id, roomId, name]) => ({
      ...to`PATCH /api/groups/${id}/rooms/${roomId}`,
      body: { name },
      drops: [`room-detail:${id}:${roomId}`],
    })),
    deleteRoom: tell(([id, roomId]) => ({ ...to`DELETE /api/groups/${id}/rooms/${roomId}`, drops: ['groups'] })),
    joinSession: ask(([id, roomId]) => {
      // Must come before the row is returned, and so before the join is sent. If the answer to the
      // join is lost, the service may still count the user as present, and the seat then already
      // has the call that takes them out.
      roomSeat.take(leaveRoom(id, roomId));
      return { ...to`POST /api/groups/${id}/rooms/${roomId}/join`, body: { device_id: deviceId() } };
    }),
    heartbeatRoom: ask(([id, roomId]) => ({
      ...to`POST /api/groups/${id}/rooms/${roomId}/heartbeat`,
      body: { device_id: deviceId() },
      canWait: true,
    })),
    creditRoom: tell(([id, roomId, seconds, date, hour]) => {
      // Marked while the row is built, not inside `after`. A mark made there would describe
      // whoever is signed in by then, not the user who sat the time.
      const { ownDocuments } = markSession();
      return {
        ...to`POST /api/groups/${id}/rooms/${roomId}/credit`,
        body: { seconds, date, hour },
        // The check runs late, when `after` is called, against the mark from the start of the
        // call. If it fails, `&&` skips the local record and the service's credit stands by
        // itself. `void` keeps the result of either side from reaching the caller.
        after: () => void (ownDocuments() && hall.recordGroupRoomFocus(seconds)),
      };
    }),
    leaveSession: ask(([id, roomId]) => roomSeat.leaving(leaveRoom(id, roomId))),
    sessions: ask(([id]) => to`GET /api/groups/${id}/sessions`),

    room: ask(([id]) => to`GET /api/groups/${id}/room`),
    startRoom: ask(([id, minutes]) => ({
      ...to`POST /api/groups/${id}/room`,
      body: { minutes, device_id: deviceId() },
      drops: ['groups'],
    })),
    joinRoom: ask(([id]) => ({
      ...to`POST /api/groups/${id}/room/join`,
      body: { device_id: deviceId() },
      drops: ['groups'],
    })),
    leaveRoom: tell(([id]) => ({
      ...to`POST /api/groups/${id}/room/leave`,
      body: { device_id: deviceId() },
      drops: ['groups'],
    })),

    charts: ask(([id]) => ({ ...to`GET /api/groups/${id}/charts`, cached: { key: `charts:${id}`, seconds: 60 } })),
    hall: ask(([id]) => to`GET /api/groups/${id}/hall`),
    achievements: ask(([id]) => ({
      ...to`GET /api/groups/${id}/achievements`,
      cached: { key: `achievements:${id}`, seconds: 60 },
    })),
    weeklySummary: ask(([id, week]) => ({ ...to`GET /api/groups/${id}/weekly-summary`, query: { week } })),
  };
}

/** A text that is no code at all the service refuses, and needs not read to its end. */
const inviteCode = (typed: unknown): string => parseGroupInvite(text(typed)) ?? text(typed).trim().slice(0, 200);
