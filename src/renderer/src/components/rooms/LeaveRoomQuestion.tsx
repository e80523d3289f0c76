/*
 * Asks before a pause or a stop takes the user out of a room. The store holds which of the two was
 * wanted; it picks the texts and goes to leaveAnd on a yes, while closing sets it back to null.
 */
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { leaveAnd } from '../focus/timerActions';
import { Question } from '../kit/Question';

/** A user who pauses or stops among others leaves them, and is asked first. */
export function LeaveRoomQuestion() {
  const t = useT();
  const asked = useTovrin((state) => state.leavingRoom);
  if (!asked) return null;
  const pauses = asked === 'pause';
  return (
    <Question
      z={40}
      title={t('room.leaveTitle')}
      yes={t(pauses ? 'room.leavePause' : 'room.leaveStop')}
      no={t('room.stay')}
      danger
      onYes={() => void leaveAnd(asked)}
      onClose={() => useTovrin.setState({ leavingRoom: null })}
    >
      {t(pauses ? 'room.leaveBodyPause' : 'room.leaveBodyStop')}
    </Question>
  );
}
