import type { PetLook } from '../pet/look';

/** Somebody in the room. */
export interface VillageMember {
  id: number;
  name: string;
  petName?: string | null;
  pet?: PetLook | null;
  /** The name they want to have where others may be watching. */
  streamName?: string | null;
}

/** The spot of each member; `overflow` are those for whom there is none. */
export interface VillagePlacement {
  onStage: { userId: number; spot: number }[];
  overflow: number[];
}

/** The memory of one room. */
export interface VillageRoomMemory {
  placement: VillagePlacement;
  /** Members who have walked in. They stand at once where the room is drawn anew. */
  settled: Set<number>;
  /** Somebody has been placed in it. */
  seeded: boolean;
  /** The spot that each held last; the latest to be there comes last. */
  home: Map<number, number>;
  /** Their spots before the room was forgotten. */
  avoid: Map<number, number>;
}

/** Keeps the memories beyond the life of a page. */
export interface VillageKeeper {
  read(room: string): string | null;
  write(room: string, data: string): void;
  clear(): void;
}

/** The memories of a page's rooms. */
export interface VillageRooms {
  roomMemory(room: string): VillageRoomMemory;
  saveRoom(room: string): void;
  /** The user is no longer in it. Next time everybody sits somewhere else. */
  forgetRoom(room: string): void;
  forgetAllRooms(): void;
}

type Id = number | string | null | undefined;

export const roomKeyOf = (groupId: Id, roomId: Id): string => `${groupId ?? 0}:${roomId ?? 0}`;

const blank = (avoid: Iterable<[number, number]> = []): VillageRoomMemory => ({
  placement: { onStage: [], overflow: [] },
  settled: new Set(),
  seeded: false,
  home: new Map(),
  avoid: new Map(avoid),
});

function written({ placement, settled, seeded, home, avoid }: VillageRoomMemory): string {
  const onStage = placement.onStage.map(({ userId, spot }) => [userId, spot]);
  const { overflow } = placement;
  return JSON.stringify({ onStage, overflow, settled: [...settled], seeded, home: [...home], avoid: [...avoid] });
}

function parsed(text: string): VillageRoomMemory {
  const { onStage, overflow = [], settled = [], seeded, home = [], avoid = [] } = JSON.parse(text);
  return {
    placement: { onStage: onStage.map(([userId, spot]: [number, number]) => ({ userId, spot })), overflow },
    settled: new Set(settled),
    seeded: seeded === true,
    home: new Map(home),
    avoid: new Map(avoid),
  };
}

/** Without a keeper the rooms are remembered as long as the page lives. */
export function createVillageRooms(keeper?: VillageKeeper): VillageRooms {
  const rooms = new Map<string, VillageRoomMemory>();
  /** The memory of seats is worth no error. */
  const attempt = <T>(ask: () => T): T | undefined => {
    try {
      return ask();
    } catch {
      return undefined;
    }
  };
  const load = (room: string) =>
    attempt(() => {
      const text = keeper?.read(room);
      return text ? parsed(text) : undefined;
    });
  function saveRoom(room: string): void {
    const memory = rooms.get(room);
    if (memory) attempt(() => keeper?.write(room, written(memory)));
  }

  return {
    roomMemory(room) {
      const memory = rooms.get(room) ?? load(room) ?? blank();
      rooms.set(room, memory);
      return memory;
    },
    saveRoom,
    forgetRoom(room) {
      rooms.set(room, blank(rooms.get(room)?.home));
      saveRoom(room);
    },
    forgetAllRooms() {
      rooms.clear();
      attempt(() => keeper?.clear());
    },
  };
}
