import type { ComponentProps } from 'react';
import { PetSays } from '../bubbles/PetSays';
import { LivePet } from '../pet/LivePet';

/** The user's own pet, with its shadow on the ground. */
export const Pet = (pet: ComponentProps<typeof LivePet>) => (
  <div className="relative">
    <span className="feet -translate-x-1/2 absolute top-[85%] left-1/2 h-[5%] w-[40%] rounded-[50%] bg-night/22 blur-[6px]" />
    <LivePet touchable {...pet} />
    <PetSays />
  </div>
);
