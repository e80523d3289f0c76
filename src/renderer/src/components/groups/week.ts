import { type Day, dayOf, mondayOf } from '../../../../shared/days';
import type { Id } from '../../../../shared/read';

/** The Monday of the user's week. */
export const weekKey = (now: number, zone: string): Day => mondayOf(dayOf(now, zone));

interface AutoOpen {
  groupId: Id;
  /** The user has been asked this week. */
  asked: boolean;
  /** They know the page of a group. */
  tourSeen: boolean;
  restingToday: boolean;
  zone: string;
  now?: number;
}

const opened = new Set<string>();

/**
 * Whether the dialog about the user's commitment opens by itself: at most once for each group and week while the page lives.
 * Another day of that week it still may, where only a rest day or the tour stood in the way.
 */
export function takeAutoOpen({ groupId, asked, tourSeen, restingToday, zone, now = Date.now() }: AutoOpen): boolean {
  const key = `${groupId}:${weekKey(now, zone)}`;
  if (asked || !tourSeen || restingToday || opened.has(key)) return false;
  opened.add(key);
  return true;
}
