import { VillageStage } from '../../src/renderer/src/components/village/VillageStage';
import { PET_COLORS } from '../../src/shared/pet/swatches';
import { createVillageRooms } from '../../src/shared/village/rooms';
import { coverWith } from './cover';

/** A room in which twelve people sit, as wide as the panel. */
const members = PET_COLORS.slice(0, 12).map(({ id: color }, id) => ({ id, name: `Friend ${id}`, pet: { color } }));

coverWith(
  <div className="w-full">
    <VillageStage {...{ members, meId: null, myPet: null, myName: '', roomKey: '' }} rooms={createVillageRooms()} />
  </div>,
);
