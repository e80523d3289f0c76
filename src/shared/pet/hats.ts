import { isCosmeticLocked } from './look';
import { HATS } from './premiumAccessories';

/** "None" comes first and is always open: the two after it open at level 2, and so on. */
export const HATS_PER_LEVEL = 2;

/** The hats that a viewer of the user's stream can put on the pet. */
export const ownedHats = (level: number, premiumBody: boolean, exclude?: string): string[] =>
  HATS.filter(({ id }, at) => premiumBody && id !== exclude && !isCosmeticLocked(at + 1, level, HATS_PER_LEVEL)).map(
    ({ id }) => id,
  );

export const pickHat = (owned: readonly string[], rand = Math.random): string | undefined =>
  owned[Math.min(owned.length - 1, Math.floor(rand() * owned.length))];
