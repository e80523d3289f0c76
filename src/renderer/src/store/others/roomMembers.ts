import { useMemo } from 'react';
import { finite, isNumber, list, number, record } from '../../../../shared/read';
import { roomKeyOf, type VillageMember } from '../../../../shared/village/rooms';
import type { PresentMember } from '../../sync/realtime/contract';
import { type Tovrin, useTovrin } from '../index';
import { createReading, useFresh } from '../reading';
import { readPerson } from './groupRooms';

/** Somebody who sits in the user's room. */
export type RoomMember = VillageMember;

function readMember(said: unknown): RoomMember | undefined {
  const person = readPerson(said);
  const id = Number(person?.id);
  return person && isNumber(id) ? { ...person, id } : undefined;
}

/**
 * Those of the poll, and after them those who have come since. A live message knows the newest name, and nothing of pets or
 * of how somebody wants to be called on air.
 */
export function mergeRoomMembers(polled: readonly RoomMember[], present: readonly PresentMember[]): RoomMember[] {
  const members = new Map(polled.map((member) => [member.id, member]));
  for (const said of present) {
    const id = Number(said.id);
    if (!isNumber(id)) continue;
    const known = members.get(id);
    members.set(id, { petName: null, pet: null, ...known, id, name: said.name || (known?.name ?? '') });
  }
  return [...members.values()];
}

interface Told {
  /** Which room it was about. */
  room: string;
  people: RoomMember[];
  /** The user's own id there. */
  me: number | null;
}

/** The people in the room that the user sits in. */
export const roomPeople = createReading(async (): Promise<Told | null> => {
  const { groupRoom } = useTovrin.getState();
  if (!groupRoom) return null;
  const { groupId, id } = groupRoom;
  const { groups, social } = window.api;
  const current = record(await groups.room(groupId));
  const answer = { room: roomKeyOf(groupId, id), me: finite(current.me, null) };
  // The group's shared session may be in another of its rooms.
  if (current.active === true && number(current.id) === id && Array.isArray(current.participants)) {
    return { ...answer, people: list(current.participants, readMember) };
  }
  await social.invalidate([`room-detail:${groupId}:${id}`]).catch(() => undefined);
  const detail = record(await groups.roomDetail(groupId, id));
  return { ...answer, people: list(detail.people, readMember) };
});

export const POLL_MS = 15_000;

const keyOf = ({ groupRoom }: Pick<Tovrin, 'groupRoom'>): string | null =>
  groupRoom && roomKeyOf(groupRoom.groupId, groupRoom.id);

/** Another text with each member who comes or goes, in whatever order they are named. */
export function whoIsIn(state: Pick<Tovrin, 'groupRoom' | 'roomPresence'>): string {
  const here = state.roomPresence.map(({ id }) => Number(id)).sort((a, b) => a - b);
  return `${keyOf(state)} ${here}`;
}

/** Asks who is there, for all that show it: now, whenever somebody comes or goes, and from time to time. Once in a window. */
export function useRoomNews(): void {
  useFresh(roomPeople, useTovrin(whoIsIn), POLL_MS);
}

interface RoomMembers {
  everyone: RoomMember[];
  /** Which of them is the user. */
  selfId: number | null;
  /** The service has said who is there. */
  isKnown: boolean;
}

/** Everybody in the user's room. */
export function roomMembers(
  state: Pick<Tovrin, 'groupRoom' | 'roomPresence' | 'account'>,
  told: Told | null | undefined,
): RoomMembers {
  const room = keyOf(state);
  const ofThis = told?.room === room ? told : undefined;
  const everyone = room ? mergeRoomMembers(ofThis?.people ?? [], state.roomPresence) : [];
  const account = (state.account?.signedIn && state.account.id) || null;
  return { everyone, selfId: account ?? ofThis?.me ?? null, isKnown: ofThis !== undefined };
}

export function useRoomMembers(): RoomMembers {
  const groupRoom = useTovrin((state) => state.groupRoom);
  const roomPresence = useTovrin((state) => state.roomPresence);
  const account = useTovrin((state) => state.account);
  const told = roomPeople.use((answer) => answer.value);
  return useMemo(
    () => roomMembers({ groupRoom, roomPresence, account }, told),
    [groupRoom, roomPresence, account, told],
  );
}
