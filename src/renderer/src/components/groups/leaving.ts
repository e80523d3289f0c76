import type { Id } from '../../store/company';
import { useTovrin } from '../../store/index';

/**
 * Leaves a group, and its session before: only a member's minutes are credited to it. Who owns it may say who gets it.
 */
export async function leaveGroup(id: Id, newOwnerId?: Id | null): Promise<void> {
  const { getState } = useTovrin;
  if (getState().groupRoom?.groupId === id) await getState().leaveGroupRoom();
  await window.api.groups.leave(id, newOwnerId);
  if (getState().sessionRejoin?.groupId === id) getState().endSessionRejoin();
}
