import type { ReactNode } from 'react';
import type { PetLook } from '../../../../../shared/pet/look';
import { CloseButton } from '../../kit/CloseButton';
import { useMask } from '../../kit/mask';
import { OriginDialog } from '../../kit/OriginDialog';
import { Private } from '../../kit/Private';
import { FriendFace } from './FriendFace';

interface FriendDialogShellProps {
  /** Whom it is about. */
  name: string;
  pet?: PetLook;
  onClose: () => void;
  wide?: boolean;
  /** Nobody has asked for it: no stray key presses a button. */
  byItself?: boolean;
  /** Content that closes the dialog itself does so with `close`. */
  children: ReactNode | ((close: () => void) => ReactNode);
}

/** The frame of small dialogs that do something with one friend. */
export function FriendDialogShell({ name, pet, onClose, wide = false, byItself, children }: FriendDialogShellProps) {
  const mask = useMask();
  return (
    <OriginDialog
      onClose={onClose}
      z={63}
      focusPanel={byItself}
      ariaLabel={mask(name)}
      className={`friend-dialog ${wide ? 'max-w-[24rem]' : 'max-w-[20rem]'}`}
    >
      {(close) => (
        <>
          <header>
            <FriendFace name={name} pet={pet} size={32} />
            <h2>
              <Private value={name} className="cut" />
            </h2>
            <CloseButton onClick={close} />
          </header>
          {typeof children === 'function' ? children(close) : children}
        </>
      )}
    </OriginDialog>
  );
}
