import { useShallow } from 'zustand/react/shallow';
import type { PetCosmetics } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import { cosmeticsFromState } from '../../store/look';
import { FreeBlob, type PetState } from './FreeBlob';

interface Props extends PetState {
  /** A look to show instead of the user's own, or parts of one. */
  cosmetics?: Partial<PetCosmetics>;
}

/** The user's own pet. What it wears comes from the store, what it does from whoever shows it. */
export function Blob({ cosmetics = {}, ...state }: Props) {
  const own = useTovrin(useShallow(cosmeticsFromState));
  return (
    <FreeBlob
      {...state}
      color={cosmetics.blobColor ?? own.blobColor}
      accessory={cosmetics.accessory ?? own.accessory}
      eyes={cosmetics.eyes ?? own.eyes}
      mouth={cosmetics.mouth ?? own.mouth}
    />
  );
}
