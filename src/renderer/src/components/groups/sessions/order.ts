import { byName } from '../../../../../shared/locale';
import type { GroupRoom } from '../../../store/others/groupRooms';

const isTimeless = ({ kind }: GroupRoom): boolean => kind === 'timeless';

/** In seconds. One that has not begun still has all of its time. */
const left = (room: GroupRoom): number => room.remaining ?? (room.minutes ?? 0) * 60;

/** A session that never ends counts as less than none. */
const bounded = (room: GroupRoom, time: number): number => (isTimeless(room) ? -1 : time);

const timelessFirst = (one: GroupRoom, other: GroupRoom): number => Number(isTimeless(other)) - Number(isTimeless(one));

const COMPARE = {
  default: (one: GroupRoom, other: GroupRoom) =>
    timelessFirst(one, other) || bounded(other, left(other)) - bounded(one, left(one)),
  remaining: (one: GroupRoom, other: GroupRoom) => bounded(other, left(other)) - bounded(one, left(one)),
  members: (one: GroupRoom, other: GroupRoom) => other.participants - one.participants,
  total: (one: GroupRoom, other: GroupRoom) => bounded(other, other.minutes ?? 0) - bounded(one, one.minutes ?? 0),
  kind: timelessFirst,
  name: (one: GroupRoom, other: GroupRoom, lang: string) => byName(lang)(one.name, other.name),
} as const;

export type RoomSort = keyof typeof COMPARE;
export const ROOM_SORTS = Object.keys(COMPARE) as RoomSort[];

/** Those that are equal keep the order of the answer. */
export const sortRooms = (rooms: readonly GroupRoom[], sort: RoomSort, lang: string): GroupRoom[] =>
  rooms.toSorted((one, other) => COMPARE[sort](one, other, lang));

const USUAL_MINUTES = 25;

/**
 * How long the focus is that joining starts: the rest of a timed session, of which was heard so many milliseconds ago.
 * In a timeless one everybody has a length of their own.
 */
export function windowMinutes(room: Pick<GroupRoom, 'kind' | 'minutes' | 'remaining'>, agoMs = 0): number | undefined {
  if (room.kind === 'timeless') return undefined;
  const { minutes = USUAL_MINUTES, remaining } = room;
  return Math.max(1, remaining === undefined ? minutes : Math.round((remaining - agoMs / 1000) / 60));
}
