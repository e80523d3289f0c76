import { today } from '../../../shared/days';
import { clampBlockSeconds } from '../../../shared/progression/blockCap';
import { hourIn } from '../../../shared/sky/finish';
import { roomKeyOf } from '../../../shared/village/rooms';
import { scopeCurrent, scopeTicket } from '../sync/scope';
import type { Id } from './company';
import { oneAtATime } from './oneAtATime';
import type { Slice } from './slice';
import { villageRooms } from './village';

export interface RoomOfGroup {
  groupId: Id;
  roomId: Id;
  groupName: string;
}

/** A room with the user in it. */
export interface GroupRoom extends Pick<RoomOfGroup, 'groupId' | 'groupName'> {
  id: Id;
  /** In milliseconds. */
  endsAt: number;
  /** In a timeless room one focus follows the other, with breaks outside. */
  kind: 'timed' | 'timeless';
}

/** The break that is due after a focus in a timeless room, in minutes. */
export interface SessionBreakPrompt extends RoomOfGroup {
  /** How many periods of focus there have been. */
  cycles: number;
  isLong: boolean;
  breakMins: number;
  longMin: number;
  longMax: number;
}

/** A room to sit down in. */
export interface RoomToJoin extends RoomOfGroup, Pick<GroupRoom, 'kind'> {
  /** How long the focus there is: what is left of a timed room. Without it, the usual length. */
  minutes?: number;
}

/**
 * The user's seat in a room of one of their groups.
 *
 *                 take a break            rejoin
 *   seated ──────────────────▶ on a break ───────▶ seated, or alone when the room is gone
 *     │                             │
 *     └── leave, or the room ends ──┴── end ─────▶ nowhere
 */
export interface Rooms {
  groupRoom: GroupRoom | null;
  pendingSessionBreak: SessionBreakPrompt | null;
  /** The room that the user has left for a break. */
  sessionRejoin: RoomOfGroup | null;
  /** The group whose room the user was taken out of, since they did not answer; until they are told. It may have no name. */
  leftUnanswered: string | null;

  /** The tasks and steps that the user wants to get done there, in order. */
  sessionTasks: readonly string[];
  /** Seconds of the open focus that are unsorted focus already, or that the group has got. */
  sessionBanked: number;
  sessionCreditedSeconds: number;
  sessionCycles: number;
  sessionTotalSeconds: number;

  /** When the user last lost a seat, in milliseconds, and why: `busy` is a room that may still be there. */
  sessionGoneAt: number;
  sessionGoneGroup: string;
  sessionGoneReason: 'deleted' | 'removed' | 'network' | 'gone' | 'busy';
  /** The last group that was lost; `seq` grows with each. */
  groupGone: { seq: number; id: Id; name: string; why: 'removed' | 'deleted' } | null;
  noteGroupGone(id: Id, name: string, why: 'removed' | 'deleted'): void;

  /**
   * Sits down in a room and begins to focus there, with a plan (tasks and steps, in order) or without. The user leaves every
   * other seat, and an open period is stopped. Fails as the service does when it lets nobody in. False when nothing has begun,
   * and no seat is held: another device is busy, of which the user is told, another join is under way, or the core refuses.
   */
  joinGroupRoom(room: RoomToJoin, plan?: readonly string[]): Promise<boolean>;
  /**
   * The user is out at once; the answer comes when the group has got what was sat there. With `creditedLocally` the focus
   * has counted for the user as shared already.
   */
  leaveGroupRoom(how?: { creditedLocally?: boolean }): Promise<void>;
  /** Without minutes the user only leaves, and may come back. */
  takeSessionBreak(minutes: number | null): Promise<void>;
  /** Goes on with the next focus. */
  skipSessionBreak(): Promise<void>;
  /** Back from the break. When the room may still be there but cannot be entered, the offer stays. */
  rejoinSession(): Promise<void>;
  endSessionRejoin(): void;
}

const NO_SESSION = {
  sessionTasks: [],
  sessionBanked: 0,
  sessionCreditedSeconds: 0,
  sessionCycles: 0,
  sessionTotalSeconds: 0,
} as const;

/** What is true for a user who is in no room. */
export const NO_ROOM = {
  groupRoom: null,
  pendingSessionBreak: null,
  sessionRejoin: null,
  leftUnanswered: null,
  ...NO_SESSION,
} as const;

/** The service no longer knows the room, or does not let the user in any more. */
const isGone = (error: unknown): boolean => /HTTP(403|404|410)::/.test(String(error));

const isSame = (one: RoomOfGroup, other: RoomOfGroup): boolean =>
  one.groupId === other.groupId && one.roomId === other.roomId;

/** Who sat where in it. */
const forgetPlaces = ({ groupId, roomId }: Pick<RoomOfGroup, 'groupId' | 'roomId'>): void =>
  villageRooms.forgetRoom(roomKeyOf(groupId, roomId));

