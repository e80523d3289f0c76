import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { PrivateLine } from '../../kit/Private';
import { DuoSkyInviteDialog } from '../../sky/shared/DuoSkyInviteDialog';
import { CheerDialog } from '../cheers/CheerDialog';
import { CofocusInviteDialog } from '../cofocus/CofocusInviteDialog';
import type { FriendAction, Whom } from './actions';
import { ConfirmDialog } from './ConfirmDialog';
import { MuteDialog } from './MuteDialog';

const BLOCK_POINTS = ['unfriend', 'profile', 'request', 'groups', 'youSee', 'youRequest', 'cofocusKept'] as const;

interface FriendDialogProps {
  action: FriendAction;
  friend: Whom;
  offline: boolean;
  onClose: () => void;
  /** The cheer has been sent, and nothing older is kept. */
  onCheered?: () => void;
  /** The user has chosen to part: does it, in the way of the screen that shows the friend. */
  onPart: (part: () => Promise<void>) => void;
}

/** The question of an action, and its effect. */
export function FriendDialog({ action, friend, offline, onClose, onCheered, onPart }: FriendDialogProps) {
  const t = useT();
  const { friendship_id: id, user_id: userId, name, pet, online } = friend;
  const ask = (part: () => Promise<void>) => ({
    friend,
    danger: true,
    onClose,
    onConfirm() {
      onClose();
      onPart(part);
    },
  });
  if (action === 'block') {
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
  if (id === undefined) return null;
  const known = { ...friend, friendship_id: id };
  const cheered = async () => {
    await useTovrin.getState().refreshSocialNow(['friends', `cheer-history:${id}`, `profile:${userId}`]);
    onCheered?.();
  };
  switch (action) {
    case 'cheer':
      return <CheerDialog friend={known} onClose={onClose} onSent={cheered} />;
    case 'cofocus':
      return <CofocusInviteDialog friend={known} onClose={onClose} />;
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
      return <MuteDialog friend={known} onClose={onClose} />;
    case 'remove':
      return (
        <ConfirmDialog {...ask(() => window.api.friends.remove(id))} confirmLabel={t('friends.remove')}>
          <p>
            <PrivateLine render={(p) => t('friends.removeConfirm', { name: p(name) })} />
          </p>
        </ConfirmDialog>
      );
  }
}
