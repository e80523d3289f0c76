import { readKept } from './kept';

/** Holds the friendships whose requests the user has seen on this device. */
const SEEN_REQUESTS = 'tovrin.notif.seenRequests';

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
