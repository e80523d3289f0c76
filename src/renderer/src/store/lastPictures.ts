import { cache, readKept } from './kept';

/**
 * The pictures that the next panel shows in its first frame. Page storage takes some five million characters in all, of
 * which everything else needs a few: a picture that finds no room takes the older one away.
 */
const ROOM = 4_500_000;

const KEYS = ['tovrin.lastBackground', 'tovrin.lastJourneyScene'] as const;
type PictureKey = (typeof KEYS)[number];

export function keepPicture(key: PictureKey, value: object | null): void {
  const text = value && JSON.stringify(value);
  if (text === readKept(key)) return;
  // A picture that is no longer true goes, also where the new one is too large.
  cache(key, null);
  if (!text || text.length > ROOM) return;
  for (const other of KEYS) if (text.length + (readKept(other)?.length ?? 0) > ROOM) cache(other, null);
  cache(key, text);
}

export function readPicture(key: PictureKey): unknown {
  try {
    return JSON.parse(readKept(key) ?? 'null');
  } catch {
    return null;
  }
}
