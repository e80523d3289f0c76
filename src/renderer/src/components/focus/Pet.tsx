import { useTovrin } from '../../store/index';
import { Blob } from '../pet/Blob';
import { useGlance } from '../pet/useGlance';
import { usePetMood } from '../pet/usePetMood';

/** The user's own pet, with its shadow on the ground. */
export function Pet({ size = 240 }: { size?: number }) {
  const mood = usePetMood();
  const gaze = useGlance(mood === 'idle');
  return (
    <div className="relative">
      <span className="feet -translate-x-1/2 absolute top-[85%] left-1/2 h-[5%] w-[40%] rounded-[50%] bg-night/22 blur-[6px]" />
      <Blob mood={mood} gaze={gaze} size={size} label={useTovrin((state) => state.petName)} />
    </div>
  );
}
