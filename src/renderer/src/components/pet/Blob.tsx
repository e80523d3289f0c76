import { useShallow } from 'zustand/react/shallow';
import type { PetCosmetics } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import { cosmeticsFromState } from '../../store/look';
import { FreeBlob } from './FreeBlob';
import type { PetState } from './PetFrame';
import { PremiumBlob } from './PremiumBlob';

interface Props extends PetState {
  /** Otherwise the skin that the user wears. */
  skinOverride?: 'free' | 'plus';
  /** A look to show instead of the user's own, or parts of one. It never chooses the skin. */
  cosmetics?: Partial<PetCosmetics>;
}

/** The user's own pet. Its clothes come from the store, its state from the screen that shows it. */
export function Blob({ skinOverride, cosmetics = {}, ...state }: Props) {
  const own = useTovrin(useShallow(cosmeticsFromState));
  const lent = useTovrin((state) => state.streamSessionHat);
  const worn = (field: keyof PetCosmetics) => cosmetics[field] ?? own[field];
  if ((skinOverride ?? own.blobSkin) === 'plus') {
    return (
      <PremiumBlob
        {...state}
        wears={{
          color: worn('plusColor'),
          hat: cosmetics.plusHat ?? lent ?? own.plusHat,
          glasses: worn('plusGlasses'),
          hatColor: worn('plusHatColor'),
          glassesColor: worn('plusOthersColor'),
        }}
      />
    );
  }
  return (
    <FreeBlob
      {...state}
      color={worn('blobColor')}
      accessory={worn('accessory')}
      eyes={worn('eyes')}
      mouth={worn('mouth')}
    />
  );
}
