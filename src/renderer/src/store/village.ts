import { createVillageRooms } from '../../../shared/village/rooms';

/** The seats of everybody in the rooms that the user was in; the core keeps it for the next window. */
export const villageRooms = createVillageRooms({
  read: (room) => window.api.village.read(room),
  write: (room, data) => window.api.village.write(room, data),
  clear: () => window.api.village.clear(),
});
