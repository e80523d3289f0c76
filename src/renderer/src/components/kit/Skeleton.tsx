import { type ReactNode, useCallback, useState } from 'react';

interface SkeletonProps {
  /** Its size and place. */
  className?: string;
  rounded?: number;
  /** Nothing is on its way. */
  still?: boolean;
  /** Lies on a dark picture, whatever the theme. */
  onDark?: boolean;
}

/** A block in the shape of what is coming. Show it after 400 ms, so that a fast answer never flickers. */
export const Skeleton = ({ className = '', rounded = 12, still = false, onDark = false }: SkeletonProps) => (
  <div
    className={`skeleton ${still ? 'is-still' : ''} ${onDark ? 'is-on-dark' : ''} ${className}`}
    style={{ borderRadius: rounded }}
    data-skeleton
    aria-hidden
  />
);

const times = (count: number, piece: (at: number) => ReactNode) => Array.from({ length: count }, (_, at) => piece(at));

interface SkeletonRowsProps {
  count?: number;
  height?: number;
  rounded?: number;
  gap?: number;
  className?: string;
}

export const SkeletonRows = ({ count = 4, height = 58, rounded = 12, gap = 8, className = '' }: SkeletonRowsProps) => (
  <div className={`grid ${className}`} style={{ gap, gridAutoRows: height }} aria-busy>
    {times(count, (at) => (
      <Skeleton key={at} rounded={rounded} />
    ))}
  </div>
);

interface SkeletonGridProps {
  count?: number;
  cols?: number;
  /** The shape of a tile. */
  tile?: string;
  rounded?: number;
  gap?: number;
  className?: string;
}

export const SkeletonGrid = ({
  count = 8,
  cols = 4,
  tile = 'aspect-square',
  rounded = 16,
  gap = 8,
  className = '',
}: SkeletonGridProps) => (
  <div
    className={`grid ${className}`}
    style={{ gap, gridTemplateColumns: `repeat(${cols}, minmax(0, 1fr))` }}
    aria-busy
  >
    {times(count, (at) => (
      <Skeleton key={at} rounded={rounded} className={tile} />
    ))}
  </div>
);

interface SkeletonImageProps {
  src: string | undefined;
  /** Its address is still to come, or something else that it waits for. */
  pending?: boolean;
  className?: string;
  /** Shown where there is no image. */
  fallback?: ReactNode;
}

/** An image that shimmers until it is there. */
export function SkeletonImage({ src, pending = false, className = '', fallback }: SkeletonImageProps) {
  const [loaded, setLoaded] = useState<string>();
  const [failed, setFailed] = useState<string>();
  // From the cache it is there before it could tell.
  const look = useCallback(
    (image: HTMLImageElement | null) => {
      if (image?.complete && image.naturalWidth > 0) setLoaded(src);
    },
    [src],
  );
  const shown = src && src !== failed;
  const waiting = pending || (shown && src !== loaded);
  return (
    <div className={`relative overflow-hidden ${className}`}>
      {waiting && <Skeleton className="absolute inset-0" rounded={0} />}
      {shown && (
        <img
          key={src}
          ref={look}
          src={src}
          alt=""
          className="relative size-full object-cover"
          draggable={false}
          onLoad={() => setLoaded(src)}
          onError={() => setFailed(src)}
        />
      )}
      {!waiting && !shown && (fallback ?? <Skeleton className="absolute inset-0" rounded={0} still />)}
    </div>
  );
}
