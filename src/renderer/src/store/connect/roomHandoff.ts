import { isNumber, isRecord, type Json, list, record, text } from '../../../../shared/read';
import type { Tovrin } from '../index';
import { keep, readKeptRecord } from '../kept';
import type { RoomOfGroup, RoomOfUser } from '../rooms';

const KEY = 'tovrin.roomHandoff';
/** A change of window takes less. */
const MAX_AGE_MS = 120_000;

/** The state that the next page of the main window needs to go on in a room, or to come back from a break. */
export type RoomHandoff = Pick<
  Tovrin,
  'groupRoom' | 'sessionRejoin' | 'sessionTasks' | 'sessionCredited' | 'sessionCycles' | 'sessionTotalSeconds'
>;

export function writeRoomHandoff(state: Tovrin): void {
  const { groupRoom, sessionRejoin, sessionTasks, sessionCredited, sessionCycles, sessionTotalSeconds } = state;
  const session = { groupRoom, sessionRejoin, sessionTasks, sessionCredited, sessionCycles, sessionTotalSeconds };
  keep(KEY, groupRoom || sessionRejoin ? JSON.stringify({ at: Date.now(), ...session }) : null);
}

const isId = (value: unknown): value is number | string => isNumber(value) || text(value) !== '';

function readSeat(stored: unknown): RoomOfUser | null {
  const { id, groupId, groupName, endsAt, kind } = record(stored);
  if (!isId(id) || !isId(groupId) || !isNumber(endsAt) || (kind !== 'timed' && kind !== 'timeless')) return null;
  return { id, groupId, groupName: text(groupName), endsAt, kind };
}

function readOffer(stored: unknown): RoomOfGroup | null {
  const { groupId, roomId, groupName } = record(stored);
  return isId(groupId) && isId(roomId) ? { groupId, roomId, groupName: text(groupName) } : null;
}

const count = (stored: unknown): number => (isNumber(stored) ? Math.max(0, stored) : 0);

function readCredit(stored: unknown): RoomHandoff['sessionCredited'] {
  const { startedAt, seconds }: Json = isRecord(stored) ? stored : {};
  return isNumber(startedAt) ? { startedAt, seconds: count(seconds) } : null;
}

/** Takes what the last page has left. In an old session nobody waits any more. */
export function takeRoomHandoff(): { session: RoomHandoff; isOld: boolean } | null {
  const stored = readKeptRecord(KEY);
  keep(KEY, null);
  const age = isNumber(stored.at) ? Date.now() - stored.at : -1;
  const groupRoom = readSeat(stored.groupRoom);
  const sessionRejoin = groupRoom ? null : readOffer(stored.sessionRejoin);
  if (!groupRoom && !sessionRejoin) return null;
  const session = {
    groupRoom,
    sessionRejoin,
    sessionTasks: list(stored.sessionTasks, (id) => text(id) || undefined),
    sessionCredited: readCredit(stored.sessionCredited),
    sessionCycles: count(stored.sessionCycles),
    sessionTotalSeconds: count(stored.sessionTotalSeconds),
  };
  return { session, isOld: age < 0 || age > MAX_AGE_MS };
}
