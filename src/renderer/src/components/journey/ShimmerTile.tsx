import { Skeleton } from '../kit/Skeleton';
import { useLong } from '../kit/useLong';

/** A piece of sky whose picture is on its way, once that takes a while. */
export const ShimmerTile = () => useLong() && <Skeleton className="absolute inset-0" rounded={0} onDark />;
