/*
 * Lays out the gallery as a grid of tiles, or shows what stands in for it: a skeleton while the
 * first nights load, a first empty sky, or a line saying that nothing matches. Wall chooses
 * between these and passes the handlers on to its tiles. A tile draws its sky once it is near the
 * screen, which keeps a long wall light. Opening a tile and showing it on the profile are left to
 * the parent through callbacks.
 */
import { type CSSProperties, useMemo } from 'react';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { More } from '../../kit/More';
import { Skeleton } from '../../kit/Skeleton';
import { useLong } from '../../kit/useLong';
import { useNear } from '../../kit/useNear';
import { Blob } from '../../pet/Blob';
import { ConstellationArt } from '../art/ConstellationArt';
import { ArtSky, DarkSky, StarField } from '../art/frames';
import { ProfileEye } from '../art/heading';
import { Planet } from '../art/Planet';
import { coopSkyDay } from '../shared/drawn';
import { dayLabel, shortDate } from '../words';
import { type GalleryTile, type QuoteName, tileTitle } from './tiles';

interface WallProps {
  tiles: readonly GalleryTile[];
  /** There are others further down. */
  more: boolean;
  /** How many there are, found or not. */
  total: number;
  loading: boolean;
  cols: number;
  quoteName: QuoteName;
  shownOf: (tile: GalleryTile) => boolean;
  onMore: () => void;
  onOpen: (tile: GalleryTile) => void;
  onToggle: (tile: GalleryTile) => void;
}

/**
 * The order of the tests matters. A total of 0 means there is nothing at all, so it is loading or
 * empty; no tiles with a total above 0 means that the filter hid them. Loading with a total above
 * 0 keeps the wall in place.
 */
export function Wall({ tiles, more, total, loading, cols, onMore, ...rest }: WallProps) {
  const t = useT();
  // The cast is needed because CSSProperties does not know custom properties.
  const style = { '--cols': cols } as CSSProperties;
  if (total === 0 && loading) return <GallerySkeleton cols={cols} />;
  if (total === 0) return <EmptyWall />;
  if (tiles.length === 0) return <p className="sky-none">{t('constellation.gallery.noMatches')}</p>;
  // The first three rows count as seen at once: with 3 columns, tiles 0 to 8. More is keyed by the
  // number of tiles, so it mounts anew after the list has grown and can ask for the next ones.
  return (
    <>
      <ul className="sky-wall" style={style}>
        {tiles.map((tile, nth) => (
          <Tile key={tile.key} tile={tile} first={nth < cols * 3} {...rest} />
        ))}
      </ul>
      {more && <More key={tiles.length} onNear={onMore} />}
    </>
  );
}

type TileProps = Pick<WallProps, 'quoteName' | 'shownOf' | 'onOpen' | 'onToggle'> & {
  tile: GalleryTile;
  /** It can be seen at once. */
  first: boolean;
};

function Tile({ tile, first, quoteName, shownOf, onOpen, onToggle }: TileProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  // Once the tile is near, the list item gives up the ref, as there is nothing left to watch for.
  // Until then the frame stays empty but keeps its square, so the wall does not jump when the art
  // comes.
  const { near, ref } = useNear(first);
  // One that has ended is drawn once the user has opened it.
  const drawn = useMemo(
    () => tile.day ?? (tile.sky.seen ? coopSkyDay(tile.sky, tile.when) : null),
    [tile.day, tile.sky, tile.when],
  );
  // Without a title the long date takes its place in bold, and the short date beside it is left
  // out so that the day is not told twice.
  const title = tileTitle(tile, quoteName);
  // An empty day stays an empty string, which the button's label then filters out along with a
  // missing title.
  const long = tile.when && dayLabel(tile.when, lang);
  const kind = t(`profile.sky.kind.${tile.kind}`);
  return (
    <li ref={near ? undefined : ref} className="night-tile">
      <ArtSky className="aspect-square">{near && (drawn ? <ConstellationArt day={drawn} /> : <DarkSky />)}</ArtSky>
      <p>
        <b className={title && 'cut'}>{title ?? long}</b>
        {title && tile.when && <span className="num">{shortDate(tile.when, lang)}</span>}
      </p>
      <button
        type="button"
        className="opens"
        aria-label={[title, long, kind].filter(Boolean).join(', ')}
        onClick={() => onOpen(tile)}
      />
      <ProfileEye surface="art" className="over-opens" on={shownOf(tile)} onToggle={() => onToggle(tile)} />
      <span className={`sky-kind is-${tile.kind}`} aria-hidden="true">
        {kind}
      </span>
    </li>
  );
}

/** The first night has its place already, and the pet looks up. */
function EmptyWall() {
  const t = useT();
  return (
    <>
      <div className="sky-first">
        <i />
        <ArtSky>
          <StarField />
          <Planet size={58}>
            <Blob mood="idle" size={58} gaze="up" />
          </Planet>
        </ArtSky>
        <i />
      </div>
      <p className="sky-none">{t('constellation.galleryEmpty')}</p>
    </>
  );
}

/**
 * The status is there from the first render, but the grey tiles wait for useLong, so a quick load
 * does not flash them. They fill two rows: 6 tiles for 3 columns.
 */
function GallerySkeleton({ cols }: { cols: number }) {
  const t = useT();
  const long = useLong();
  return (
    <div
      className="sky-wall"
      style={{ '--cols': cols } as CSSProperties}
      role="status"
      aria-busy
      aria-label={t('common.loading')}
    >
      {long &&
        Array.from({ length: cols * 2 }, (_, nth) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike.
          <div key={nth}>
            <Skeleton className="aspect-square" rounded={16} />
            <Skeleton className="mt-2 h-3 w-2/3" rounded={4} />
            <Skeleton className="mt-1.5 h-3 w-1/3" rounded={4} />
          </div>
        ))}
    </div>
  );
}
