import type { ComponentProps } from 'react';
import { useTovrin } from '../../store/index';
import { PetSays } from '../bubbles/PetSays';
import { LivePet } from '../pet/LivePet';

/** The user's own pet, with its shadow on the ground. It steps aside for what unfolds in its words. */
export function Pet(pet: ComponentProps<typeof LivePet>) {
  const aside = useTovrin((state) => state.openBubblePanel !== null);
  return (
    <div className="relative">
      <div className={`pet-stand relative ${aside ? 'is-aside' : ''}`}>
        <span className="feet -translate-x-1/2 absolute top-[85%] left-1/2 h-[5%] w-[40%] rounded-[50%] bg-night/22 blur-[6px]" />
        <LivePet touchable {...pet} />
      </div>
      <PetSays />
    </div>
  );
}
