import type { Id, Json } from '../shared/read';
import { area, request } from './operation';

/** Skies that two friends or a group find together. Failures are those of `friends`. */
export const coop = area('coop', {
  state: request<() => unknown>,
  requestDuo: request<(friendshipId: Id) => unknown>,
  requestGroup: request<(groupId: Id) => unknown>,
  cancelGroup: request<(groupId: Id) => unknown>,
  accept: request<(id: Id) => unknown>,
  decline: request<(id: Id) => unknown>,
  withdraw: request<(id: Id) => unknown>,
  abandon: request<(id: Id) => unknown>,
  rejoin: request<(id: Id) => unknown>,
  show: request<(id: Id) => unknown>,
  /** `changes` are the sky's new `art_name` or `note`; null for none. */
  name: request<(id: Id, changes: Json) => unknown>,
  groupHistory: request<(groupId: Id, page?: number) => unknown>,
  mine: request<(page?: number, perPage?: number) => unknown>,
  profilePin: request<(id: Id, show: boolean) => unknown>,
});
