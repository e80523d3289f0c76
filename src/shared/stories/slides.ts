/*
 * Turns the loosely checked slides of a `StoryDoc` into slides that can be shown. `readSlides`
 * goes through the slides and hands each element to `readElement`, which picks the reader for its
 * type from `READ` and adds the place, animation and condition that the types have in common. The
 * small readers answer undefined for what they cannot use. Such an answer costs an optional field
 * only itself, but a required one its whole element. Nothing here throws on purpose or changes the
 * story that came in.
 */
import { type Emotion, isEmotion, MOOD_FACE, type PetMood } from '../pet/look';
import { clamp, isNumber, isRecord, type Json, list, number, record, text, texts, word } from '../read';
import {
  ANCHORS,
  type ElementOf,
  FIGURES,
  GAZES,
  type StoryAction,
  type StoryAnim,
  type StoryBackground,
  type StoryCopy,
  type StoryDoc,
  type StoryElement,
  TEXT_VARIANTS,
} from './document';

/**
 * The slides of a story as they are shown. A kept one was written by another version: a missing field costs its own
 * element and no other, and values that become part of a style are checked.
 */
export interface Slide {
  id: string;
  /** How long it stays, in milliseconds. */
  ms: number;
  background?: StoryBackground;
  elements: readonly SlideElement[];
}

/** `id` is unique in the story. */
export type SlideElement = StoryElement & { id: string };

const SLIDE_MS = 6000;

const oneOf = <T extends string>(all: readonly T[], value: unknown): T | undefined => all.find((one) => one === value);

/**
 * The pattern is tied to both ends, so the whole value must be `#` with three to eight hex digits.
 * `#1a1a38` passes; `red;}*{display:none` gives undefined and never reaches a style.
 */
const color = (value: unknown): string | undefined => /^#[\da-f]{3,8}$/i.exec(text(value))?.[0];

const tone = (value: unknown) => oneOf(['light', 'dark'], value);

/**
 * Undefined means that the slide has no ground of its own. The kind `theme` ends there too,
 * through the default case.
 */
function readBackground(value: unknown): StoryBackground | undefined {
  const ground = record(value);
  switch (ground.kind) {
    case 'solid': {
      const plain = color(ground.color);
      return plain ? { kind: 'solid', color: plain, tone: tone(ground.tone) } : undefined;
    }
    case 'gradient': {
      const [from, to] = [color(ground.from), color(ground.to)];
      // One colour alone makes no gradient: if either is refused, the whole background is dropped.
      return from && to
        ? { kind: 'gradient', from, to, angle: number(ground.angle), tone: tone(ground.tone) }
        : undefined;
    }
    case 'pattern':
      return { kind: 'pattern', motions: texts(ground.motions) };
    case 'scene': {
      const motions = Array.isArray(ground.motions) ? texts(ground.motions) : undefined;
      return isNumber(ground.backgroundId)
        ? { kind: 'scene', backgroundId: ground.backgroundId, motions, tone: tone(ground.tone) }
        : undefined;
    }
    default:
      return undefined;
  }
}

function readCopy(value: unknown): StoryCopy | undefined {
  // If both are there, a string in `k` wins. An empty text still counts as a copy, because the
  // type is checked and not the length.
  const { k, text: plain } = record(value);
  if (typeof k === 'string') return { k };
  return typeof plain === 'string' ? { text: plain } : undefined;
}

function readAction(value: unknown): StoryAction | undefined {
  const action = record(value);
  switch (action.kind) {
    case 'next':
    case 'close':
      return { kind: action.kind };
    case 'openPage':
      // The page is not looked up here, so an unknown one still makes an action;
      // `resolveStoryDestination` is what knows the pages.
      return { kind: 'openPage', page: text(action.page), tab: word(action.tab), section: word(action.section) };
    case 'url':
      return { kind: 'url', href: text(action.href) };
    default:
      return undefined;
  }
}

