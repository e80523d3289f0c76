import type { SceneMotion } from '../media/scenes';
import type { Emotion, PetMood } from '../pet/look';
import { isRecord, type Json } from '../read';

/**
 * A story: slides that fill the window one after another. The program brings some and keeps those of earlier versions
 * in a file (`kept.ts`); anything in the file that the checks here leave open is read by `slides.ts`, just before it is
 * shown.
 */
export interface StoryDoc {
  schema: 1;
  /** The document and its pictures are here; nothing is fetched for it. */
  source: 'local';
  /** Never changes: stories that were seen are known by it. */
  id: string;
  kind: 'whatsNew' | 'return' | 'custom';
  /** The release that it tells of. */
  version?: string;
  platforms?: readonly string[];
  title: StoryCopy;
  slides: readonly StorySlide[];
}

/** The key of a text, or the text itself. */
export type StoryCopy = { k: string } | { text: string };

export interface StorySlide {
  id: string;
  /** How long it stays, in milliseconds. */
  ms?: number;
  background?: StoryBackground;
  /** The later lies above. */
  elements: readonly StoryElement[];
}

/** The ink that a ground needs: `light` is a light ground. */
export type StoryTone = 'light' | 'dark';

/** Without a tone the colours are not used, and the theme's own ground shows. */
export type StoryBackground =
  | { kind: 'theme' }
  | { kind: 'solid'; color: string; tone?: StoryTone }
  | { kind: 'gradient'; from: string; to: string; angle?: number; tone?: StoryTone }
  | { kind: 'pattern'; motions: readonly string[] }
  | { kind: 'scene'; backgroundId: number; motions?: readonly string[]; tone?: StoryTone };

export const ANCHORS = ['center', 'top', 'bottom', 'left', 'right'] as const;
type Anchor = (typeof ANCHORS)[number];

interface Placed {
  /** Shares of the slide's width and height. */
  at: { x: number; y: number; anchor?: Anchor };
  /** Its width, as a share of the slide's. */
  w?: number;
  anim?: StoryAnim;
  when?: string;
}

export interface StoryAnim {
  preset: string | readonly string[];
  params?: Json | readonly Json[];
  /** In milliseconds. */
  delay?: number;
  ms?: number;
}

export const TEXT_VARIANTS = ['title', 'body', 'quote', 'caption'] as const;
export const FIGURES = [
  'duoSky',
  'groupSky',
  'badgeGallery',
  'stranger',
  'streakClimb',
  'tally',
  'signUp',
  'stream',
] as const;
export type StoryFigure = (typeof FIGURES)[number];
export const GAZES = ['center', 'left', 'right', 'up', 'down'] as const;

export type StoryElement = Placed &
  (
    | { type: 'text'; copy: StoryCopy; variant?: (typeof TEXT_VARIANTS)[number] }
    | { type: 'image'; src: string; frame?: 'none' | 'shot' }
    | { type: 'figure'; kind: StoryFigure }
    | { type: 'button'; copy: StoryCopy; variant?: 'primary' | 'secondary'; action: StoryAction }
    | {
        type: 'pet';
        mood?: PetMood;
        expression?: Emotion;
        gaze?: (typeof GAZES)[number];
        /** Pixels, or as wide as the slide. */
        size?: number | 'fill';
      }
  );
export type ElementOf<Type extends StoryElement['type']> = Extract<StoryElement, { type: Type }>;

export type StoryAction =
  { kind: 'next' } | { kind: 'close' } | ({ kind: 'openPage' } & StoryDestination) | { kind: 'url'; href: string };

export interface StoryDestination {
  page: string;
  tab?: string;
  section?: string;
}

/** Motions by name alone. */
export const asLayers = (presets: readonly string[]): SceneMotion[] => presets.map((preset) => ({ preset }));

const ID = /^whats-new-\d+\.\d+\.\d+$/;
const MAX_SLIDES = 12;
export const MAX_DOCS = 24;
/** The characters of one picture. */
export const MAX_SRC = 1_500_000;

/** Exactly one of the two; a key that holds null is there. */
const isCopy = (value: unknown): value is StoryCopy =>
  isRecord(value) &&
  ((typeof value.k === 'string' && !('text' in value)) || (typeof value.text === 'string' && !('k' in value)));

const isImageDataUrl = (src: unknown): src is string =>
  typeof src === 'string' && src.length <= MAX_SRC && /^data:image\/(png|jpeg|webp);base64,/.test(src);

const imagesAreLocal = (elements: readonly unknown[]): boolean =>
  elements.every((element) => !isRecord(element) || element.type !== 'image' || isImageDataUrl(element.src));

const isSlide = (slide: unknown): boolean =>
  isRecord(slide) &&
  typeof slide.id === 'string' &&
  Array.isArray(slide.elements) &&
  !slide.elements.includes(null) &&
  imagesAreLocal(slide.elements);

/** The value itself if it may be kept on this computer: only stories of releases, with their pictures in them. */
export function asDoc(value: unknown): StoryDoc | undefined {
  if (!isRecord(value)) return undefined;
  const { schema, kind, source, id, title, slides } = value;
  const isSound =
    schema === 1 &&
    kind === 'whatsNew' &&
    source === 'local' &&
    typeof id === 'string' &&
    ID.test(id) &&
    isCopy(title) &&
    Array.isArray(slides) &&
    slides.length > 0 &&
    slides.length <= MAX_SLIDES &&
    slides.every(isSlide);
  return isSound ? (value as unknown as StoryDoc) : undefined;
}

/** Those that may be kept; of each id the first, and of all the first ones. */
export function sanitizeKeptStories(input: unknown): StoryDoc[] {
  const kept = new Map<string, StoryDoc>();
  for (const value of Array.isArray(input) ? input : []) {
    if (kept.size >= MAX_DOCS) break;
    const doc = asDoc(value);
    if (doc && !kept.has(doc.id)) kept.set(doc.id, doc);
  }
  return [...kept.values()];
}
