import type { Cheer } from '../../../../../shared/cheers';
import { type Emotion, othersPetLook } from '../../../../../shared/pet/look';
import { useMask } from '../../kit/mask';
import { PetAvatar } from '../../pet/PetAvatar';

/** The outline of a pet in its box of 240. */
const PET_OUTLINE = 'M120 28C166 28 196 64 196 112S164 208 120 208 44 168 44 112 74 28 120 28z';

interface CheerSenderProps {
  cheer: Cheer;
  size: number;
  /** Otherwise their own. */
  face?: Emotion;
}

/** The sender of a cheer; of somebody who has left, only the outline. */
export function CheerSender({ cheer, size, face }: CheerSenderProps) {
  const name = useMask()(cheer.from);
  if (!cheer.from_deleted) {
    return <PetAvatar pet={othersPetLook(cheer.from_pet)} name={cheer.from} size={size} expression={face} />;
  }
  return (
    <svg className="cheer-shadow" width={size} height={size} viewBox="0 0 240 240" role="img" aria-label={name}>
      <path d={PET_OUTLINE} />
    </svg>
  );
}
