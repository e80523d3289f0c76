import type { VillagePlacement } from './rooms';
import { capacity } from './scene';

/** The spots from the best to the last: a small company sits together near the entrance. */
const BEST_FIRST = [4, 1, 0, 8, 3, 2, 5, 7, 6, 10, 9, 11];

interface Wishes {
  /** The spot that each held last, in the order in which they were last there. */
  prefer: ReadonlyMap<number, number>;
  /** Where each does not want to sit again. */
  avoid: ReadonlyMap<number, number>;
}

/**
 * Who sits where. Whoever has a spot keeps it, and whoever comes back finds their own, unless somebody needed it. So a
 * newcomer takes one that is nobody's, else that of whoever has been away longest. The user has a spot before all others.
 */
export function seat(
  previous: VillagePlacement,
  memberIds: readonly number[],
  meId: number | null,
  { prefer, avoid }: Wishes,
): VillagePlacement {
  const ids = new Set(memberIds);
  const taken = new Map<number, number>();
  for (const { userId, spot } of previous.onStage) {
    const isSpot = BEST_FIRST.includes(spot);
    if (ids.has(userId) && isSpot && !taken.has(spot) && ![...taken.values()].includes(userId)) taken.set(spot, userId);
  }
  const sits = new Set(taken.values());
  const waiting = [...ids].filter((id) => !sits.has(id));
  if (meId !== null && waiting.includes(meId)) {
    waiting.splice(waiting.indexOf(meId), 1);
    waiting.unshift(meId);
    const last = [...taken].at(-1);
    if (last && taken.size === capacity) {
      taken.delete(last[0]);
      waiting.push(last[1]);
    }
  }

  const since = new Map([...prefer.values()].map((spot, at) => [spot, at]));
  const free = () => BEST_FIRST.filter((spot) => !taken.has(spot));
  const settle = (id: number, spot: number | undefined) => spot !== undefined && taken.set(spot, id);
  // Those who have a spot of their own first, so that no newcomer sits on it.
  const homeless = waiting.filter((id) => {
    const home = prefer.get(id);
    return home === undefined || !free().includes(home) || !settle(id, home);
  });
  const overflow = homeless.filter((id) => {
    const cost = (spot: number) => (since.get(spot) ?? -1) + (spot === avoid.get(id) ? 0.5 : 0);
    return !settle(id, free().sort((a, b) => cost(a) - cost(b))[0]);
  });
  return { onStage: [...taken].map(([spot, userId]) => ({ userId, spot })), overflow };
}
