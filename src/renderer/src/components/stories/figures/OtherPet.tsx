import { Blob } from '../../pet/Blob';
import type { PetState } from '../../pet/PetFrame';

const PLAIN = { accessory: 'none', eyes: 'default', mouth: 'default' };

/** Somebody else's pet: nothing that the user's own wears is on it. */
export const OtherPet = ({ color, ...state }: PetState & { color: string }) => (
  <Blob skinOverride="free" cosmetics={{ ...PLAIN, blobColor: color }} {...state} />
);
