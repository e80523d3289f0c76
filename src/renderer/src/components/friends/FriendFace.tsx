import type { PetLook } from '../../../../shared/pet/look';
import { Tip } from '../kit/Tip';
import { PetAvatar } from '../pet/PetAvatar';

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
export const FriendFace = ({ name, size = 40, online, presence }: FriendFaceProps) => (
  <Tip text={presence} className="friend-tip">
    <span
      className={`friend-face ${online ? 'is-online' : online === false ? 'is-away' : ''}`}
      {...(presence && { role: 'img', 'aria-label': presence })}
    >
      <PetAvatar name={name} size={size} />
    </span>
  </Tip>
);
