/*
 * Edits which news of one friend are muted and saves the choice in two places. The ticks work on a
 * copy in the dialog's state, first filled from what is kept on this device. Saving sends the copy
 * to the service, and after a success it is kept on the device and the dialog closes.
 */
import { useState } from 'react';
import type { FriendRequest } from '../../../store/others/friends';
import { useT } from '../../../useT';
import { errMsg } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { Remark } from '../../kit/Remark';
import { useBusy } from '../../kit/useBusy';
import { FriendDialogShell } from './FriendDialogShell';
import { getMute, saveMute } from './mutes';
import { Ticked } from './Ticked';

interface MuteDialogProps {
  friend: FriendRequest;
  onClose: () => void;
}

/** Chooses what one friend may not send. */
export function MuteDialog({ friend, onClose }: MuteDialogProps) {
  const { friendship_id: id, name, pet } = friend;
  const t = useT();
  // The function is called for the first render alone, so ticks that are not saved yet are not
  // overwritten by a later render.
  const [mute, setMute] = useState(() => getMute(id));
  const { busy, error, run } = useBusy();
  // The shell hands in close, which is called after a success. After a refusal the dialog stays
  // open with its ticks and the error, and the user can save again.
  const save = (close: () => void) =>
    run(
      () => window.api.friends.setMute(id, { ...mute }),
      () => {
        // Only what the service has taken is in force.
        saveMute(id, mute);
        close();
      },
    );
  return (
    <FriendDialogShell name={name} pet={pet} onClose={onClose}>
      {(close) => (
        <>
          <p>{t('friends.muteHint')}</p>
          <div className="friend-ticks">
            <Ticked
              label={t('friends.muteCheers')}
              checked={mute.cheers}
              onChange={(cheers) => setMute({ ...mute, cheers })}
            />
            <Ticked
              label={t('friends.muteCofocus')}
              checked={mute.cofocus}
              onChange={(cofocus) => setMute({ ...mute, cofocus })}
            />
          </div>
          {error !== undefined && <Remark tone="wrong">{errMsg(t, error)}</Remark>}
          <footer>
            <Button look="main" busy={busy} onClick={() => save(close)}>
              {t('friends.muteSave')}
            </Button>
          </footer>
        </>
      )}
    </FriendDialogShell>
  );
}
