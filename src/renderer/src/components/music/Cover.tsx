import type { MusicTrack } from '../../../../shared/media/music';
import { Icon } from '../kit/Icon';
import { SkeletonImage } from '../kit/Skeleton';

/** The picture of a soundscape, or a note where it has none. */
export const Cover = ({ track }: { track: Pick<MusicTrack, 'iconUrl'> }) => (
  <SkeletonImage src={track.iconUrl} className="cover" fallback={<Icon name="music" size={16} />} />
);
