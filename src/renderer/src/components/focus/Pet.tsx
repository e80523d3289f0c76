import type { PetMood } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import { Blob } from '../pet/Blob';
import { PetSays } from '../pet/PetSays';
import { useGlance } from '../pet/useGlance';
import { usePetMood } from '../pet/usePetMood';

interface PetProps {
  size?: number;
  /** Instead of what it feels now. */
  mood?: PetMood;
}

/** The user's own pet, with its shadow on the ground. */
export function Pet({ size = 240, ...given }: PetProps) {
  const own = usePetMood();
  const { mood = own } = given;
  const gaze = useGlance(mood === 'idle');
  const reminds = useTovrin((state) => state.activeNudge !== null);
  return (
    <div className="relative">
      <span className="feet -translate-x-1/2 absolute top-[85%] left-1/2 h-[5%] w-[40%] rounded-[50%] bg-night/22 blur-[6px]" />
      <Blob mood={mood} gaze={gaze} size={size} thinking={reminds} label={useTovrin((state) => state.petName)} />
      <PetSays />
    </div>
  );
}
