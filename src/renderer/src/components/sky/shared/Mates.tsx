import type { ReactNode } from 'react';
import { Icon } from '../../kit/Icon';
import type { IconName } from '../../kit/icons';
import { Blob } from '../../pet/Blob';
import { ArtSky } from '../art/frames';
import { Planet } from '../art/Planet';

/** The pieces of the pages of friends and of groups. */

interface PitchProps {
  icon: IconName;
  text: string;
  /** The pets that stand on the planet. */
  pets?: ReactNode;
  children?: ReactNode;
}

/** Says what can be done with others, in a sky of its own. */
export const Pitch = ({ icon, text, pets, children }: PitchProps) => (
  <ArtSky className="night-card night-pitch">
    <header>
      <span className="night-sign">
        <Icon name={icon} />
      </span>
      <p>{text}</p>
    </header>
    {children}
    {pets && <Planet size={40}>{pets}</Planet>}
  </ArtSky>
);

/** It waits on the planet, and looks up. */
export const OwnPet = () => <Blob mood="idle" size={40} gaze="up" />;

interface MatesProps {
  title: string;
  /** Leads to all of them. */
  more?: { label: string; onClick: () => void };
  /** Their rows need whole lines. */
  single?: boolean;
  children: ReactNode;
}

/** A titled list of friends or groups. */
export const Mates = ({ title, more, single = false, children }: MatesProps) => (
  <section className="mates">
    <header>
      <h2>{title}</h2>
      {more && <LinkOn {...more} />}
    </header>
    <ul className={single ? 'is-single' : undefined}>{children}</ul>
  </section>
);

export const LinkOn = ({ label, onClick }: { label: string; onClick: () => void }) => (
  <button type="button" className="link-on" onClick={onClick}>
    {label}
    <Icon name="chevron_right" size={14} />
  </button>
);

interface MateProps {
  /** Their pet, or their icon. */
  face?: ReactNode;
  className?: string;
  /** A press anywhere on the row, but for its own buttons. */
  onOpen?: () => void;
  /** Names the page that opens, for screen readers. */
  label?: string;
  /** At the end. */
  end?: ReactNode;
  children: ReactNode;
}

export const Mate = ({ face, className = '', onOpen, label, end, children }: MateProps) => (
  <li className={`mate ${className}`}>
    {onOpen && <button type="button" className="opens" aria-label={label} onClick={onOpen} />}
    {face}
    <div>{children}</div>
    {end && <span className="mate-end">{end}</span>}
    {onOpen && !end && <Icon name="chevron_right" size={16} />}
  </li>
);
