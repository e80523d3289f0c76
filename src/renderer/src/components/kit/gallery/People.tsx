/*
 * Lines up pet avatars so that looks, sizes and expressions can be compared. Each of four sizes
 * gets a row with the shared looks, then one avatar without a pet and one with extra room at the
 * bottom. A last row keeps one look and one size and goes through the emotions.
 */
import { BRAND_PET, EMOTIONS, type PetLook } from '../../../../../shared/pet/look';
import { PetAvatar } from '../../pet/PetAvatar';
import { Part } from './parts';

/**
 * The colour, `color` or else `plusColor`, is the React key within a row, so no two entries may
 * share one. Further down entries are also picked by position: 1 is the mint pet, 3 the onyx one.
 */
const LOOKS: PetLook[] = [
  BRAND_PET,
  { color: 'mint', eyes: 'round', mouth: 'cat', accessory: 'headphones' },
  { color: 'sunset', eyes: 'star', mouth: 'grin', accessory: 'crown' },
  { color: 'onyx', eyes: 'wide', mouth: 'tongue', accessory: 'necklace' },
  { skin: 'plus', plusColor: 'turquoise', plusHat: 'santa-hat' },
  { skin: 'plus', plusColor: 'peach', plusGlasses: 'sunglasses', plusHat: 'beret', plusHatColor: '#8b5cf6' },
];

export const People = () => (
  <Part
    title="Other people"
    about="Their pet, as they have dressed it. Of many in sight a few live at a time. Where no look is known, the first letter of their name stands for them."
  >
    <div className="stack">
      {[22, 36, 56, 84].map((size) => (
        <div key={size} className="line">
          {LOOKS.map((pet, n) => (
            <PetAvatar key={pet.color ?? pet.plusColor} pet={pet} name={`Friend ${n}`} size={size} />
          ))}
          <PetAvatar name="Ada" size={size} />
          <PetAvatar pet={LOOKS[3]} name="Ben" size={size} extraBottom={20} />
        </div>
      ))}
      <div className="line">
        {EMOTIONS.map((face) => (
          <PetAvatar key={face} pet={LOOKS[1]} name={face} size={48} expression={face} />
        ))}
      </div>
    </div>
  </Part>
);
