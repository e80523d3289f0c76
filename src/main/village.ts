import type { village } from '../bridge/village';
import type { HandlersOf } from './bridge/serve';

const ROOMS_KEPT = 8;

/** Remembers who sat where in the rooms seen last, for every window and until the program ends. */
export function createVillage(): HandlersOf<typeof village> {
  const rooms = new Map<string, string>();
  return {
    read: ([room]) => (typeof room === 'string' ? (rooms.get(room) ?? null) : null),
    write([room, data]) {
      if (typeof room !== 'string' || typeof data !== 'string') return;
      rooms.delete(room);
      rooms.set(room, data);
      for (const oldest of rooms.keys()) {
        if (rooms.size <= ROOMS_KEPT) break;
        rooms.delete(oldest);
      }
    },
    clear: () => rooms.clear(),
  };
}
