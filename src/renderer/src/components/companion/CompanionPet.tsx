import { useTovrin } from '../../store/index';
import { Blob } from '../pet/Blob';
import { useGlance } from '../pet/useGlance';
import { usePetMood } from '../pet/usePetMood';

/** The pet on the desktop, as large as the window allows. */
export function CompanionPet() {
  const mood = usePetMood();
  const gaze = useGlance(mood === 'idle');
  const name = useTovrin((state) => state.petName);
  const plus = useTovrin((state) => state.blobSkin === 'plus');
  return (
    <div className={`companion-pet ${plus ? 'is-plus' : ''}`}>
      <Blob mood={mood} gaze={gaze} size="fill" label={name} />
    </div>
  );
}
