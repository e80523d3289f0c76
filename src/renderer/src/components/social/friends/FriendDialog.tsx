import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { PrivateLine } from '../../kit/Private';
import { DuoSkyInviteDialog } from '../../sky/shared/DuoSkyInviteDialog';
import { CheerDialog } from '../cheers/CheerDialog';
import { ConfirmDialog } from './ConfirmDialog';
import type { Friend } from './friends';
import { MuteDialog } from './MuteDialog';

/** What can be done with a friend. Each opens a dialog of its own. */
export type FriendAction = 'cheer' | 'sky' | 'mute' | 'remove' | 'block';

const BLOCK_POINTS = ['unfriend', 'profile', 'request', 'groups', 'youSee', 'youRequest', 'cofocusKept'] as const;

interface FriendDialogProps {
  action: FriendAction;
  friend: Friend;
  offline: boolean;
  onClose: () => void;
  /** The user has chosen to part: does it, in the way of the screen that shows the friend. */
  onPart: (part: () => Promise<void>) => void;
}

export function FriendDialog({ action, friend, offline, onClose, onPart }: FriendDialogProps) {
  const t = useT();
  const { friendship_id: id, user_id: userId, name, pet, online } = friend;
  const refresh = (reads: string[]) => void useTovrin.getState().refreshSocialNow(reads);
  const ask = (part: () => Promise<void>) => ({
    friend,
    danger: true,
    onClose,
    onConfirm() {
      onClose();
      onPart(part);
    },
  });
  switch (action) {
    case 'cheer':
      return (
        <CheerDialog friend={friend} onClose={onClose} onSent={() => refresh(['friends', `cheer-history:${id}`])} />
      );
    case 'sky':
      return (
        <DuoSkyInviteDialog
          friendshipId={id}
          userId={userId}
          name={name}
          pet={pet}
          online={offline ? undefined : online}
          onClose={onClose}
        />
      );
    case 'mute':
      return <MuteDialog friend={friend} onClose={onClose} />;
    case 'remove':
      return (
        <ConfirmDialog {...ask(() => window.api.friends.remove(id))} confirmLabel={t('friends.remove')}>
          <p>
            <PrivateLine render={(p) => t('friends.removeConfirm', { name: p(name) })} />
          </p>
        </ConfirmDialog>
      );
    case 'block':
      return (
        <ConfirmDialog {...ask(() => window.api.friends.block(userId))} confirmLabel={t('friends.block')}>
          <p>
            <PrivateLine render={(p) => t('friends.blockConfirm', { name: p(name) })} />
          </p>
          <ul className="friend-points">
            {BLOCK_POINTS.map((point) => (
              <li key={point}>{t(`friends.blockPoint.${point}`)}</li>
            ))}
          </ul>
        </ConfirmDialog>
      );
  }
}
