import type { PetCosmetics } from '../shared/pet/look';
import { notice } from './operation';

export const petIcon = {
  /** Draws the pet with this look and makes it the program's icon; one that comes while another is drawn is dropped. */
  generate: notice<(look: PetCosmetics) => void>('pet-icon:generate'),
};
