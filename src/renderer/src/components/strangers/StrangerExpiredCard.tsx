import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { InviteShell } from '../social/cofocus/InviteShell';
import { ExpiredActions } from './Waiting';

/** That nobody has come. The panel has a bar for it. */
export function StrangerExpiredCard() {
  const t = useT();
  const expired = useTovrin((state) => state.strangerExpired !== null);
  const title = t('stranger.expired.title');
  return (
    expired && (
      <InviteShell label={title}>
        <h2>{title}</h2>
        <p>{t('stranger.expired.body')}</p>
        <footer>
          <ExpiredActions compact />
        </footer>
      </InviteShell>
    )
  );
}
