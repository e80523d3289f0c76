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
 * Gives everybody a spot. Members keep theirs, and one who comes back finds their own, unless somebody needed it. So a
 * newcomer takes a spot that is nobody's, else that of the member who has been away longest. The user has a spot before
 * all others.
 */
export function seat(
  previous: VillagePlacement,
  memberIds: readonly number[],
  meId: number | null,
  { prefer, avoid }: Wishes,
): VillagePlacement {
  const taken = new Map<number, number>();
  const sit = (id: number, spot: number | undefined): boolean => {
    const can = spot !== undefined && BEST_FIRST.includes(spot) && !taken.has(spot);
    if (can) taken.set(spot, id);
    return can;
  };

  const waiting = new Set(memberIds);
  for (const { userId, spot } of previous.onStage) if (waiting.has(userId) && sit(userId, spot)) waiting.delete(userId);

  const since = new Map([...prefer.values()].map((spot, at) => [spot, at]));
  const sitAtHome = (id: number) => sit(id, prefer.get(id));
  const sitElsewhere = (id: number) => {
    const cost = (spot: number) => (since.get(spot) ?? -1) + (spot === avoid.get(id) ? 0.5 : 0);
    const free = BEST_FIRST.filter((spot) => !taken.has(spot));
    return sit(id, free.sort((a, b) => cost(a) - cost(b))[0]);
  };

  if (meId !== null && waiting.delete(meId)) {
    const last = [...taken].at(-1);
    if (last && taken.size === capacity) {
      taken.delete(last[0]);
      waiting.add(last[1]);
    }
    if (!sitAtHome(meId)) sitElsewhere(meId);
  }
  // Those who have a spot of their own first, so that no newcomer sits on it.
  const overflow = [...waiting].filter((id) => !sitAtHome(id)).filter((id) => !sitElsewhere(id));
  return { onStage: [...taken].map(([spot, userId]) => ({ userId, spot })), overflow };
}
