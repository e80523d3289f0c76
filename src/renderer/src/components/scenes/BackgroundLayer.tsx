import { Suspense, useEffect, useRef, useState } from 'react';
import type { SceneMotion } from '../../../../shared/media/scenes';
import { decode } from '../../decode';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { onDemand } from '../onDemand';
import { plays, type Style } from './pace';
import { num } from './params';
import { useMotionActive } from './useMotionActive';

const MotionOverlays = onDemand(async () => (await import('./overlays')).MotionOverlays);

/** The slow drift of a picture towards what is worth seeing in it, and back. */
function imageMotionStyle(motions: readonly SceneMotion[]): Style {
  const drift = motions.find(({ preset, enabled }) => preset === 'ken-burns' && enabled !== false);
  if (!drift) return {};
  const { params = {} } = drift;
  const aside = (name: string) => `${(0.5 - num(params, name, 0.5)) * 6}%`;
  return {
    '--to': num(params, 'toScale', 1.08),
    '--aside': `${aside('focalX')}, ${aside('focalY')}`,
    ...plays('bgKenBurns', num(params, 'duration', 30), 1),
    animationDirection: 'alternate',
  };
}

interface BackgroundLayerProps {
  imageUrl: string | null | undefined;
  motions: readonly SceneMotion[];
  /** It pauses where it stands. */
  hold?: boolean;
}

/** A scene: its picture, and what moves in and over it. Fills its parent, which has to be positioned. */
export function BackgroundLayer({ imageUrl, motions, hold = false }: BackgroundLayerProps) {
  const active = useMotionActive() && !hold;
  const moves = useTovrin(minimalistAllows('bgMotion'));
  if (!imageUrl) return null;
  return (
    <div className="scene" data-held={!active || undefined} aria-hidden="true">
      <Picture url={imageUrl} style={moves ? imageMotionStyle(motions) : {}} />
      {moves && (
        <Suspense>
          <MotionOverlays motions={motions} />
        </Suspense>
      )}
    </div>
  );
}

interface PictureProps {
  url: string;
  style: Style;
}

/** Another picture comes in over the one before, which goes only then: between two scenes nothing else is seen. */
function Picture({ url, style }: PictureProps) {
  const [covers, setCovers] = useState(url);
  const before = useRef(style);
  if (url === covers) before.current = style;
  return (
    <>
      <Canvas key={covers} url={covers} style={before.current} />
      {url !== covers && <Canvas key={url} url={url} style={style} onThere={() => setCovers(url)} />}
    </>
  );
}

interface CanvasProps extends PictureProps {
  /** It comes in softly, and is there now. */
  onThere?: () => void;
}

/** A file that is no picture never shows. */
function Canvas({ url, style, onThere }: CanvasProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const [ready, setReady] = useState(false);
  useEffect(() => {
    let isLate = false;
    const draw = (picture: ImageBitmap) => {
      if (isLate || !canvas.current) return picture.close();
      canvas.current.width = picture.width;
      canvas.current.height = picture.height;
      canvas.current.getContext('bitmaprenderer')?.transferFromImageBitmap(picture);
      setReady(true);
    };
    decode(url).then(draw, () => undefined);
    return () => {
      isLate = true;
    };
  }, [url]);
  return (
    <canvas
      ref={canvas}
      className={`bg-motion scene-picture ${ready ? '' : 'opacity-0'} ${onThere ? 'comes' : ''}`}
      style={style}
      onTransitionEnd={onThere}
    />
  );
}
