import { useRef, useState } from 'react';
import { MAX_COFOCUS_MINUTES, MIN_COFOCUS_MINUTES, pollCofocus } from '../../../store/cofocus';
import type { Friend } from '../../../store/others/friends';
import { useOffline } from '../../../store/reading';
import { scopeCurrent, scopeTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { errMsg } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { useMask } from '../../kit/mask';
import { Stepper } from '../../kit/Stepper';
import { useToast } from '../../kit/toasts';
import { FriendDialogShell } from '../friends/FriendDialogShell';
import { PastSessions } from './PastSessions';

const FIRST_MINUTES = 25;

interface CofocusInviteDialogProps {
  friend: Pick<Friend, 'friendship_id' | 'name' | 'pet' | 'invitable'>;
  onClose: () => void;
}

/** Asks a friend to focus side by side, for as long as the user likes. */
export function CofocusInviteDialog({ friend, onClose }: CofocusInviteDialogProps) {
  const { friendship_id: id, name, pet, invitable = true } = friend;
  const t = useT();
  const mask = useMask();
  const toast = useToast();
  const offline = useOffline();
  const [minutes, setMinutes] = useState(FIRST_MINUTES);
  const sending = useRef(false);
  const send = async (close: () => void) => {
    if (sending.current) return;
    sending.current = true;
    const ticket = scopeTicket();
    close();
    try {
      await window.api.friends.cofocusInvite(id, minutes);
      if (!scopeCurrent(ticket)) return;
      toast(t('profile.cofocusSent', { name: mask(name) }), 'success');
      void pollCofocus();
    } catch (error) {
      if (scopeCurrent(ticket)) toast(errMsg(t, error), 'warning');
    }
  };
  const away = invitable ? undefined : t('cofocus.offlineDisabled', { name: mask(name) });
  return (
    <FriendDialogShell name={name} pet={pet} onClose={onClose}>
      {(close) => (
        <>
          <p>{t('cofocus.inviteHint')}</p>
          <div className="cofocus-ask">
            <Stepper
              value={minutes}
              min={MIN_COFOCUS_MINUTES}
              max={MAX_COFOCUS_MINUTES}
              onChange={setMinutes}
              look="soft"
            >
              <b className="invite-minutes">{t('unit.mShort', { n: minutes })}</b>
            </Stepper>
            <Button look="main" tip={away} disabled={!invitable || offline} onClick={() => send(close)}>
              {t('cofocus.sendInvite')}
            </Button>
          </div>
          <PastSessions friendshipId={id} />
        </>
      )}
    </FriendDialogShell>
  );
}
