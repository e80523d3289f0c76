import type { Id } from '../../store/company';
import { useTovrin } from '../../store/index';
import { loseGroup } from './groups';

const parting = new Set<Id>();

/** The user goes by themselves: nobody needs to tell them that they are out. */
export const isParting = (id: Id): boolean => parting.has(id);

async function part(id: Id, tell: () => Promise<unknown>): Promise<void> {
  parting.add(id);
  try {
    await tell();
    loseGroup(id);
  } finally {
    parting.delete(id);
  }
}

/**
 * Leaves a group, and its session before: only a member's minutes are credited to it. Who owns it may say who gets it.
 */
export async function leaveGroup(id: Id, newOwnerId?: Id | null): Promise<void> {
  const { getState } = useTovrin;
  if (getState().groupRoom?.groupId === id) await getState().leaveGroupRoom();
  await part(id, () => window.api.groups.leave(id, newOwnerId));
  if (getState().sessionRejoin?.groupId === id) getState().endSessionRejoin();
}

/** For everybody. */
export const deleteGroup = (id: Id): Promise<void> => part(id, () => window.api.groups.remove(id));
