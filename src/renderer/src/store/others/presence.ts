import type { CatalogKey } from '../../../../i18n/translate';
import type { Friend } from './friends';

interface Presence {
  dot: boolean;
  dim: boolean;
  focusing: boolean;
  tipKey?: CatalogKey & ('friends.online' | 'friends.offline');
}

/** Whether a friend is there; nobody knows while the service cannot be reached. */
export function friendPresence({ online, focusing }: Friend, offline: boolean): Presence {
  if (offline) return { dot: false, dim: false, focusing: false };
  const tipKey = online === undefined ? undefined : online ? 'friends.online' : 'friends.offline';
  return { dot: online === true, dim: online === false, focusing: focusing === true, tipKey };
}
