import type { PetLook } from '../../../shared/pet/look';
import type { Tovrin } from '../store/index';
import { ownPetLook } from '../store/look';

/** The hat that a viewer has given comes before the user's own. */
export function lookOnStream(state: Tovrin): PetLook {
  const look = ownPetLook(state);
  return { ...look, plusHat: state.streamSessionHat ?? look.plusHat };
}
