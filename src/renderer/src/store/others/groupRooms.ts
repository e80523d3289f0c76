import { type PetLook, readPetLook } from '../../../../shared/pet/look';
import { count, type Id, list, number, readId, record, text, word } from '../../../../shared/read';
import { answered, readingsOf } from '../reading';
import { isSet } from './group';

/** A focus session of a group. */
export interface GroupRoom {
  readonly id: Id;
  readonly name: string;
  /** A timed one runs from its first join for so many minutes; in a timeless one everybody focuses for as long as they do. */
  readonly kind: 'timed' | 'timeless';
  readonly minutes?: number;
  /** In seconds; undefined before it has begun. */
  readonly remaining?: number;
  readonly participants: number;
  /** The service has the user in it. */
  readonly joined: boolean;
  /** It is always there. */
  readonly isDefault: boolean;
  readonly creatorName?: string;
  /** The user has made it. */
  readonly isCreator: boolean;
}

/** With who is in it. */
export interface RoomDetail extends GroupRoom {
  /** The user owns the group. */
  readonly isOwner: boolean;
  readonly people: readonly RoomPerson[];
}

export interface RoomPerson {
  readonly id: Id;
  readonly name: string;
  readonly pet?: PetLook;
  readonly petName?: string;
  /** Their name on a stream. */
  readonly streamName?: string;
  /** The task they work on; undefined for free focus. */
  readonly working?: string;
}

export interface GroupRooms {
  readonly rooms: readonly GroupRoom[];
  /** The user may make another now. */
  readonly canCreate: boolean;
  readonly isOwner: boolean;
}

/** The owner of the group may delete a room, and the member who has made it; the default room stays. */
export const canDelete = ({ isDefault, isCreator }: GroupRoom, isOwner = false): boolean =>
  !isDefault && (isOwner || isCreator);

export function readRoom(value: unknown): GroupRoom | undefined {
  const said = record(value);
  const id = readId(said.id);
  if (id === undefined) return undefined;
  return {
    id,
    name: text(said.name),
    kind: said.kind === 'timeless' ? 'timeless' : 'timed',
    minutes: number(said.minutes),
    remaining: number(said.remaining),
    participants: Array.isArray(said.people) ? said.people.length : count(said.participants),
    joined: isSet(said.joined),
    isDefault: isSet(said.isDefault),
    creatorName: word(said.creatorName),
    isCreator: isSet(said.isCreator),
  };
}

export function readPerson(value: unknown): RoomPerson | undefined {
  const said = record(value);
  const id = readId(said.id);
  if (id === undefined) return undefined;
  return {
    id,
    name: text(said.name),
    pet: readPetLook(said.pet),
    petName: word(said.petName),
    streamName: word(said.streamName),
    working: word(said.working),
  };
}

export function readRoomDetail(answer: unknown): RoomDetail | undefined {
  const room = readRoom(answer);
  const { isOwner, people } = record(answer);
  return room && { ...room, isOwner: isSet(isOwner), people: list(people, readPerson) };
}

/** The user's own row says what the user works on here before the service knows it. */
export const withOwnWorking = (
  people: readonly RoomPerson[],
  myId: Id | null | undefined,
  working: string | undefined,
): readonly RoomPerson[] =>
  people.map((person) => (working && !person.working && person.id === myId ? { ...person, working } : person));

/** The sessions of each group, as they were last heard of. */
export const roomsOf = readingsOf(async (groupId): Promise<GroupRooms> => {
  const { rooms, canCreate, isOwner } = answered(await window.api.groups.rooms(groupId));
  return { rooms: list(rooms, readRoom), canCreate: isSet(canCreate), isOwner: isSet(isOwner) };
});

/** It is over: nobody sees it again, also where the others cannot be asked for. */
export function loseRoom(groupId: Id, roomId: Id): void {
  const reading = roomsOf(groupId);
  const { value } = reading.use.getState();
  if (value) reading.take({ ...value, rooms: value.rooms.filter(({ id }) => id !== roomId) });
  void reading.refresh();
}
