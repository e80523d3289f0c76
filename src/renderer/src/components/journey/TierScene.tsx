import { type ReactNode, useState } from 'react';
import type { JourneyTier } from '../../../../shared/media/scenes';
import { useThumb, worldPicture } from '../scenes/thumbs';
import { ShimmerTile } from './ShimmerTile';
import { StageIcon } from './StageIcon';

interface TierSceneProps {
  world: JourneyTier;
  /** The viewer has been there: others see its preview. */
  reached: boolean;
  near?: boolean;
  /** The world is still to come. */
  pending?: boolean;
  /** It shows its glyph, and not that something is coming. */
  calm?: boolean;
  /** Of its glyph, which stands where there is no picture. */
  glyph?: number;
  children?: ReactNode;
}

/** The world of a tier in small. */
export function TierScene(props: TierSceneProps) {
  const { world, reached, near = true, pending = false, calm = false, glyph = 28, children } = props;
  const whole = useThumb(near ? worldPicture(world, reached) : null);
  // The service may not know yet that the user has come so far, and of a guest it never does.
  const isRefused = near && reached && whole.settled && !whole.url;
  const preview = useThumb(isRefused ? worldPicture(world, false) : null);
  const { url, settled } = isRefused ? preview : whole;
  // It stays while another is on its way.
  const [last, setLast] = useState(url);
  if (url && url !== last) setLast(url);
  const picture = url ?? (settled ? null : last);
  const loading = !calm && near && (pending || !settled);
  return (
    <span className="tier-scene">
      {picture && <img src={picture} alt="" draggable={false} />}
      {!picture && loading && <ShimmerTile />}
      {!picture && !loading && <StageIcon stage={world.tier} size={glyph} />}
      {picture && children}
    </span>
  );
}
