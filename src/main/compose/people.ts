import { groupHandlers, groupManner } from '../groups/groups';
import type { Hall } from '../progression/achievements/hall';
import { createForward } from '../service/forward';
import { coopHandlers } from '../social/coop';
import { friendHandlers } from '../social/friends';
import { mailHandlers, notificationHandlers } from '../social/notifications';
import { realtimeHandlers } from '../social/realtime';
import type { Ground } from './ground';
import type { Online } from './online';

type Parts = Pick<Ground, 'scope' | 'settings'> &
  Pick<Online, 'service' | 'forward' | 'stranger' | 'deviceId' | 'roomSeat' | 'friendSeat' | 'busySeat'> & {
    hall: Pick<Hall, 'adoptCheersSent' | 'recordGroupRoomFocus' | 'recordSharedSkies'>;
  };

/** Joins what pages ask about other people: friends, groups, strangers and shared skies. */
export function composePeople({ service, ...others }: Parts) {
  const parts = { ...others, ...service };
  const { forward, stranger } = others;
  return {
    friends: friendHandlers(parts),
    notifications: notificationHandlers(forward),
    mail: mailHandlers(forward),
    coop: coopHandlers(parts),
    stranger: stranger.handlers,
    groups: groupHandlers({ ...parts, forward: createForward(service, groupManner) }),
    realtime: realtimeHandlers(service.callService),
  };
}
