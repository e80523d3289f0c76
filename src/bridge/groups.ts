import type { Id, Json } from '../shared/read';
import { area, request } from './operation';

/**
 * Study groups, their rooms and what they reach together. Answers are the service's, as they come. A refusal fails as those
 * of `friends` do; where it concerns a field of a form, its name and `@@` stand before the message.
 */
export const groups = area('groups', {
  list: request<() => unknown>,
  create: request<(name: string, options?: { visibility?: string; mode?: string }) => unknown>,
  /** An invitation code, or a link that has one. */
  join: request<(code: string) => unknown>,
  invitePreview: request<(code: string) => unknown>,
  discover: request<(query?: GroupQuery) => unknown>,
  joinPublic: request<(id: Id) => unknown>,
  publicPreview: request<(id: Id) => unknown>,

  show: request<(id: Id) => unknown>,
  rename: request<(id: Id, name: string) => unknown>,
  settings: request<(id: Id, changes: Json) => unknown>,
  regenerateCode: request<(id: Id) => unknown>,
  notificationPrefs: request<(id: Id, prefs: Json) => unknown>,
  leave: request<(id: Id, newOwnerId?: Id | null) => void>,
  remove: request<(id: Id) => void>,
  removeMember: request<(id: Id, userId: Id) => unknown>,
  setFallbackOwner: request<(id: Id, userId: Id | null) => unknown>,

  setChallenge: request<(id: Id, goalMinutes: number) => unknown>,
  setCommitment: request<(id: Id, minutes: Json) => unknown>,
  commitReminder: request<(id: Id, levels: Json) => unknown>,
  commitVisibility: request<(id: Id, show: boolean) => unknown>,
  bank: request<(id: Id) => unknown>,
  allocate: request<(id: Id, minutes: number) => unknown>,

  invites: request<() => unknown>,
  invite: request<(id: Id, friendshipId: Id) => unknown>,
  /** `code` is a user's invite code, as typed. */
  inviteByCode: request<(id: Id, code: string) => unknown>,
  acceptInvite: request<(inviteId: Id) => unknown>,
  declineInvite: request<(inviteId: Id) => unknown>,

  rooms: request<(id: Id) => unknown>,
  createRoom: request<(id: Id, room: Json) => unknown>,
  roomDetail: request<(id: Id, roomId: Id) => unknown>,
  renameRoom: request<(id: Id, roomId: Id, name: string) => unknown>,
  deleteRoom: request<(id: Id, roomId: Id) => void>,
  joinSession: request<(id: Id, roomId: Id) => unknown>,
  heartbeatRoom: request<(id: Id, roomId: Id) => unknown>,
  /** Focus in the room, in the local day and hour; counts for the user's growth too. */
  creditRoom: request<(id: Id, roomId: Id, seconds: number, date: string, hour: number) => void>,
  leaveSession: request<(id: Id, roomId: Id) => unknown>,
  sessions: request<(id: Id) => unknown>,

  /** The one room that everybody of a group shares. */
  room: request<(id: Id) => unknown>,
  startRoom: request<(id: Id, minutes: number) => unknown>,
  joinRoom: request<(id: Id) => unknown>,
  leaveRoom: request<(id: Id) => void>,

  charts: request<(id: Id) => unknown>,
  hall: request<(id: Id) => unknown>,
  achievements: request<(id: Id) => unknown>,
  weeklySummary: request<(id: Id, week?: string | null) => unknown>,
});

/** Which public groups to list. */
export interface GroupQuery {
  q?: string;
  sort?: string;
  dir?: string;
  page?: number;
  perPage?: number;
  /** "global", or the code of a region. */
  region?: string;
}
