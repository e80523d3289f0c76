import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { IconButton } from '../kit/IconButton';
import { PrivateLine } from '../kit/Private';
import { useBusy } from '../kit/useBusy';
import { focusHere } from '../kit/usePassFocusOn';
import { dismissExpired, focusAlone, keepWaiting, leaveStranger } from './actions';

/** The pieces that the bars of the wait have in common. */

/** For whom the user waits: anybody, or the one who was found. */
export function WaitTitle({ joined }: { joined: boolean }) {
  const t = useT();
  const partner = useTovrin((state) => state.strangerPartner);
  if (!joined) return t('stranger.wait.title');
  return <PrivateLine render={(p) => t('stranger.match.waitingFor', { name: p(partner?.name) })} />;
}

interface Shape {
  /** For a bar that has other things to show. */
  compact?: boolean;
}

export function StopWaiting({ joined, compact }: Shape & { joined: boolean }) {
  const t = useT();
  const { busy, run } = useBusy();
  const label = t(joined ? 'stranger.sitting.leave' : 'stranger.wait.cancel');
  const stop = () =>
    run(async () => {
      await leaveStranger();
      // With the wait this button is gone.
      setTimeout(focusHere);
    });
  if (compact) return <IconButton label={label} icon="close" className="round small" busy={busy} onClick={stop} />;
  return (
    <Button look="bare" size="sm" disabled={busy} onClick={stop}>
      {label}
    </Button>
  );
}

/** The user's choices once nobody has come. */
export function ExpiredActions({ compact }: Shape) {
  const t = useT();
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const { busy, run } = useBusy();
  return (
    <>
      <IconButton label={t('common.dismiss')} icon="close" className="round" onClick={dismissExpired} />
      {!(compact && focusing) && (
        <Button look="bare" size="sm" onClick={() => void focusAlone()}>
          {t('stranger.expired.solo')}
        </Button>
      )}
      <Button size="sm" disabled={busy} onClick={() => run(keepWaiting)}>
        {t('stranger.expired.again')}
      </Button>
    </>
  );
}
