import { useEffect } from 'react';
import { flag, type Id, number, readId, record } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import { createRefresh } from '../../../store/reading';
import type { RoomOfUser } from '../../../store/rooms';

/** The end of a session is known to the second, but each answer takes its time. */
const SLACK_MS = 3000;

/**
 * The service's news of the user's seat in a timed session, while their group is shown. It seats nobody whose focus
 * runs on another computer, and leaves timeless sessions alone: those have no end that it could tell.
 */
export function seatSaid(answer: unknown, groupId: Id, groupName: string, seat: RoomOfUser | null, focuses: boolean) {
  const said = record(answer);
  const id = readId(said.id);
  const remaining = number(said.remaining);
  if (id === undefined || (seat && (seat.id !== id || seat.kind === 'timeless'))) return seat;
  if (!flag(said.active) || remaining === undefined) return null;
  // Who was asleep is not there for the others, until the next sign of life.
  if (!flag(said.joined)) return seat;
  const endsAt = Date.now() + remaining * 1000;
  if (seat ? Math.abs(seat.endsAt - endsAt) <= SLACK_MS : !focuses) return seat;
  return { id, groupId, endsAt, groupName, kind: 'timed' } satisfies RoomOfUser;
}

export function useSeat(groupId: Id, groupName: string): void {
  useEffect(() => {
    const { getState, setState } = useTovrin;
    let shown = true;
    const look = async () => {
      const { groupRoom: before, seatMoves: moving } = getState();
      if (moving > 0) return;
      const answer = await window.api.groups.room(groupId).catch(() => undefined);
      const { groupRoom, seatMoves, timer, leaveGroupRoom } = getState();
      // A user who has sat down or left meanwhile knows better.
      if (!shown || answer === undefined || groupRoom !== before || seatMoves > 0) return;
      const seat = seatSaid(answer, groupId, groupName, groupRoom, timer?.kind === 'focus');
      if (seat === groupRoom) return;
      if (seat) setState({ groupRoom: seat });
      else await leaveGroupRoom();
    };
    void look();
    const { stop } = createRefresh({ reread: look });
    return () => {
      shown = false;
      stop();
    };
  }, [groupId, groupName]);
}
