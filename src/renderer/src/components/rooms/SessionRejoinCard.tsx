import { useTovrin } from '../../store/index';
import type { RoomOfGroup } from '../../store/rooms';
import { useT } from '../../useT';
import { attempt } from '../focus/timerActions';
import { Button } from '../kit/Button';
import { Offer } from '../kit/Offer';

interface SessionRejoinCardProps {
  info: RoomOfGroup;
  /** The break still runs, and it stands among the buttons of the timer. */
  onBreak: boolean;
  minimal: boolean;
}

/** The way back into the room that the user has left for a break. */
export function SessionRejoinCard({ info: { groupName: group }, onBreak, minimal }: SessionRejoinCardProps) {
  const t = useT();
  const { rejoinSession, endSessionRejoin } = useTovrin.getState();
  const rejoin = () => void attempt('timer.startFocus', rejoinSession);
  if (onBreak) {
    return (
      <Button size="sm" className="wrap-anywhere" onClick={rejoin}>
        {t('focus.rejoin.rejoinNow', { group })}
      </Button>
    );
  }
  return (
    <div style={{ zoom: minimal ? 1.5 : undefined }}>
      <Offer
        yes={t('focus.rejoin.rejoin', { group })}
        no={t('focus.rejoin.leave')}
        onYes={rejoin}
        onNo={endSessionRejoin}
      >
        {null}
      </Offer>
    </div>
  );
}
