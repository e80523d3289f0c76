import type { mail, notifications } from '../../bridge/notifications';
import type { HandlersOf } from '../bridge/serve';
import { to } from '../service/address';
import type { Forward } from '../service/forward';

export const notificationHandlers = ({ ask, tell }: Forward): HandlersOf<typeof notifications> => ({
  list: ask(() => ({
    ...to`GET /api/notifications`,
    cached: { key: 'notifications', seconds: 120, kept: 'notifications' },
  })),
  more: ask(([before]) => ({ ...to`GET /api/notifications`, query: { before } })),
  seen: tell(() => ({ ...to`POST /api/notifications/seen`, drops: ['notifications'], canWait: true })),
});

export const mailHandlers = ({ ask }: Forward): HandlersOf<typeof mail> => ({
  show: ask(([id]) => ({ ...to`GET /api/mail/${id}`, whole: true })),
});
