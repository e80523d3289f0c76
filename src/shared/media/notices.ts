import type { OfflineNotice, PlayerState } from './player';

/** How the player says that tracks need a network, and when a window tells the user. */

export const nextNotice = (
  previous: OfflineNotice | null,
  kind: OfflineNotice['kind'],
  title: string,
): OfflineNotice => ({ n: (previous?.n ?? 0) + 1, kind, title });

interface Attempt {
  /** Null for a track that plays now; else why it does not, 0 for the want of a network. */
  failed: number | null;
  /** Tracks before it that were left out for the want of a network. */
  skipped: number;
  /** The user knows already that tracks are left out. */
  told: boolean;
}

export function noticeFor({ failed, skipped, told }: Attempt): OfflineNotice['kind'] | null {
  if (failed === null) return skipped > 0 && !told ? 'skipping' : null;
  if (failed !== 0) return null;
  return skipped > 0 ? 'none' : 'pressed';
}

/** The notice that the user has not seen yet, and the highest number from now on. A window that just opened only counts. */
export function noticeToShow(
  { offline }: Pick<Partial<PlayerState>, 'offline'>,
  seen: number,
  live: boolean,
): { notice: OfflineNotice | null; seen: number } {
  if (!offline) return { notice: null, seen };
  return { notice: live && offline.n > seen ? offline : null, seen: Math.max(seen, offline.n) };
}

const KEYS = {
  pressed: 'music.offlineUnavailable',
  skipping: 'music.skippingOffline',
  none: 'music.noneDownloaded',
} as const;

export const noticeKey = (kind: OfflineNotice['kind']) => KEYS[kind];
