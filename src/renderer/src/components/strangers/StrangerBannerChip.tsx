import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useWait } from './useWait';
import { ExpiredActions, StopWaiting, WaitTitle } from './Waiting';
import './strangers.css';

/** The wait in the banner of an open period. */
export function StrangerBannerChip() {
  const t = useT();
  const { on, joined, clock } = useWait();
  const expired = useTovrin((state) => state.strangerExpired !== null);
  if (on) {
    return (
      <span className="stranger-chip">
        <span className="dot is-running" />
        <span className="stranger-chip-text">
          <WaitTitle joined={joined} />
        </span>
        <span className="num">{clock}</span>
        <StopWaiting joined={joined} compact />
      </span>
    );
  }
  if (!expired) return null;
  const title = t('stranger.expired.title');
  return (
    <span className="stranger-chip is-over">
      <span className="dot" />
      <span className="stranger-chip-text" role="status" aria-label={title}>
        {title}
      </span>
      <ExpiredActions compact />
    </span>
  );
}
