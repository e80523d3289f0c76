import type { Id } from '../../../shared/read';
import type { TimerSnapshot } from '../../../shared/timer';
import { roomKeyOf } from '../../../shared/village/rooms';
import { readFailure } from '../failure';
import { scopeCurrent, scopeTicket } from '../sync/scope';
import type { Tovrin } from './index';
import { oneAtATime } from './oneAtATime';
import { createRoomCredit, type RoomCredit } from './roomCredit';
import { satOf } from './settlement';
import type { Slice } from './slice';
import { villageRooms } from './village';

export interface RoomOfGroup {
  groupId: Id;
  roomId: Id;
  groupName: string;
}

/** A room with the user in it. */
export interface RoomOfUser extends Pick<RoomOfGroup, 'groupId' | 'groupName'> {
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
export interface RoomToJoin extends RoomOfGroup, Pick<RoomOfUser, 'kind'> {
  /** How long the focus there is: the rest of a timed room. Without it, the usual length. */
  minutes?: number;
}

/** Why a seat was lost: `busy` is a room that may still be there. */
export type SessionGoneReason = 'deleted' | 'removed' | 'network' | 'gone' | 'busy';

/**
 * The user's seat in a room of one of their groups.
 *
 *                 take a break            rejoin
 *   seated ──────────────────▶ on a break ───────▶ seated, or alone when the room is gone
 *     │                             │
 *     └── leave, or the room ends ──┴── end ─────▶ nowhere
 *
 * However it ends, the group gets the time that was sat there and that it has not got yet. To the user it is shared
 * focus: `connect/sharedFocus.ts`.
 */
export interface Rooms {
  groupRoom: RoomOfUser | null;
  /** How many seats are being taken or given back: until that is done, the service does not know where the user sits. */
  seatMoves: number;
  pendingSessionBreak: SessionBreakPrompt | null;
  /** The room that the user has left for a break. */
  sessionRejoin: RoomOfGroup | null;
  /** The group whose room the user was taken out of, since they did not answer; until they are told. It may have no name. */
  leftUnanswered: string | null;
  /** The user is asked whether they want to leave the others: by pausing, or by stopping. */
  leavingRoom: 'pause' | 'stop' | null;

  /** The tasks and steps that the user wants to get done there, in order. */
  sessionTasks: readonly string[];
  /** The part of the user's last focus that the group has got. */
  sessionCredited: RoomCredit | null;
  /** Of a timeless room: how many periods of focus have run to their end there, and their seconds. */
  sessionCycles: number;
  sessionTotalSeconds: number;

  /** When the user last lost a seat, in milliseconds, and why. */
  sessionGoneAt: number;
  sessionGoneGroup: string;
  sessionGoneReason: SessionGoneReason;
  /** The last group that was lost; `seq` grows with each. */
  groupGone: { seq: number; id: Id; name: string; why: 'removed' | 'deleted' } | null;
  /** Its room is gone with it. */
  noteGroupGone(id: Id, name: string, why: 'removed' | 'deleted'): void;

