import { useEffect, useState } from 'react';
import { type JourneyElementData, type JourneyTier, journeySceneId } from '../../../../shared/media/scenes';
import { decode } from '../../decode';

/**
 * Pictures of the service that are shown small: scenes, worlds, and the things in them. They are fetched a few at a
 * time, and kept only as large as a tile is, for as long as the page lives. A picture that cannot be had is asked for
 * again the next time that it is drawn.
 */
export interface Picture {
  of: 'image' | 'preview' | 'journeyScene' | 'element';
  id: number;
  /** Another version is another picture. */
  version?: string;
}

/** A world; for a user who has not been there yet, only its preview. */
export function worldPicture(world: JourneyTier, reached: boolean): Picture | null {
  const id = journeySceneId(world);
  const { version, previewVersion = '' } = world.image;
  if (id === null) return null;
  return reached ? { of: 'journeyScene', id, version } : { of: 'preview', id, version: previewVersion };
}

export const elementPicture = ({ id, asset }: JourneyElementData): Picture | null =>
  asset && { of: 'element', id, version: asset.version };

/** The picture as it is, large; null when it cannot be had. */
export function fetchPicture({ of, id, version }: Picture): Promise<string | null> {
  const { backgrounds } = window.api;
  const answer = of === 'journeyScene' ? backgrounds[of](id, version, false) : backgrounds[of](id, version);
  return answer.catch(() => null);
}

const AT_ONCE = 4;
/** In pixels: a tile on a sharp screen. */
const LONG_SIDE = { image: 480, preview: 480, journeyScene: 480, element: 240 };
/** In characters. A picture that takes no more, such as a drawing, stays as it is. */
const SMALL = 16_000;

/** Null for what is no picture. */
async function shrink(url: string, longSide: number): Promise<string | null> {
  try {
    const small = await decode(url, longSide);
    if (url.length <= SMALL) return url;
    const canvas = new OffscreenCanvas(small.width, small.height);
    canvas.getContext('bitmaprenderer')?.transferFromImageBitmap(small);
    return URL.createObjectURL(await canvas.convertToBlob({ type: 'image/webp', quality: 0.86 }));
  } catch {
    return null;
  }
}

const keyOf = ({ of, id, version }: Picture): string => `${of}:${id}:${version ?? ''}`;

const known = new Map<string, string>();
const coming = new Map<string, Promise<string | null>>();
const waiting: (() => void)[] = [];
let running = 0;

async function load(picture: Picture): Promise<string | null> {
  if (running >= AT_ONCE) await new Promise<void>((go) => waiting.push(go));
  else running += 1;
  try {
    const url = await fetchPicture(picture);
    return url && (await shrink(url, LONG_SIDE[picture.of]));
  } finally {
    const next = waiting.shift();
    if (next) next();
    else running -= 1;
  }
}

/** Call it ahead for what is shown soon. */
export async function loadThumb(picture: Picture): Promise<string | null> {
  const key = keyOf(picture);
  const there = known.get(key);
  if (there) return there;
  const answer = coming.get(key) ?? load(picture);
  coming.set(key, answer);
  const url = await answer;
  coming.delete(key);
  if (url) known.set(key, url);
  return url;
}

interface Thumb {
  url: string | null;
  /** It is there, or it cannot be had. */
  settled: boolean;
}

/** Null asks for nothing. */
export function useThumb(picture: Picture | null): Thumb {
  const key = picture && keyOf(picture);
  const url = (key && known.get(key)) ?? null;
  const [answered, setAnswered] = useState<string | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says which picture it is.
  useEffect(() => {
    if (!picture || url) return;
    let isLate = false;
    void loadThumb(picture).then(() => {
      if (!isLate) setAnswered(key);
    });
    return () => {
      isLate = true;
    };
  }, [key]);
  return { url, settled: !key || url !== null || answered === key };
}