export const rooms: Slice<Rooms> = (set, get) => {
  const lengthMs = () => get().focusLength * 60_000;
  const leaveSeat = ({ groupId, roomId }: RoomOfGroup) =>
    window.api.groups.leaveSession(groupId, roomId).catch(() => undefined);

  function lose({ groupName }: RoomOfGroup, sessionGoneReason: Rooms['sessionGoneReason']): void {
    set({ sessionGoneAt: Date.now(), sessionGoneGroup: groupName, sessionGoneReason });
  }

  const sitDown = oneAtATime(async (room: RoomToJoin, plan?: readonly string[]): Promise<boolean> => {
    if (await get().refusedByLock()) return false;
    const { groupId, roomId, groupName, kind, minutes = get().focusLength } = room;
    const offer = get().sessionRejoin;
    const goesOn = offer !== null && isSame(offer, room);
    if (get().groupRoom?.id !== roomId) await get().leaveGroupRoom();
    const ticket = scopeTicket();
    await window.api.groups.joinSession(groupId, roomId);
    if (!scopeCurrent(ticket)) return false;
    // They may have given up what they were offered meanwhile.
    if (goesOn && get().sessionRejoin !== offer) {
      void leaveSeat(room);
      return false;
    }
    await get().stopFocusSplit();
    if (!goesOn) get().endSessionRejoin();
    const endsAt = Date.now() + minutes * 60_000;
    const seat = { id: roomId, groupId, groupName, endsAt, kind };
    set({ groupRoom: seat, sessionRejoin: null, pendingSessionBreak: null });
    if (plan) {
      // What is ticked off there is paid from unsorted focus.
      if (get().activeId !== null) get().setActive(null);
      set({ sessionTasks: plan });
    }
    if (await get().startSessionFocus(minutes * 60)) return true;
    set({ groupRoom: null, sessionRejoin: goesOn ? offer : null });
    void leaveSeat(room);
    return false;
  });

  return {
    ...NO_ROOM,
    sessionGoneAt: 0,
    sessionGoneGroup: '',
    sessionGoneReason: 'deleted',
    groupGone: null,
    noteGroupGone: (id, name, why) =>
      set(({ groupGone }) => ({ groupGone: { seq: (groupGone?.seq ?? 0) + 1, id, name, why } })),

    async leaveGroupRoom({ creditedLocally = false } = {}) {
      const { groupRoom, timer, progression, sessionCreditedSeconds, sessionBanked, tz } = get();
      if (!groupRoom) return;
      const { groupId, id: roomId, groupName } = groupRoom;
      const open = timer?.kind === 'focus' ? Math.max(0, timer.total - timer.remaining) : 0;
      const sat = clampBlockSeconds(open, progression?.focusMaxBlockMinutes);
      // The open focus goes on, and with it what is banked of it.
      set((state) => ({ ...NO_ROOM, sessionBanked, roomsPulse: state.roomsPulse + 1 }));
      forgetPlaces({ groupId, roomId });
      if (sat > 0 && !creditedLocally) window.api.progression.recordSharedFocus(sat);
      const owed = sat - sessionCreditedSeconds;
      if (owed > 0) {
        const now = Date.now();
        const credit = window.api.groups.creditRoom(groupId, roomId, owed, today(tz), hourIn(now, tz));
        await credit.catch(() => undefined);
      }
      await leaveSeat({ groupId, roomId, groupName });
    },

    async takeSessionBreak(minutes) {
      const { pendingSessionBreak } = get();
      if (!pendingSessionBreak) return;
      const { groupId, roomId, groupName } = pendingSessionBreak;
      const sessionRejoin = { groupId, roomId, groupName };
      set(({ roomsPulse }) => ({
        ...{ pendingSessionBreak: null, groupRoom: null, sessionRejoin },
        roomsPulse: roomsPulse + 1,
      }));
      void leaveSeat(sessionRejoin);
      if (minutes !== null) await get().startBreak(Math.max(1, Math.round(minutes)));
    },
    async skipSessionBreak() {
      const { pendingSessionBreak, groupRoom } = get();
      set({ pendingSessionBreak: null });
      if (!pendingSessionBreak || !groupRoom) return;
      set({ groupRoom: { ...groupRoom, endsAt: Date.now() + lengthMs() } });
      await get().startFreeFocus(get().focusLength);
    },
    joinGroupRoom: async (room, plan) => (await sitDown(room, plan)) ?? false,
    async rejoinSession() {
      const room = get().sessionRejoin;
      if (!room) return;
      try {
        await sitDown({ ...room, kind: 'timeless' });
      } catch (error) {
        if (!isGone(error)) return lose(room, 'busy');
        // The user may have given it up meanwhile.
        if (get().sessionRejoin !== room) return;
        get().endSessionRejoin();
        lose(room, 'gone');
        await get().startSessionFocus(lengthMs() / 1000);
      }
    },
    endSessionRejoin() {
      const { sessionRejoin } = get();
      if (sessionRejoin) forgetPlaces(sessionRejoin);
      set({ ...NO_SESSION, sessionRejoin: null });
    },
  };
};
