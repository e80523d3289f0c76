import { type RefObject, useEffect } from 'react';
import type { PetMood } from '../../../../../shared/pet/look';
import { useTovrin } from '../../../store/index';
import type { Acts } from '../LivePet';
import { usePlayfulPet } from './usePlayfulPet';

interface PetLifeProps {
  /** The element around the drawing. */
  pet: RefObject<HTMLElement | null>;
  mood: PetMood;
  touchable: boolean;
  covered: boolean;
  onAct: (acts: Acts) => void;
}

/** What makes the pet more than a drawing. It draws nothing itself, so that the pet stands there before this is loaded. */
export function PetLife({ pet, mood, touchable, onAct }: PetLifeProps) {
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const eyeTracking = useTovrin((state) => state.eyeTracking);
  const { face, blush, engaged } = usePlayfulPet(pet, {
    ...{ focusing, eyeTracking },
    enabled: touchable,
    tired: mood === 'tired',
  });
  useEffect(() => onAct({ reaction: face, blush, engaged, plays: null }), [face, blush, engaged, onAct]);
  return null;
}