  /**
   * Sits down in a room and begins to focus there, with a plan (tasks and steps, in order) or without. The user leaves every
   * other seat, and an open period is stopped. Fails as the service does when it lets nobody in. False when nothing has begun,
   * and no seat is held: another device is busy, of which the user is told, the core refuses, or the service has answered when
   * they had begun another focus, or when nobody waited for it any more (`isAwaited`).
   */
  joinGroupRoom(room: RoomToJoin, plan?: readonly string[], isAwaited?: () => boolean): Promise<boolean>;
  /** Gives the group what it has not got yet of a focus; `seconds` is all that was sat. Never fails. */
  creditRoom(room: RoomOfGroup, focus: RoomCredit): Promise<unknown>;
  /** The same for the open focus. */
  creditGroupDelta(): Promise<void>;
  /** A focus that was begun in the room is over, and settled. The seat stays while another follows there. */
  settleRoomFocus(how: 'finished' | 'stopped' | 'replaced', focus: RoomCredit): void;
  /**
   * The user is out at once, and a focus that is open goes on alone; `open` is one that something else has just ended. The
   * answer comes when the group has got what was sat there.
   */
  leaveGroupRoom(open?: TimerSnapshot | null): Promise<void>;
  /** The room is not there any more, or the user may not stay. */
  handleSessionGone(groupName?: string, reason?: SessionGoneReason): void;
  /** Without minutes the user only leaves, and may come back. */
  takeSessionBreak(minutes: number | null): Promise<void>;
  /** Goes on with the next focus. */
  skipSessionBreak(): Promise<void>;
  /** Back from the break. When the room may still be there but cannot be entered, the offer stays. */
  rejoinSession(): Promise<void>;
  endSessionRejoin(): void;
}

const NO_SESSION = { sessionTasks: [], sessionCycles: 0, sessionTotalSeconds: 0 } as const;

/** The state of a user who is in no room. */
export const NO_ROOM = {
  groupRoom: null,
  pendingSessionBreak: null,
  sessionRejoin: null,
  leftUnanswered: null,
  leavingRoom: null,
  ...NO_SESSION,
} as const;

/** The service no longer knows the room, or does not let the user in any more. */
export const isRoomGone = (error: unknown): boolean => [403, 404, 410].includes(readFailure(error).status);

/** The user is there with others who would notice: pausing and stopping mean leaving. */
export const isInLiveRoom = ({ groupRoom }: Pick<Tovrin, 'groupRoom'>): boolean =>
  groupRoom !== null && Date.now() < groupRoom.endsAt;

const LONG_EVERY = 4;

/** After every fourth focus the break is long. */
function breakAfter(cycles: number, focusMinutes: number): Omit<SessionBreakPrompt, keyof RoomOfGroup> {
  const isLong = cycles % LONG_EVERY === 0;
  const longMin = Math.max(1, Math.round(focusMinutes * 0.6));
  const longMax = Math.max(longMin, Math.round(focusMinutes * 1.2));
  return { cycles, isLong, breakMins: isLong ? longMin : Math.max(1, Math.round(focusMinutes / 5)), longMin, longMax };
}

export const placeOf = ({ groupId, id: roomId, groupName }: RoomOfUser): RoomOfGroup => ({
  groupId,
  roomId,
  groupName,
});

const isSame = (one: RoomOfGroup, other: RoomOfGroup): boolean =>
  one.groupId === other.groupId && one.roomId === other.roomId;

/** Forgets the seats of its members. */
const forgetPlaces = ({ groupId, roomId }: RoomOfGroup): void => villageRooms.forgetRoom(roomKeyOf(groupId, roomId));

export const rooms: Slice<Rooms> = (set, get, store) => {
  const credit = createRoomCredit(store);

  async function moving<T>(move: () => Promise<T>): Promise<T> {
    const count = (by: number) => set(({ seatMoves }) => ({ seatMoves: seatMoves + by }));
    count(1);
    return move().finally(() => count(-1));
  }
  /** Once the group has got what was sat there. Never fails. */
  const leaveSeat = ({ groupId, roomId }: RoomOfGroup, credited?: Promise<unknown>): Promise<unknown> =>
    moving(async () => {
      await credited;
      await window.api.groups.leaveSession(groupId, roomId).catch(() => undefined);
    });

  /** Out of the room, with what stays true of it. */
  function getUp(stays: Partial<Tovrin> = {}): void {
    const { groupRoom } = get();
    if (groupRoom && !stays.sessionRejoin) forgetPlaces(placeOf(groupRoom));
    set(({ roomsPulse }) => ({ ...NO_ROOM, ...stays, roomsPulse: roomsPulse + 1 }));
  }

  function lose(sessionGoneGroup: string, sessionGoneReason: SessionGoneReason): void {
    set({ sessionGoneAt: Date.now(), sessionGoneGroup, sessionGoneReason });
  }

  const takeSeat = async (
    room: RoomToJoin,
    plan?: readonly string[],
    isAwaited: () => boolean = () => true,
  ): Promise<boolean> => {
    const { sessionRejoin: offer, timer: before } = get();
    if (await get().refusedByLock()) return false;
    const { groupId, roomId, groupName, kind, minutes = get().focusLength } = room;
    const goesOn = offer !== null && isSame(offer, room);
    /** They may have given up what they were offered meanwhile, or focus on something else. */
    const isWanted = (): boolean => {
      const { sessionRejoin, timer } = get();
      const hasBegun = timer?.kind === 'focus' && timer.startedAt !== before?.startedAt;
      return isAwaited() && !hasBegun && (!goesOn || sessionRejoin === offer);
    };
    const { groupRoom } = get();
    if (groupRoom && !isSame(placeOf(groupRoom), room)) await get().leaveGroupRoom();
    await get().leaveStrangers();
    const ticket = scopeTicket();
    await window.api.groups.joinSession(groupId, roomId).catch((error) => {
      if (isWanted()) throw error;
    });
    if (!scopeCurrent(ticket)) return false;
    if (!isWanted()) {
      // Who sits down there again does so after that.
      await leaveSeat(room);
      return false;
    }
    let seated = false;
    try {
      seated = await begin();
    } finally {
      if (!seated) standUp();
    }
    return seated;

    async function begin(): Promise<boolean> {
      await get().stopFocusSplit({ staysSeated: true });
      if (!goesOn) get().endSessionRejoin();
      const seat: RoomOfUser = { id: roomId, groupId, groupName, endsAt: Date.now() + minutes * 60_000, kind };
      set({ groupRoom: seat, sessionRejoin: null, pendingSessionBreak: null });
      if (plan) {
        // An item that is ticked off there is paid from unsorted focus.
        if (get().activeId !== null) get().setActive(null);
        set({ sessionTasks: plan });
      }
      return get().startSessionFocus(minutes * 60);
    }
    /** Nobody keeps a seat without a focus. */
    function standUp(): void {
      const { sessionTasks, sessionCycles, sessionTotalSeconds } = get();
      getUp(goesOn ? { sessionRejoin: offer, sessionTasks, sessionCycles, sessionTotalSeconds } : {});
      void leaveSeat(room);
    }
  };
  const sitDown = oneAtATime((...seat: Parameters<typeof takeSeat>) => moving(() => takeSeat(...seat)));

  return {
    ...NO_ROOM,
    seatMoves: 0,
    sessionCredited: null,
    sessionGoneAt: 0,
    sessionGoneGroup: '',
    sessionGoneReason: 'deleted',
    groupGone: null,
    noteGroupGone(id, name, why) {
      const { groupGone, groupRoom, sessionRejoin, handleSessionGone } = get();
      set({ groupGone: { seq: (groupGone?.seq ?? 0) + 1, id, name, why } });
      if (groupRoom?.groupId === id || sessionRejoin?.groupId === id) handleSessionGone(name, why);
    },

    // Behind another join, which may not be wanted any more, it is still to be done.
    joinGroupRoom: async (...seat) => (await sitDown(...seat)) ?? (await sitDown(...seat)) ?? false,
    creditRoom: (room, { startedAt, seconds }) => credit(room, startedAt, seconds),
    async creditGroupDelta() {
      const { groupRoom, timer } = get();
      if (groupRoom && timer?.kind === 'focus')
        await credit(placeOf(groupRoom), timer.startedAt, satOf(timer, get().progression));
    },
    settleRoomFocus(how, { startedAt, seconds }) {
      const { groupRoom, focusLength, sessionCycles, sessionTotalSeconds, sessionTasks } = get();
      if (!groupRoom) return;
      const room = placeOf(groupRoom);
      const credited = credit(room, startedAt, seconds);
      if (how === 'replaced') return;
      if (how === 'finished' && groupRoom.kind === 'timeless') {
        const cycles = sessionCycles + 1;
        set({
          sessionTasks,
          sessionCycles: cycles,
          sessionTotalSeconds: sessionTotalSeconds + seconds,
          pendingSessionBreak: { ...breakAfter(cycles, focusLength), ...room },
        });
        return;
      }
      getUp();
      void leaveSeat(room, credited);
    },
    async leaveGroupRoom(open = get().timer) {
      const { groupRoom } = get();
      if (!groupRoom) return;
      const room = placeOf(groupRoom);
      const sat = satOf(open, get().progression);
      getUp();
      // The seat becomes free even when the minutes are refused.
      await leaveSeat(room, credit(room, open?.startedAt, sat));
    },
    handleSessionGone(groupName = '', reason = 'deleted') {
      const { groupRoom, sessionRejoin, pendingSessionBreak, timer } = get();
      const room = groupRoom ? placeOf(groupRoom) : (sessionRejoin ?? pendingSessionBreak);
      if (!room) return;
      if (groupRoom) {
        const credited = credit(room, timer?.startedAt, satOf(timer, get().progression));
        // The room may still exist: the others must not wait for this user.
        if (reason === 'network') void leaveSeat(room, credited);
      }
      // Forgotten twice, a room would not know where everybody sat.
      if (!groupRoom) forgetPlaces(room);
      getUp();
      lose(groupName || room.groupName, reason);
    },

    async takeSessionBreak(minutes) {
      const { pendingSessionBreak, sessionTasks, sessionCycles, sessionTotalSeconds } = get();
      if (!pendingSessionBreak) return;
      const { groupId, roomId, groupName } = pendingSessionBreak;
      const sessionRejoin = { groupId, roomId, groupName };
      getUp({ sessionRejoin, sessionTasks, sessionCycles, sessionTotalSeconds });
      void leaveSeat(sessionRejoin);
      if (minutes !== null) await get().startBreak(Math.max(1, Math.round(minutes)));
    },
    async skipSessionBreak() {
      const { pendingSessionBreak, groupRoom, focusLength } = get();
      if (pendingSessionBreak && groupRoom && !(await get().startSessionFocus(focusLength * 60))) return;
      set({ pendingSessionBreak: null });
    },
    async rejoinSession() {
      const room = get().sessionRejoin;
      if (!room) return;
      try {
        await sitDown({ ...room, kind: 'timeless' });
      } catch (error) {
        if (!isRoomGone(error)) return lose(room.groupName, 'busy');
        // The user may have given it up meanwhile.
        if (get().sessionRejoin !== room) return;
        get().endSessionRejoin();
        lose(room.groupName, 'gone');
        await get().startSessionFocus(get().focusLength * 60);
      }
    },
    endSessionRejoin() {
      const { sessionRejoin } = get();
      if (sessionRejoin) forgetPlaces(sessionRejoin);
      set({ ...NO_SESSION, sessionRejoin: null });
    },
  };
};
