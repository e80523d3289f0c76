import { withoutBreaks } from '../shared/letters';
import type { Notifications } from '../shell/contract';
import { attempt } from './storage/files';

export type Notify = (notification: Parameters<Notifications['show']>[0]) => void;

/** Notifications are an extra: a desktop that shows none stops nothing. */
export const createNotify =
  (notifications: Notifications): Notify =>
  ({ title, body, actions, ...rest }) => {
    if (!notifications.supported) return;
    const said = { title: withoutBreaks(title), body: withoutBreaks(body), actions: actions?.map(withoutBreaks) };
    attempt(() => notifications.show({ ...rest, ...said }));
  };
