import { isRecord, own, record } from '../read';

/**
 * The looks, clothes and things that the pet can have. Everything that draws it, the core's icon included, speaks these
 * words.
 */

export type PetMood = 'idle' | 'focused' | 'resting' | 'celebrating' | 'tired' | 'dayOff';

/** The faces that it can make for a moment. */
export const EMOTIONS = [
  'delighted',
  'excited',
  'focus',
  'laugh',
  'neutral',
  'sad',
  'sleepy',
  'surprised',
  'wink',
] as const;
export type Emotion = (typeof EMOTIONS)[number];

export const isEmotion = (value: unknown): value is Emotion => EMOTIONS.includes(value as Emotion);

/** The face of the plus skin while nobody asks for another. */
export const MOOD_FACE: Record<PetMood, Emotion> = {
  idle: 'neutral',
  focused: 'focus',
  resting: 'delighted',
  celebrating: 'laugh',
  tired: 'sleepy',
  dayOff: 'delighted',
};

// Their order is the order in which they unlock, one a level. The accessory `founder` stands outside: the right to wear
// it is no matter of levels.
export const ACCESSORIES = [
  'none',
  'hat',
  'bow',
  'glasses',
  'crown',
  'tiara',
  'necklace',
  'monocle',
  'flower',
  'headphones',
  'partyhat',
  'beanie',
  'halo',
  'bowtie',
  'star',
  'eyepatch',
] as const;
export const EYES = ['default', 'round', 'oval', 'dot', 'sleepy', 'star', 'wide', 'angry'] as const;
export const MOUTHS = ['default', 'smile', 'grin', 'cat', 'open', 'flat', 'tongue', 'wavy'] as const;

/** That of a pet that nobody has named. */
export const DEFAULT_PET_NAME = 'Tovrin';
/** The longest name that the pet may have towards others. */
export const PET_NAME_MAX = 40;

/** The user's own look. Ids may come from another version: an unknown one draws as the default. */
export interface PetCosmetics {
  /** `free` or `plus`. */
  blobSkin: string;
  blobColor: string;
  plusColor: string;
  plusHat: string;
  plusGlasses: string;
  /** `#rrggbb`, or empty for the hat's own; so is the next for the glasses. */
  plusHatColor: string;
  plusOthersColor: string;
  accessory: string;
  eyes: string;
  mouth: string;
}

export const DEFAULT_COSMETICS: PetCosmetics = {
  blobSkin: 'free',
  blobColor: 'violet',
  plusColor: 'violet',
  plusHat: 'none',
  plusGlasses: 'none',
  plusHatColor: '',
  plusOthersColor: '',
  accessory: 'none',
  eyes: 'default',
  mouth: 'default',
};

export const COSMETIC_FIELDS = Object.keys(DEFAULT_COSMETICS) as (keyof PetCosmetics)[];

const textsOf = <Field extends string>(value: unknown, fields: readonly Field[]): Partial<Record<Field, string>> => {
  const stored = record(value);
  const found: Partial<Record<Field, string>> = {};
  for (const field of fields) {
    const id = own(stored, field);
    if (typeof id === 'string') found[field] = id;
  }
  return found;
};

/** The fields of a look that a stored or sent value really has. */
export const readCosmetics = (value: unknown): Partial<PetCosmetics> => textsOf(value, COSMETIC_FIELDS);

export const LOOK_FIELDS = [
  'color',
  'eyes',
  'mouth',
  'accessory',
  'skin',
  'plusColor',
  'plusHat',
  'plusGlasses',
  'plusHatColor',
  'plusOthersColor',
] as const;

/** Any user's look as others see it. The pet does not have the things that are missing in it. */
export type PetLook = Partial<Record<(typeof LOOK_FIELDS)[number], string>>;

/** The product's own pet: it stands for the product, and for a user who has no look or does not show it. */
export const BRAND_PET: PetLook = {
  color: 'violet',
  eyes: 'default',
  mouth: 'default',
  accessory: 'none',
  skin: 'free',
  plusColor: '',
  plusHat: '',
  plusGlasses: '',
};

/** Everybody has a pet. */
export const othersPetLook = (pet: PetLook | null | undefined): PetLook => pet ?? BRAND_PET;

/** The look that the service sends with a person. */
export const readPetLook = (value: unknown): PetLook | undefined =>
  isRecord(value) ? textsOf(value, LOOK_FIELDS) : undefined;

/** Whether the item at `index` of a list that opens `perLevel` items a level is still to be earned. */
export const isCosmeticLocked = (index: number, level: number, perLevel = 1): boolean =>
  index >= 1 + Math.max(0, Math.floor(level) - 1) * perLevel;

export const unlockLevelFor = (index: number, perLevel = 1): number =>
  index <= 0 ? 1 : 1 + Math.ceil(index / perLevel);

/** A chosen style of eyes or mouth that is locked again, after a change of account say, shows as the default. */
export const openStyle = (styles: readonly string[], chosen: string, level: number): string =>
  isCosmeticLocked(styles.indexOf(chosen), level) ? 'default' : chosen;
