import { friendHandlers } from '../social/friends';
import type { Days } from './days';
import type { Ground } from './ground';
import type { Online } from './online';

type Parts = Pick<Ground, 'scope'> & Pick<Online, 'service' | 'forward' | 'deviceId'> & Pick<Days, 'hall'>;

/** Joins what pages ask about other people: friends, groups, strangers and shared skies. */
export function composePeople({ service, ...others }: Parts) {
  const parts = { ...others, ...service };
  return { friends: friendHandlers(parts) };
}
