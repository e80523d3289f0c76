import type { Id } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { loseGroup } from '../../store/others/groups';

const parting = new Set<Id>();

/** The user goes by themselves: nobody needs to tell them that they are out. */
export const isParting = (id: Id): boolean => parting.has(id);

/** The user's session there is left before: only a member's minutes are credited to the group. */
async function part(id: Id, tell: () => Promise<unknown>): Promise<void> {
  const { groupRoom, leaveGroupRoom } = useTovrin.getState();
  if (groupRoom?.groupId === id) await leaveGroupRoom();
  parting.add(id);
  try {
    await tell();
    loseGroup(id);
    const { sessionRejoin, endSessionRejoin } = useTovrin.getState();
    if (sessionRejoin?.groupId === id) endSessionRejoin();
  } finally {
    parting.delete(id);
  }
}

/** The owner may name the next one. */
export const leaveGroup = (id: Id, newOwnerId?: Id | null): Promise<void> =>
  part(id, () => window.api.groups.leave(id, newOwnerId));

/** For everybody. */
export const deleteGroup = (id: Id): Promise<void> => part(id, () => window.api.groups.remove(id));
