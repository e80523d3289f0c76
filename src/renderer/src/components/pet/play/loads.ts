import type { Emotion } from '../../../../../shared/pet/look';
import type { HeldObjectMotion } from '../held/motion';

/** The pet's lines about its things, in one language. */
export interface KeepsakeLines {
  objects: Readonly<Record<string, { topic: string; lines: readonly KeepsakeLine[] }>>;
  /** About the user's keepsake, whichever thing that is. */
  keepsake: readonly KeepsakeLine[];
}
export type KeepsakeLine = readonly [text: string, face: Emotion];

const FILES = import.meta.glob<KeepsakeLines>('../../../assets/tokenLines/*.json', { import: 'default' });
const fileOf = (lang: string) => FILES[`../../../assets/tokenLines/${lang}.json`];

/** Loads each thing once, together for all who ask. A failure is not remembered: the next caller tries again. */
function loadOnce<T>(load: (key: string) => Promise<T> | undefined) {
  const loaded = new Map<string, T>();
  const running = new Map<string, Promise<T | null>>();
  async function run(key: string): Promise<T | null> {
    try {
      const value = await load(key);
      if (value) loaded.set(key, value);
      return value ?? null;
    } catch {
      return null;
    } finally {
      running.delete(key);
    }
  }
  return {
    cached: (key: string): T | null => loaded.get(key) ?? null,
    load(key: string): Promise<T | null> {
      const known = loaded.get(key);
      if (known) return Promise.resolve(known);
      const waiting = running.get(key) ?? run(key);
      running.set(key, waiting);
      return waiting;
    },
  };
}

const lines = loadOnce((lang) => fileOf(lang)?.());
const ENGLISH = 'en';

/** Never fails. A language without lines has those of English. */
export const loadTokenLines = (lang: string): Promise<KeepsakeLines | null> =>
  lines.load(fileOf(lang) ? lang : ENGLISH);
/** The lines that are there by now: of this language, or of English. */
export const cachedTokenLines = (lang: string): KeepsakeLines | null => lines.cached(lang) ?? lines.cached(ENGLISH);

type Motions = Readonly<Record<string, HeldObjectMotion>>;
const motions = loadOnce<Motions>(async () => (await import('../held/motions/index')).default);

export const loadMotions = (): Promise<Motions | null> => motions.load('');
export const cachedMotions = (): Motions | null => motions.cached('');