function readAnim(value: unknown): StoryAnim | undefined {
  if (!isRecord(value)) return undefined;
  // A preset may be one name or a list of them; `[preset].flat()` makes a list of both, so `'a'`
  // and `['a']` are read alike.
  const { preset, params, delay, ms } = value;
  return {
    preset: texts([preset].flat()),
    params: Array.isArray(params) ? params.map(record) : record(params),
    delay: number(delay),
    ms: number(ms),
  };
}

const LARGEST_PET = 480;

function readPetSize(value: unknown): number | 'fill' | undefined {
  if (value === 'fill') return value;
  return isNumber(value) ? clamp(value, 1, LARGEST_PET) : undefined;
}

type Own<Type extends StoryElement['type']> = Omit<ElementOf<Type>, 'at' | 'w' | 'anim' | 'when'>;

/**
 * The mapped type asks for a reader for each element type, so a new type in `StoryElement` does
 * not compile until it has one here. `readElement` also takes the known types from these keys.
 */
const READ: { [Type in StoryElement['type']]: (element: Json) => Own<Type> | undefined } = {
  text({ copy, variant }) {
    const said = readCopy(copy);
    return said && { type: 'text', copy: said, variant: oneOf(TEXT_VARIANTS, variant) };
  },
  image({ src, frame }) {
    const address = word(src);
    return address ? { type: 'image', src: address, frame: oneOf(['none', 'shot'], frame) } : undefined;
  },
  figure({ kind }) {
    const figure = oneOf(FIGURES, kind);
    return figure && { type: 'figure', kind: figure };
  },
  button({ copy, variant, action }) {
    const [said, does] = [readCopy(copy), readAction(action)];
    return (
      said && does && { type: 'button', copy: said, action: does, variant: oneOf(['primary', 'secondary'], variant) }
    );
  },
  // Unlike the other readers this one has no required field: a pet with nothing but unknown values
  // is still a pet.
  pet: ({ mood, expression, gaze, size }) => ({
    type: 'pet',
    mood: oneOf(Object.keys(MOOD_FACE) as PetMood[], mood),
    expression: isEmotion(expression) ? (expression as Emotion) : undefined,
    gaze: oneOf(GAZES, gaze),
    size: readPetSize(size),
  }),
};

function readElement(value: unknown, id: string): SlideElement | undefined {
  const element = record(value);
  const { type, at, w, anim, when } = element;
  const { x, y, anchor } = record(at);
  // Comparing with the keys of `READ` before the lookup keeps inherited names such as
  // `constructor` from being taken for a reader.
  const kind = oneOf(Object.keys(READ) as StoryElement['type'][], type);
  const own = kind && READ[kind](element);
  // Without both coordinates there is no place to put the element, so it is dropped even if its
  // own fields are sound.
  if (!own || !isNumber(x) || !isNumber(y)) return undefined;
  return {
    ...own,
    id,
    at: { x, y, anchor: oneOf(ANCHORS, anchor) },
    w: number(w),
    anim: readAnim(anim),
    // A condition that nobody understands holds for nobody.
    when: when == null ? undefined : text(when, 'unknown'),
  } as SlideElement;
}

/**
 * A time that is missing, zero, negative or no number becomes `SLIDE_MS`.
 */
export const readSlides = ({ slides }: StoryDoc): Slide[] =>
  slides.map(({ id, ms, background, elements }) => ({
    id,
    ms: isNumber(ms) && ms > 0 ? ms : SLIDE_MS,
    background: readBackground(background),
    elements: list(
      elements.map((element, at) => ({ element, at })),
      (entry) => {
        // The position was noted before unreadable elements drop out, so ids do not shift: if the
        // first five of slide `one` are dropped, the sixth is still `one-5`.
        const { element, at } = entry as { element: unknown; at: number };
        return readElement(element, `${id}-${at}`);
      },
    ),
  }));
