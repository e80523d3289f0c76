/*
 * Shows a pill while streamer mode is on. A press clears the mode in the store, which removes the
 * pill, and the keyboard is then handed on.
 */
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Press } from '../kit/Press';
import { focusHere } from '../kit/usePassFocusOn';

/** Says that streamer mode is on, and turns it off. */
export function OnAirPill() {
  const t = useT();
  const onAir = useTovrin((state) => state.streamerMode);
  // Only a signed-in account can count as offline. Without one the plain hint is shown.
  const offline = useTovrin(({ account }) => Boolean(account?.signedIn && account.offline));
  if (!onAir) return null;
  const hint = t(offline ? 'streamer.onAirOfflineHint' : 'streamer.onAirHint');
  return (
    <Press
      className={`on-air no-drag ${offline ? 'is-offline' : ''}`}
      tip={hint}
      aria-label={hint}
      onClick={() => {
        useTovrin.getState().setStreamerMode(false);
        // With that the pill is gone.
        setTimeout(focusHere);
      }}
    >
      <i />
      <span>{t('streamer.onAir')}</span>
      {offline && <span>· {t('streamer.onAirOffline')}</span>}
    </Press>
  );
}
