import { COSMETIC_FIELDS, DEFAULT_COSMETICS, type PetCosmetics, readCosmetics } from '../../../shared/pet/look';
import type { Slice } from './slice';

/** What the user's own pet looks like. */
export type Look = PetCosmetics;

const KEPT = 'tovrin.lastLook';

/** The look that this device showed last, for the first moments of the next start; null when there is none. */
export function readLastLook(): Partial<PetCosmetics> | null {
  try {
    const kept = localStorage.getItem(KEPT);
    return kept === null ? null : readCosmetics(JSON.parse(kept));
  } catch {
    return null;
  }
}

export function keepLastLook(own: PetCosmetics): void {
  try {
    localStorage.setItem(KEPT, JSON.stringify(Object.fromEntries(COSMETIC_FIELDS.map((field) => [field, own[field]]))));
  } catch {
    // The next start shows the pet a moment later.
  }
}

export const look: Slice<Look> = () => DEFAULT_COSMETICS;
