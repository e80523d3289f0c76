import type { ReactNode } from 'react';
import type { FriendRequest } from '../../../store/others/friends';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { FriendDialogShell } from './FriendDialogShell';

interface ConfirmDialogProps {
  friend: Pick<FriendRequest, 'name' | 'pet'>;
  /** Repeats the verb of the question. */
  confirmLabel: string;
  danger?: boolean;
  busy?: boolean;
  /** The caller closes it. */
  onConfirm: () => void;
  onClose: () => void;
  /** The question. */
  children: ReactNode;
}

/** Asks before something serious is done about one friend. */
export function ConfirmDialog(props: ConfirmDialogProps) {
  const { friend, confirmLabel, danger, busy, onConfirm, onClose, children } = props;
  const t = useT();
  return (
    <FriendDialogShell {...friend} onClose={onClose}>
      {(close) => (
        <>
          {children}
          <footer>
            <Button look="bare" autoFocus onClick={close}>
              {t('friends.cancel')}
            </Button>
            <Button look={danger ? 'danger' : 'main'} busy={busy} onClick={onConfirm}>
              {confirmLabel}
            </Button>
          </footer>
        </>
      )}
    </FriendDialogShell>
  );
}
