import type { Id, Json } from '../shared/read';
import { area, request } from './operation';

/**
 * Friends, cheers, and focusing together with a friend. Answers are the service's, as they come; a refusal fails with a
 * text that holds `HTTP<status>::` or `I18N::<key>`.
 */
export const friends = area('friends', {
  list: request<() => unknown>,
  /** `code` is another user's invite code, as typed. */
  add: request<(code: string) => unknown>,
  accept: request<(friendshipId: Id) => void>,
  remove: request<(friendshipId: Id) => void>,
  setMute: request<(friendshipId: Id, prefs: Json) => unknown>,
  /** Answers the user's new invite code. */
  rotateCode: request<() => unknown>,

  profile: request<(userId: Id) => unknown>,
  skies: request<(userId: Id) => unknown>,
  friendRequest: request<(userId: Id) => unknown>,
  block: request<(userId: Id) => void>,
  unblock: request<(userId: Id) => void>,
  blocks: request<() => unknown>,

  /** The user's profile for others, with its `privacy`: which people see which row. */
  pushProfile: request<(profile: Json) => void>,
  nameOnStream: request<() => boolean>,
  /** Answers how it stands afterwards. */
  setNameOnStream: request<(on: boolean) => boolean>,

  cheer: request<(friendshipId: Id, cheer: { messageId: string; deliver: boolean; face?: string | null }) => void>,
  cheerHistory: request<(friendshipId: Id) => unknown>,
  cheerPending: request<() => unknown>,
  cheerNotifications: request<() => unknown>,
  cheerMarkSeen: request<() => void>,
  cheerRespond: request<(cheerId: Id, replyId: string) => unknown>,
  cheerIgnore: request<(cheerId: Id) => unknown>,

  cofocusState: request<() => unknown>,
  cofocusInvite: request<(friendshipId: Id, minutes: number) => unknown>,
  cofocusAccept: request<(inviteId: Id) => unknown>,
  cofocusReject: request<(inviteId: Id, reason?: string | null, minutes?: number | null) => unknown>,
  cofocusCancel: request<(inviteId: Id) => unknown>,
  cofocusJoin: request<(inviteId: Id) => unknown>,
  cofocusHeartbeat: request<(inviteId: Id) => unknown>,
  cofocusLeave: request<() => unknown>,
  cofocusBusy: request<(minutes: number) => unknown>,
  cofocusFree: request<() => unknown>,
  cofocusPause: request<() => unknown>,
  cofocusResume: request<() => unknown>,
  cofocusHistory: request<(friendshipId: Id, page: number) => unknown>,
});
