import type { ReactNode } from 'react';
import { OriginDialog } from '../kit/OriginDialog';
import './strangers.css';

interface StrangerDialogProps {
  title: string;
  onClose: () => void;
  /** Content that closes the dialog itself does so with `close`. */
  children: (close: () => void) => ReactNode;
}

export const StrangerDialog = ({ title, onClose, children }: StrangerDialogProps) => (
  <OriginDialog onClose={onClose} ariaLabel={title} className="stranger-dialog">
    {(close) => (
      <>
        <header>
          <h2>{title}</h2>
        </header>
        {children(close)}
      </>
    )}
  </OriginDialog>
);
