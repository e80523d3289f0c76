/*
 * Shows village rooms of several sizes, each with buttons that let somebody come or go. `someone`
 * makes a member from a number alone, so the same id looks the same in each room. Members live in
 * the state of their `Room`, while one `rooms` object is shared by the stages, which are told
 * apart by their keys.
 */
import { useState } from 'react';
import { ACCESSORIES, BRAND_PET, EYES, MOUTHS, type PetLook } from '../../../../../shared/pet/look';
import { PET_COLORS } from '../../../../../shared/pet/swatches';
import type { VillageMember } from '../../../../../shared/village/rooms';
import { createVillageRooms } from '../../../../../shared/village/rooms';
import { VillageStage, type VillageStageProps } from '../../village/VillageStage';
import { Button } from '../Button';
import { Part, say } from './parts';

/**
 * Wraps around, so `n` may exceed the list but must not be negative, and the list must not be
 * empty.
 */
const nth = <T,>(list: readonly T[], n: number) => list[n % list.length] as T;
const NAMES = ['Ada', 'Ben', 'Chloé', 'Dara', 'Emil', 'Fen', 'Gita', 'Hugo', 'Ines', 'Jun', 'Kim', 'Lou', 'Mara'];

/**
 * The id decides everything. Ids 4, 9 and 14 wear the premium skin; among the others, multiples of
 * 3 get an accessory. Id 3, for example, is Dara, with a pet called Pip.
 */
const someone = (id: number): VillageMember => {
  const color = nth(PET_COLORS, id * 5).id;
  const pet: PetLook =
    id % 5 === 4
      ? { skin: 'plus', plusColor: color, plusHat: 'beret', plusGlasses: 'none' }
      : { color, eyes: nth(EYES, id * 2), mouth: nth(MOUTHS, id), accessory: id % 3 ? 'none' : nth(ACCESSORIES, id) };
  return { id, name: say(nth(NAMES, id)), petName: id % 2 ? say('Pip') : null, pet, streamName: nth(NAMES, id) };
};
const people = (count: number) => Array.from({ length: count }, (_, n) => someone(n + 1));

const rooms = createVillageRooms();

function Room({ count, ...more }: { count: number } & Partial<VillageStageProps>) {
  const [members, setMembers] = useState(() => people(count));
  // The random part separates two rooms of equal size, such as the two of 12. As state it stays
  // the same over renders.
  const [roomKey] = useState(() => `${count}${Math.random()}`);
  // One above the highest id, so no present member has it. The zero covers an empty room, where
  // the first id is 1. Leaving takes the second in the list, so member 1, who is `meId` outside
  // the overlay, stays.
  const come = () => setMembers([...members, someone(Math.max(0, ...members.map(({ id }) => id)) + 1)]);
  return (
    <div>
      <VillageStage
        {...{ members, roomKey, rooms, ...more }}
        {...{ meId: more.overlay ? null : 1, myPet: BRAND_PET, myName: say('Ada') }}
      />
      <div className="mt-3 flex justify-center gap-2">
        <Button onClick={come}>{say('Somebody comes')}</Button>
        <Button onClick={() => setMembers(members.filter((_, at) => at !== 1))}>{say('Somebody goes')}</Button>
      </div>
    </div>
  );
}

export const Village = () => (
  <Part
    title="Village"
    about="A room in which people focus together. Whoever comes walks in, whoever goes walks out, and each keeps their spot. Beyond twelve, people stand below."
  >
    <div className="stack">
      {[12, 1, 2, 30].map((count) => (
        <Room key={count} count={count} maxWidth={560} />
      ))}
      <div className="line">
        <div className="h-62.5 w-78.75">
          <Room count={6} maxWidth={303} maxHeight={180} />
        </div>
      </div>
      <Room count={12} overlay maxWidth={560} />
      <Room count={9} maxWidth={1100} />
    </div>
  </Part>
);
