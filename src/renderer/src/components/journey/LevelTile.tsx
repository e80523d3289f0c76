import type { ReactNode } from 'react';
import type { JourneyElementData } from '../../../../shared/media/scenes';
import { Skeleton } from '../kit/Skeleton';
import { ElementArt } from './ElementArt';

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
    {element && url ? (
      <ElementArt el={element} url={url} />
    ) : loading ? (
      <Skeleton className="absolute inset-0" rounded={0} onDark />
    ) : (
      <i />
    )}
    {children}
  </span>
);
