import type { ReactNode } from 'react';
import { Button } from './Button';

interface OfferProps {
  yes: string;
  no: string;
  onYes: () => void;
  onNo: () => void;
  /** The text of the offer. */
  children: ReactNode;
}

/** Stands in the timer's place until it is answered. The question itself is what the pet says above it. */
export function Offer({ yes, no, onYes, onNo, children }: OfferProps) {
  return (
    <div className="offer">
      {children}
      <footer>
        <Button size="lg" look="bare" onClick={onNo}>
          {no}
        </Button>
        <Button size="lg" look="main" onClick={onYes} data-next>
          {yes}
        </Button>
      </footer>
    </div>
  );
}
