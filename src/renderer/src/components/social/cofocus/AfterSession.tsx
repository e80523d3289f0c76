import { useEffect } from 'react';
import type { Company } from '../../../store/company';
import { useTovrin } from '../../../store/index';
import { friends } from '../../../store/others/friends';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useNobodyWrites } from '../../kit/byItself';
import { useMask } from '../../kit/mask';
import { PrivateLine } from '../../kit/Private';
import { CheerDialog } from '../cheers/CheerDialog';
import { InviteShell } from './InviteShell';

const clear = () => useTovrin.setState({ cofocusCheer: null });

/** Both have made it to the end: a good moment for a cheer. */
export function AfterSession({ name, userId }: NonNullable<Company['cofocusCheer']>) {
  const t = useT();
  const mask = useMask();
  const mayCome = useNobodyWrites();
  useEffect(() => void friends.refresh(), []);
  const friend = friends.use(({ value }) => value?.friends.find(({ user_id }) => String(user_id) === String(userId)));
  const sent = () => {
    clear();
    void useTovrin.getState().refreshSocialNow(['friends', `cheer-history:${friend?.friendship_id}`]);
  };
  if (friend) return mayCome && <CheerDialog friend={friend} onClose={clear} onSent={sent} byItself />;
  return (
    <InviteShell label={t('cofocus.cheerTitle', { who: mask(name) })} mood="celebrating">
      <span className="text-xl">🎉</span>
      <h2>
        <PrivateLine render={(p) => t('cofocus.cheerTitle', { who: p(name) })} />
      </h2>
      <footer>
        <Button onClick={clear}>{t('cofocus.dismiss')}</Button>
      </footer>
    </InviteShell>
  );
}
