import type { CSSProperties, ReactNode } from 'react';

interface PlanetProps {
  /** That of each pet, in pixels. */
  size: number;
  children: ReactNode;
}

/** Where pets stand in a sky: on the small planet at its foot. */
export const Planet = ({ size, children }: PlanetProps) => (
  <span className="night-planet" style={{ '--size': `${size}px` } as CSSProperties}>
    {children}
  </span>
);
