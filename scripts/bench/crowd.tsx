/*
 * Makes 200 pets and hands their avatars to coverWith, which only puts `cover` on the window:
 * nothing is drawn until somebody calls `cover(true)`.
 */
import { PetAvatar } from '../../src/renderer/src/components/pet/PetAvatar';
import { ACCESSORIES, EYES, MOUTHS, type PetLook } from '../../src/shared/pet/look';
import { PET_COLORS } from '../../src/shared/pet/swatches';
import { coverWith } from './cover';

/** A page with 200 pets of other people, all of them in sight. */

const nth = <T,>(list: readonly T[], n: number) => list[n % list.length] as T;

const people = Array.from({ length: 200 }, (_, n) => {
  const color = nth(PET_COLORS, n).id;
  // The skin is 'plus' for n = 0, 3, 6 and so on up to 198, which makes 67 of the 200.
  const pet: PetLook = {
    color,
    eyes: nth(EYES, n),
    mouth: nth(MOUTHS, n),
    accessory: nth(ACCESSORIES, n),
    skin: n % 3 === 0 ? 'plus' : 'free',
    plusColor: color,
    plusHat: 'crown',
    plusGlasses: 'none',
  };
  return { name: `Friend ${n}`, pet };
});

coverWith(people.map((person) => <PetAvatar key={person.name} {...person} />));
