import { flag, isRecord, record, word } from '../../../../../shared/read';
import { msOf } from './times';

/** Whether a group without a running sky may open one, and when. */
export interface GroupOpening {
  readonly last?: { readonly outcome?: string };
  readonly groupFreeAt?: string;
  /** Missing for a member who may never open one. */
  readonly you?: { readonly reason?: string; readonly at?: string; readonly canOpen?: boolean };
}

export function readOpening(value: unknown): GroupOpening | undefined {
  if (!isRecord(value)) return undefined;
  const { you } = value;
  return {
    last: { outcome: word(record(value.last).outcome) },
    groupFreeAt: word(value.groupFreeAt),
    you: isRecord(you) ? { reason: word(you.reason), at: word(you.at), canOpen: flag(you.canOpen) } : undefined,
  };
}

const ENDED_TITLES = {
  discovered: 'coop.group.endedDiscovered',
  ran_out: 'coop.group.endedRanOut',
  called_off: 'coop.group.endedCalledOff',
  everyone_left: 'coop.group.endedEveryoneLeft',
} as const;

type Title = 'coop.group.none' | (typeof ENDED_TITLES)[keyof typeof ENDED_TITLES];

export interface GroupEmptyCard {
  readonly titleKey: Title;
  readonly line?:
    | { key: 'coop.group.memberHint' }
    /** Names how long a sky runs. */
    | { key: 'coop.group.ownerHint' }
    | {
        key: 'coop.group.memberNextIn' | 'coop.group.nextInCooldown' | 'coop.group.nextIn';
        /** In milliseconds since the epoch. */
        countdownTo: number;
      };
  readonly canOpen: boolean;
}

const OWNER = { line: { key: 'coop.group.ownerHint' }, canOpen: true } as const;
const MEMBER = { line: { key: 'coop.group.memberHint' }, canOpen: false } as const;

export function groupEmptyCard(opening: GroupOpening | undefined, isOwner: boolean, now: number): GroupEmptyCard {
  if (!opening) return { titleKey: 'coop.group.none', ...(isOwner ? OWNER : MEMBER) };
  const { last, groupFreeAt, you } = opening;
  const outcome = last?.outcome as keyof typeof ENDED_TITLES;
  const titleKey = Object.hasOwn(ENDED_TITLES, outcome ?? '') ? ENDED_TITLES[outcome] : 'coop.group.none';
  if (!you) {
    const free = msOf(groupFreeAt);
    if (!(free > now)) return { titleKey, ...MEMBER };
    return { titleKey, line: { key: 'coop.group.memberNextIn', countdownTo: free }, canOpen: false };
  }
  const { reason, at, canOpen } = you;
  const waits = reason === 'cooldown' || reason === 'daily';
  if (waits && msOf(at) > now) {
    const key = reason === 'cooldown' ? 'coop.group.nextInCooldown' : 'coop.group.nextIn';
    return { titleKey, line: { key, countdownTo: msOf(at) }, canOpen: false };
  }
  return canOpen || waits ? { titleKey, ...OWNER } : { titleKey, canOpen: false };
}
