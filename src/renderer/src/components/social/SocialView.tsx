import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useOffline, useUserKey } from '../../store/reading';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { ModalShell } from '../kit/ModalShell';
import { useModalGuard } from '../kit/useModalGuard';
import { type PageProps, useWays } from '../panel/ways';
import { FriendsView } from './friends/FriendsView';
import { SocialLanding } from './SocialLanding';

/** The page of other people. Seam: groups and notices become tabs beside the friends, and bring the row of tabs along. */
export function SocialView({ onClose }: PageProps<unknown>) {
  useModalGuard();
  const t = useT();
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const offline = useOffline();
  const user = useUserKey();
  const toSettings = useWays().wayTo('settings');
  const [adding, setAdding] = useState(false);
  const toAccount = () => toSettings?.({ tab: 'account' });
  return (
    <ModalShell z={40} position="fixed" bg="bg-canvas" stickyHeader onBack={onClose}>
      <header className="page-head">
        <h1>{t('social.title')}</h1>
        <IconButton
          icon="add_friend"
          label={t('friends.addTitle')}
          onClick={() => (signedIn ? setAdding(true) : toAccount())}
        />
      </header>
      {offline && (
        <p className="social-offline" role="status">
          <Icon name="unlink" size={18} />
          {t('social.offline.banner')}
        </p>
      )}
      {signedIn ? (
        <FriendsView
          key={user}
          onOpenSocialSettings={toSettings && (() => toSettings({ tab: 'social' }))}
          inviteOpen={adding}
          onCloseInvite={() => setAdding(false)}
        />
      ) : (
        <SocialLanding onSignUp={() => toSettings?.({ tab: 'account', at: 'signup' })} onLogIn={toAccount} />
      )}
    </ModalShell>
  );
}
