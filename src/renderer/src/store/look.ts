import { DEFAULT_COSMETICS, type PetCosmetics } from '../../../shared/pet/look';
import type { Slice } from './slice';

/** What the user's own pet looks like. */
export type Look = PetCosmetics;

export const look: Slice<Look> = () => DEFAULT_COSMETICS;
