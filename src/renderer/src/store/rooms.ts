import { today } from '../../../shared/days';
import { clampBlockSeconds } from '../../../shared/progression/blockCap';
import { hourIn } from '../../../shared/sky/finish';
import type { Id } from './company';
import { oneAtATime } from './oneAtATime';
import type { Slice } from './slice';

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

/** Who sat where in it. */
const forgetPlaces = ({ groupId, roomId }: Pick<RoomOfGroup, 'groupId' | 'roomId'>): void =>
  window.api.village.write(`${groupId}:${roomId}`, '');

export const rooms: Slice<Rooms> = (set, get) => {
  const lengthMs = () => get().focusLength * 60_000;
  const leaveSeat = ({ groupId, roomId }: RoomOfGroup) =>
    window.api.groups.leaveSession(groupId, roomId).catch(() => undefined);

  function lose({ groupName }: RoomOfGroup, sessionGoneReason: Rooms['sessionGoneReason']): void {
    set({ sessionGoneAt: Date.now(), sessionGoneGroup: groupName, sessionGoneReason });
  }
  /** Whether the focus has begun: another device may be busy, or the core may have refused. */
  async function focus(): Promise<boolean> {
    await get().startFreeFocus(get().focusLength);
    return get().timer?.kind === 'focus';
  }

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
      await focus();
    },
    rejoinSession: oneAtATime(async () => {
      const room = get().sessionRejoin;
      if (!room || (await get().refusedByLock())) return;
      const { groupId, roomId, groupName } = room;
      const failure = await window.api.groups.joinSession(groupId, roomId).then(
        () => undefined,
        (error) => ({ isGone: isGone(error) }),
      );
      if (failure && !failure.isGone) return lose(room, 'busy');
      // The user may have given it up meanwhile.
      if (get().sessionRejoin !== room) return void leaveSeat(room);
      await get().stopFocusSplit();
      if (failure) {
        get().endSessionRejoin();
        lose(room, 'gone');
        await focus();
        return;
      }
      const endsAt = Date.now() + lengthMs();
      set({ sessionRejoin: null, groupRoom: { id: roomId, groupId, groupName, endsAt, kind: 'timeless' } });
      if (await focus()) return;
      set({ sessionRejoin: room, groupRoom: null });
      void leaveSeat(room);
    }),
    endSessionRejoin() {
      const { sessionRejoin } = get();
      if (sessionRejoin) forgetPlaces(sessionRejoin);
      set({ ...NO_SESSION, sessionRejoin: null });
    },
  };
};
