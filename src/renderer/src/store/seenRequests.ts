import { keep, readKept } from './kept';

/** Holds the friendships whose requests the user has seen on this device. */
const SEEN_REQUESTS = 'tovrin.notif.seenRequests';

const MOST = 200;

function readSeen(): unknown[] {
  try {
    const seen: unknown = JSON.parse(readKept(SEEN_REQUESTS) ?? '');
    return Array.isArray(seen) ? seen : [];
  } catch {
    return [];
  }
}

/** How many of these friendships the user has not seen being asked for. */
export function unseenRequestCount(ids: readonly unknown[]): number {
  const seen = readSeen();
  return ids.filter((id) => !seen.includes(id)).length;
}

/** The oldest are forgotten: they have long been answered. */
export function markRequestsSeen(ids: readonly unknown[]): void {
  const seen = readSeen();
  const fresh = ids.filter((id) => !seen.includes(id));
  if (fresh.length > 0) keep(SEEN_REQUESTS, JSON.stringify([...seen, ...fresh].slice(-MOST)));
}
