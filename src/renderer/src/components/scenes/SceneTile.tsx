import type { ReactNode } from 'react';
import type { BackgroundScene } from '../../../../shared/media/scenes';
import { Press } from '../kit/Press';
import { SkeletonImage } from '../kit/Skeleton';
import { type Picture, useThumb } from './thumbs';

/** The picture of a scene on a tile: of one that is not the user's yet, only a preview. */
export function pictureOf({ id, playable, imageUrl, imageVersion, previewUrl, previewVersion }: BackgroundScene) {
  const picture: Picture = playable
    ? { of: 'image', id, version: imageVersion }
    : { of: 'preview', id, version: previewVersion };
  return (playable ? imageUrl : previewUrl) ? picture : null;
}

interface SceneTileProps {
  scene: BackgroundScene;
  /** It has the ring. */
  on: boolean;
  /** Why it cannot be had: dark over the picture, which is told whether it is there. */
  shut?: (hasPicture: boolean, settled: boolean) => ReactNode;
  /** In a corner. */
  badge?: ReactNode;
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** A scene to choose, as a small picture with its name. */
export function SceneTile({ scene, on, shut, badge, busy, disabled, onPress }: SceneTileProps) {
  const { url, settled } = useThumb(pictureOf(scene));
  const reason = shut?.(url !== null, settled);
  return (
    <Press
      className={`scene-tile ${reason ? 'is-shut' : ''}`}
      tip={scene.name}
      aria-pressed={on}
      busy={busy}
      disabled={disabled}
      onClick={onPress}
    >
      <SkeletonImage src={url ?? undefined} pending={!settled} className="size-full" />
      {reason && <span className="scene-shut">{reason}</span>}
      {badge}
      <span className="scene-name cut">{scene.name}</span>
    </Press>
  );
}
