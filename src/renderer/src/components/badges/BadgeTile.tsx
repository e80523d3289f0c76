import type { ReactNode } from 'react';
import { Icon } from '../kit/Icon';
import { TileName } from './TileName';

interface BadgeTileProps {
  id: string;
  name: string;
  art: ReactNode;
  earned: boolean;
  /** The next one on its ladder. */
  next: boolean;
  /** The user is led to it. */
  shown: boolean;
  /** When it was earned, or how far it is. */
  said: string;
  /** How much of the way is behind; null where none is drawn. */
  fraction: number | null;
  className?: string;
  /** Without it nothing more is known of it. */
  onOpen?: (id: string) => void;
}

/** A badge on a wall of them. */
export function BadgeTile(props: BadgeTileProps) {
  const { id, name, art, earned, next, shown, said, fraction, className, onOpen } = props;
  const states = { 'is-earned': earned, 'is-next': next, 'is-shown': shown };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  const look = ['badge-tile', className, ...names].filter(Boolean).join(' ');
  const inside = (
    <>
      {art}
      <TileName name={name} />
      {earned ? (
        <span className="tile-when">
          <Icon name="hall_glory" size={12} />
          {said}
        </span>
      ) : (
        <>
          {fraction !== null && (
            <span className="progress">
              <i style={{ width: `${(fraction * 100).toFixed(2)}%` }} />
            </span>
          )}
          <small>{said}</small>
        </>
      )}
    </>
  );
  if (!onOpen) return <div className={look}>{inside}</div>;
  return (
    <button
      type="button"
      className={look}
      aria-label={name}
      aria-description={said}
      aria-haspopup="dialog"
      onClick={() => onOpen(id)}
    >
      {inside}
    </button>
  );
}
