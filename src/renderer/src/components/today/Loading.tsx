import { useT } from '../../useT';
import { SkeletonRows } from '../kit/Skeleton';
import { Spinner } from '../kit/Spinner';
import { useLong } from '../kit/useLong';

/** Says that today's list is still on its way, once that takes long enough to be noticed. */
export function Loading({ empty }: { empty: boolean }) {
  const t = useT();
  const long = useLong();
  if (!long) return null;
  if (empty) {
    return (
      <div role="status" aria-label={t('today.loading')}>
        <SkeletonRows count={3} height={50} gap={6} />
      </div>
    );
  }
  return (
    <p role="status" className="mb-2 ml-3.25 flex items-center gap-1.5 text-muted text-xs">
      <Spinner className="size-3.5" />
      {t('today.loading')}
    </p>
  );
}
