import { othersPetLook, type PetLook } from '../../../../../shared/pet/look';
import { Tip } from '../../kit/Tip';
import { PetAvatar } from '../../pet/PetAvatar';

interface FriendFaceProps {
  name: string;
  pet?: PetLook;
  size?: number;
  /** They are here, or are known not to be. */
  online?: boolean;
  /** Says so in words. */
  presence?: string;
}

/** The pet of another person, and whether they are here. */
export const FriendFace = ({ name, pet, size = 40, online, presence }: FriendFaceProps) => (
  <Tip text={presence} className="friend-tip">
    <span
      className={`friend-face ${online ? 'is-online' : online === false ? 'is-away' : ''}`}
      // Their name stands beside it.
      {...(presence ? { role: 'img', 'aria-label': presence } : { 'aria-hidden': true })}
    >
      <PetAvatar pet={othersPetLook(pet)} name={name} size={size} />
    </span>
  </Tip>
);
