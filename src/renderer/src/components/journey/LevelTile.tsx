import type { ReactNode } from 'react';
import type { JourneyElementData } from '../../../../shared/media/scenes';
import { ElementArt } from './ElementArt';
import { ShimmerTile } from './ShimmerTile';

interface LevelTileProps {
  element: JourneyElementData | undefined;
  /** Its picture, once that is there. */
  url: string | null;
  /** The picture is on its way. */
  loading?: boolean;
  children?: ReactNode;
}

/** A piece of night sky with what a level brings, or with a faint dot. */
export const LevelTile = ({ element, url, loading, children }: LevelTileProps) => (
  <span className="sky-tile">
    {element && url ? <ElementArt el={element} url={url} /> : loading ? <ShimmerTile /> : <i />}
    {children}
  </span>
);
