import { flag, type Id, own, record } from '../../../../../shared/read';
import { keep, readKeptRecord } from '../../../store/kept';

/** The news that the user does not want from one friend. */
export interface FriendMute {
  cheers: boolean;
  cofocus: boolean;
}

/** Kept on this device: the service takes mutes, and does not tell them. */
const MUTES = 'tovrin.friends.mutes';

export function getMute(friendship: Id): FriendMute {
  const { cheers, cofocus } = record(own(readKeptRecord(MUTES), String(friendship)));
  return { cheers: flag(cheers) ?? false, cofocus: flag(cofocus) ?? false };
}

export const saveMute = (friendship: Id, mute: FriendMute): void =>
  keep(MUTES, JSON.stringify({ ...readKeptRecord(MUTES), [friendship]: mute }));

/** How many of the two are muted. */
export function muteLevel(friendship: Id): 0 | 1 | 2 {
  const { cheers, cofocus } = getMute(friendship);
  return cheers && cofocus ? 2 : cheers || cofocus ? 1 : 0;
}
