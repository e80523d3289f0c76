/*
 * Holds the dialog of one person together: it reads the profile, shows what the opener knew until
 * that is there, and sends changes of the relation through one function. The header either calls
 * that function itself or picks an action, which opens a FriendDialog whose work comes back to the
 * same function. A profile that is gone replaces all of this with a short notice.
 */
import { useState } from 'react';
import { useOffline } from '../../../store/reading';
import { useT } from '../../../useT';
import { apiErrorText } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { useMask } from '../../kit/mask';
import { OriginDialog } from '../../kit/OriginDialog';
import { useToast } from '../../kit/toasts';
import { useBusy } from '../../kit/useBusy';
import type { FriendAction } from '../friends/actions';
import { FriendDialog } from '../friends/FriendDialog';
import type { ProfileDialogProps } from './ProfileDialog';
import { ProfileHeader } from './ProfileHeader';
import { ProfileTabs } from './ProfileTabs';
import { useProfile } from './useProfile';

export function Profile({ userId, seed = {}, onClose, onChanged }: ProfileDialogProps) {
  const t = useT();
  const mask = useMask();
  const toast = useToast();
  const offline = useOffline();
  const reading = useProfile(userId);
  const { profile, gone, error } = reading;
  const { busy, run } = useBusy();
  const [action, act] = useState<FriendAction>();
  // The profile wins over the seed once it is there. An empty name still falls back to the seed,
  // but a profile without a pet stays without one, which ?? would not ensure. An online of false
  // is kept and does not fall back.
  const shown = {
    name: profile?.name || seed.name || '',
    pet: profile ? profile.pet : seed.pet,
    online: profile?.online ?? seed.online,
  };

  /** Does what changes how the two stand to each other. */
  const change = (operation: () => Promise<unknown>, done?: () => void) =>
    run(
      operation,
      async () => {
        // Comes before the reread, so that a toast or the closing of the dialog does not wait for
        // it. The opener is told last, when the profile here has been read anew.
        done?.();
        await reading.reread();
        onChanged?.();
      },
      (refusal) => toast(apiErrorText(t, refusal), 'warning'),
    );

  // Goes before a profile read earlier, and takes an open action dialog away too. The hooks are
  // all called above this return, since React needs the same ones at each render.
  if (gone) {
    return (
      <OriginDialog key="gone" onClose={onClose} ariaLabel={t('profile.gone')}>
        {(close) => (
          <>
            <p>{t('profile.gone')}</p>
            <footer>
              <Button look="main" onClick={close}>
                {t('common.close')}
              </Button>
            </footer>
          </>
        )}
      </OriginDialog>
    );
  }
  // One of three bodies is shown: the note on being blocked, which goes first, the note on a
  // hidden profile, or the tabs. While the profile is undefined both tests let the tabs through,
  // and these get the error and the way to retry.
  return (
    <>
      <OriginDialog onClose={onClose} ariaLabel={mask(shown.name) || t('common.loading')} className="profile">
        {(close) => (
          <>
            <ProfileHeader
              {...{ userId, shown, profile, offline, busy, change, close }}
              onAct={act}
              refreshing={reading.refreshing}
              onRefresh={reading.refresh}
            />
            {profile?.relation === 'blockedBy' && <p className="profile-note">{t('profile.blockedByNote')}</p>}
            {profile?.relation !== 'blockedBy' && profile?.peekHidden && (
              <p className="profile-note">{t('profile.peekHiddenNote')}</p>
            )}
            {profile?.relation !== 'blockedBy' && !profile?.peekHidden && (
              <ProfileTabs {...{ userId, profile, error, close }} onRetry={reading.retry} />
            )}
          </>
        )}
      </OriginDialog>
      {profile && action && (
        <FriendDialog
          action={action}
          friend={{ ...profile, user_id: userId, friendship_id: profile.friendshipId }}
          offline={offline}
          onClose={() => act(undefined)}
          onCheered={reading.reread}
          onPart={(part) =>
            change(
              part,
              action === 'block'
                ? () => toast(t('profile.blocked', { name: mask(profile.name) }), 'success')
                : undefined,
            )
          }
        />
      )}
    </>
  );
}
