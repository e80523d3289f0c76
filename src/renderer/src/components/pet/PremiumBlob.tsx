import { type ComponentType, lazy, Suspense } from 'react';
import { plusColorHex } from '../../../../shared/pet/colors';
import { PetFrame, type PetState } from './PetFrame';

export interface PlusLook {
  color: string;
  hat: string;
  glasses: string;
  /** `#rrggbb`, or empty for the item's own. */
  hatColor: string;
  glassesColor: string;
}

export type PlusState = PetState & { wears: PlusLook };

// Most pets wear the free skin: the drawings of this one come when it is first shown.
const Figure = lazy<ComponentType<PlusState>>(() =>
  import('./PlusFigure').then(
    ({ PlusFigure }) => ({ default: PlusFigure }),
    () => ({ default: () => null }),
  ),
);

/** The pet in its plus skin. */
export function PremiumBlob({ wears, ...state }: PlusState) {
  return (
    <PetFrame {...state} skin="plus" glow={plusColorHex(wears.color)}>
      <Suspense>
        <Figure {...state} wears={wears} />
      </Suspense>
    </PetFrame>
  );
}
