import type { Id } from '../shared/read';
import { area, request } from './operation';

/** The feed of what has happened with other people. Failures are those of `friends`. */
export const notifications = area('notifications', {
  /** The first page, with how many are unread and whether there are more. */
  list: request<() => unknown>,
  /** The page that follows on the notice `beforeId`. */
  more: request<(beforeId: Id) => unknown>,
  seen: request<() => void>,
});

/** Copies of the mails that the service has sent the user. */
export const mail = area('mail', {
  show: request<(id: Id) => unknown>,
});
