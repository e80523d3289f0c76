import type { VillageMember, VillagePlacement, VillageRoomMemory } from '../../../../shared/village/rooms';
import { spots, type VillageSpot } from '../../../../shared/village/scene';
import { type Gait, gaitFor } from '../../../../shared/village/walks';

/** A pet in the village, from when it comes until it has gone. */
export interface VillageWalker {
  id: number;
  spot: VillageSpot;
  /** How far it has come along the path of its spot. */
  dist: number;
  gait: Gait;
  arriving: boolean;
  leaving: boolean;
  /** As it was last heard of. */
  who?: VillageMember;
}

export type Walkers = Map<number, VillageWalker>;

export const walks = ({ arriving, leaving }: VillageWalker): boolean => arriving || leaving;

/**
 * Sends in members who have come and out those who have gone. A member from before the room was first shown stands
 * there already.
 */
export function follow(
  walkers: Walkers,
  { onStage }: VillagePlacement,
  memory: VillageRoomMemory,
  meId: number | null,
): void {
  const here = new Set(onStage.map(({ userId }) => userId));
  for (const walker of walkers.values()) {
    if (here.has(walker.id) || walker.leaving) continue;
    Object.assign(walker, { leaving: true, arriving: false });
    memory.settled.delete(walker.id);
  }
  for (const { userId, spot: index } of onStage) {
    const [walker, spot] = [walkers.get(userId), spots[index]];
    // It turns round where it is.
    if (walker?.leaving) Object.assign(walker, { leaving: false, arriving: true });
    else if (spot && walker?.spot.index !== index) {
      const stands = memory.settled.has(userId) || !(memory.seeded || userId === meId);
      if (stands) memory.settled.add(userId);
      const dist = stands ? spot.total : 0;
      walkers.set(userId, { id: userId, spot, dist, gait: gaitFor(userId), arriving: !stands, leaving: false });
    }
  }
  if (onStage.length > 0) memory.seeded = true;
}

/** They walk on for so many seconds; answers who has arrived or gone. */
export function walkOn(walkers: Walkers, seconds: number, memory: VillageRoomMemory): VillageWalker[] {
  return [...walkers.values()].filter(walks).filter((walker) => {
    const { id, spot, gait, leaving } = walker;
    walker.dist += (leaving ? -1 : 1) * gait.speed * seconds;
    if (leaving) return walker.dist <= 0 && walkers.delete(id);
    if (walker.dist < spot.total) return false;
    Object.assign(walker, { dist: spot.total, arriving: false });
    memory.settled.add(id);
    return true;
  });
}
