import { createRoot } from 'react-dom/client';
import { PetAvatar } from '../../src/renderer/src/components/pet/PetAvatar';
import { ACCESSORIES, EYES, MOUTHS, type PetLook } from '../../src/shared/pet/look';
import { PET_COLORS } from '../../src/shared/pet/swatches';

/** Lays a page with 200 pets of other people over the panel, all of them in sight, and takes it away again. */

const nth = <T,>(list: readonly T[], n: number) => list[n % list.length] as T;

const people = Array.from({ length: 200 }, (_, n) => {
  const color = nth(PET_COLORS, n).id;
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

const page = document.createElement('div');
page.className = 'fixed inset-0 z-50 flex flex-wrap content-start gap-1 bg-canvas p-2';
const root = createRoot(page);

Object.assign(window, {
  crowd(shown: boolean) {
    document.getElementById('root')?.toggleAttribute('inert', shown);
    root.render(shown && people.map((person) => <PetAvatar key={person.name} {...person} />));
    if (shown) document.body.append(page);
    else page.remove();
  },
});
