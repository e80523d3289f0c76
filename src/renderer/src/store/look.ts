import {
  COSMETIC_FIELDS,
  DEFAULT_COSMETICS,
  EYES,
  MOUTHS,
  openStyle,
  type PetCosmetics,
  readCosmetics,
} from '../../../shared/pet/look';
import type { Tovrin } from './index';
import { keep, readKept } from './kept';
import type { Slice } from './slice';

/** What the user's own pet looks like. */
export type Look = PetCosmetics;

/** The look as it is drawn, saved and sent: without the eyes and the mouth that the user's level has yet to open. */
export function cosmeticsFromState(state: Pick<Tovrin, keyof Look | 'progression'>): PetCosmetics {
  const own = Object.fromEntries(COSMETIC_FIELDS.map((field) => [field, state[field]])) as unknown as PetCosmetics;
  const level = state.progression?.overallLevel ?? 1;
  return { ...own, eyes: openStyle(EYES, own.eyes, level), mouth: openStyle(MOUTHS, own.mouth, level) };
}

const KEPT = 'tovrin.lastLook';

/** The look that this device showed last, for the first moments of the next start; null when there is none. */
export function readLastLook(): Partial<PetCosmetics> | null {
  try {
    return readCosmetics(JSON.parse(readKept(KEPT) ?? ''));
  } catch {
    return null;
  }
}

export const keepLastLook = (state: Parameters<typeof cosmeticsFromState>[0]): void =>
  keep(KEPT, JSON.stringify(cosmeticsFromState(state)));

export const look: Slice<Look> = () => ({ ...DEFAULT_COSMETICS, ...readLastLook() });
