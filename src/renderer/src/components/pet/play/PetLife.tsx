import { type RefObject, useEffect } from 'react';
import type { PetMood } from '../../../../../shared/pet/look';
import { useTovrin } from '../../../store/index';
import type { Acts } from '../LivePet';
import { usePetGaze } from './usePetGaze';

interface PetLifeProps {
  /** The element around the drawing. */
  pet: RefObject<HTMLElement | null>;
  mood: PetMood;
  /** The user wants its eyes to follow the pointer, and nothing speaks against it. */
  follows: boolean;
  touchable: boolean;
  covered: boolean;
  onAct: (acts: Acts) => void;
}

/** What makes the pet more than a drawing. It draws nothing itself, so that the pet stands there before this is loaded. */
export function PetLife({ pet, follows, onAct }: PetLifeProps) {
  const shape = useTovrin((state) => (state.blobSkin === 'plus' ? 'circle' : 'oval'));
  const engaged = usePetGaze(pet, { enabled: follows, shape });
  useEffect(() => onAct({ blush: 0, engaged, plays: null }), [engaged, onAct]);
  return null;
}
