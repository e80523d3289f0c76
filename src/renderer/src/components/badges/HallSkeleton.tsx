import { useT } from '../../useT';
import { Skeleton, SkeletonGrid } from '../kit/Skeleton';
import { useLong } from '../kit/useLong';

interface HallSkeletonProps {
  /** So many badges stand in a row. */
  cols?: number;
  /** As high as a badge will be. */
  tile?: string;
}

/** Two categories, as high as they will be. */
export function HallSkeleton({ cols = 5, tile = 'h-36' }: HallSkeletonProps) {
  const t = useT();
  const long = useLong();
  return (
    <div className="hall" role="status" aria-busy aria-label={t('common.loading')}>
      {long &&
        [1, 2].map((nth) => (
          <section key={nth}>
            <div className="flex h-8 items-center gap-2">
              <Skeleton className="size-4.5" rounded={5} />
              <Skeleton className="h-4 w-24" rounded={5} />
            </div>
            <Skeleton className="mt-1 h-3 w-full" rounded={4} />
            <Skeleton className="mt-1.5 h-3 w-1/2" rounded={4} />
            <SkeletonGrid count={2 * cols} cols={cols} tile={tile} rounded={14} gap={10} className="mt-3" />
          </section>
        ))}
    </div>
  );
}
