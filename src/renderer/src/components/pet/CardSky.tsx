import type { CSSProperties, ReactNode } from 'react';
import type { PetMood } from '../../../../shared/pet/look';
import { Blob } from './Blob';

interface CardSkyProps {
  mood?: PetMood;
  /** Nothing of the pet moves. */
  still?: boolean;
  className?: string;
  style?: CSSProperties;
  /** The lights in it, behind the ground. */
  sky?: ReactNode;
  /** The content over the ground. */
  children?: ReactNode;
}

/** The picture at the top of a card: the user's pet under a sky of its own. */
export const CardSky = ({ mood = 'idle', still, className = '', style, sky, children }: CardSkyProps) => (
  <div className={`card-sky ${className}`} style={style} aria-hidden="true">
    {sky}
    <span className="card-ground" />
    {children}
    <span className="card-pet">
      <Blob mood={mood} size="fill" still={still} />
    </span>
  </div>
);
