import { Skeleton } from '../kit/Skeleton';
import { useLong } from '../kit/useLong';

/** Stands for a page of charts until there is something to draw. */
export function ChartsWaiting() {
  const long = useLong();
  return (
    <div className="charts" aria-busy>
      {long && (
        <>
          <Skeleton className="h-[132px]" rounded={14} />
          <Skeleton className="h-[180px]" rounded={14} />
          <Skeleton className="h-[120px]" rounded={14} />
          <Skeleton className="h-[120px]" rounded={14} />
        </>
      )}
    </div>
  );
}
