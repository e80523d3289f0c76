import type { Notifications } from '../shell/contract';
import { attempt } from './storage/files';

export type Notify = (notification: Parameters<Notifications['show']>[0]) => void;

/** Notifications are an extra: a desktop that shows none stops nothing. */
export const createNotify =
  (notifications: Notifications): Notify =>
  (notification) => {
    if (notifications.supported) attempt(() => notifications.show(notification));
  };
