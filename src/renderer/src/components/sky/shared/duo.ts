import type { Translate } from '../../../../../i18n/translate';
import { byName } from '../../../../../shared/locale';
import type { Id } from '../../../../../shared/read';
import type { BusyReason, CoopChallenge, CoopRequest, CoopState, RecentSky } from '../../../store/others/coopState';
import type { Friend } from '../../../store/others/friends';
import { fromLabel, msOf, secondsLeft } from './times';

/** Whom the user can ask to fill a sky together, and what each friend's card says. */

/** The skies for two, as the page shows them. */
export interface DuoPicture {
  /** The first request of each friend, by their id. */
  readonly incoming: ReadonlyMap<Id, CoopRequest>;
  readonly outgoing?: CoopRequest;
  /** The one that the user takes part in. */
  readonly live?: CoopChallenge;
}

const isDuo = ({ category }: { category: string }) => category === 'duo';

export function duoPicture(state: CoopState | undefined): DuoPicture {
  const incoming = new Map<Id, CoopRequest>();
  for (const request of state?.incoming.filter(isDuo) ?? []) {
    const { requesterId } = request;
    if (requesterId !== undefined && !incoming.has(requesterId)) incoming.set(requesterId, request);
  }
  return {
    incoming,
    outgoing: state?.outgoing.find(isDuo),
    live: state?.challenges.find((sky) => isDuo(sky) && !sky.abandoned),
  };
}

/** Why the user can ask nobody now. */
export type DuoBlock =
  | { kind: 'live'; name?: string; stopped: boolean }
  /** Without seconds, nobody knows how long. */
  | { kind: 'wait'; seconds?: number }
  | { kind: 'pending'; name?: string };

/** Older services only say whether the user may. */
function legacyRefusal({ canRequestDuo }: CoopState, { live }: DuoPicture) {
  if (canRequestDuo) return null;
  return { reason: live ? 'live' : 'daily', retryAfter: undefined };
}

export function duoBlock(state: CoopState | undefined, friends: readonly Friend[] | undefined): DuoBlock | undefined {
  if (!state) return undefined;
  const picture = duoPicture(state);
  const { live, outgoing } = picture;
  const refusal = state.duoRefusal === undefined ? legacyRefusal(state, picture) : state.duoRefusal;
  if (refusal?.reason === 'live') return { kind: 'live', name: live?.partnerName, stopped: live?.partnerLeft === true };
  if (refusal) return { kind: 'wait', seconds: refusal.retryAfter };
  if (!outgoing) return undefined;
  return { kind: 'pending', name: friends?.find(({ user_id }) => user_id === outgoing.partnerId)?.name };
}

export type FriendAvailability =
  { kind: 'unknown' } | { kind: 'available' } | { kind: 'busy'; reason: BusyReason; freeAt?: string };

export function friendAvailability(state: CoopState | undefined, userId: Id, now: number): FriendAvailability {
  const friend = state?.duoFriends.find((each) => each.userId === userId);
  if (!friend) return { kind: 'unknown' };
  const { available, reason, freeAt } = friend;
  if (available) return { kind: 'available' };
  if (!reason) return { kind: 'unknown' };
  const at = msOf(freeAt);
  // Their wait has ended since the service said so.
  if (at <= now) return { kind: 'available' };
  return { kind: 'busy', reason, freeAt: Number.isNaN(at) ? undefined : freeAt };
}

export type DuoCard =
  | { kind: 'invitedYou'; requestId: number }
  | { kind: 'inviteSent'; requestId: number; expiresAt?: string }
  | { kind: 'withYou'; challengeId: number; left: boolean }
  | { kind: 'unavailable' | 'blocked' | 'invite' };

export function duoCardFor(
  { user_id }: Friend,
  { incoming, outgoing, live }: DuoPicture,
  block: DuoBlock | undefined,
  avail: FriendAvailability = { kind: 'unknown' },
): DuoCard {
  const asked = incoming.get(user_id);
  if (asked) return { kind: 'invitedYou', requestId: asked.id };
  if (outgoing?.partnerId === user_id)
    return { kind: 'inviteSent', requestId: outgoing.id, expiresAt: outgoing.expiresAt };
  if (live?.partnerId === user_id) return { kind: 'withYou', challengeId: live.id, left: live.partnerLeft === true };
  if (avail.kind === 'busy') return { kind: 'unavailable' };
  return { kind: block ? 'blocked' : 'invite' };
}

export interface DuoEntry {
  readonly friend: Friend;
  readonly card: DuoCard;
  readonly avail: FriendAvailability;
}

/** Cards on which somebody waits for somebody: they are always there, and come first. */
const WAITING: Partial<Record<DuoCard['kind'], number>> = { invitedYou: 0, inviteSent: 1, withYou: 2 };

function rank({ friend, card }: DuoEntry): number {
  const waiting = WAITING[card.kind];
  if (waiting !== undefined) return waiting;
  if (card.kind === 'unavailable') return 6;
  if (friend.focusing) return 3;
  return friend.online ? 4 : 5;
}

const DUO_CARD_LIMIT = 10;

/** In the order in which they are shown; `hidden` counts those for whom there was no room. */
export function duoFriendCards(
  friends: readonly Friend[],
  picture: DuoPicture,
  block: DuoBlock | undefined,
  lang: string,
  limit = DUO_CARD_LIMIT,
  availOf: (friend: Friend) => FriendAvailability = () => ({ kind: 'unknown' }),
): { entries: DuoEntry[]; hidden: number } {
  const minutes = ({ friend }: DuoEntry) => friend.cofocus_minutes ?? 0;
  const sorted = friends
    .map((friend): DuoEntry => {
      const avail = availOf(friend);
      return { friend, avail, card: duoCardFor(friend, picture, block, avail) };
    })
    .sort(
      (one, other) =>
        rank(one) - rank(other) || minutes(other) - minutes(one) || byName(lang)(one.friend.name, other.friend.name),
    );
  const waiting = sorted.filter(({ card }) => card.kind in WAITING);
  const others = sorted.filter(({ card }) => !(card.kind in WAITING));
  const entries = [...waiting, ...others.slice(0, Math.max(0, limit - waiting.length))];
  return { entries, hidden: friends.length - entries.length };
}

export interface DuoSection {
  readonly kind: 'running' | 'invites' | 'available' | 'others' | 'all' | 'busy';
  readonly entries: readonly DuoEntry[];
}

/** The texts there need a whole line. */
export const DUO_SINGLE_COLUMN: readonly DuoSection['kind'][] = ['running', 'invites'];

export function duoSections(entries: readonly DuoEntry[]): DuoSection[] {
  const of = (...kinds: DuoCard['kind'][]) => entries.filter(({ card }) => kinds.includes(card.kind));
  const askable = of('invite', 'blocked');
  const available = askable.filter(({ avail }) => avail.kind === 'available');
  const busy = of('unavailable');
  const sections: DuoSection[] = [
    { kind: 'running', entries: of('withYou') },
    { kind: 'invites', entries: of('invitedYou', 'inviteSent') },
    { kind: 'available', entries: available },
    {
      kind: available.length > 0 || busy.length > 0 ? 'others' : 'all',
      entries: askable.filter(({ avail }) => avail.kind !== 'available'),
    },
    { kind: 'busy', entries: busy },
  ];
  return sections.filter((section) => section.entries.length > 0);
}

/** Why a friend cannot be asked, and from when they can. */
export function busyLine(
  t: Translate,
  { reason, freeAt }: { reason: BusyReason; freeAt?: string },
  now: number,
  lang: string,
): string {
  const time = fromLabel(freeAt, now, lang);
  if (!time) return t(reason === 'live' ? 'coop.duo.busyLiveNoTime' : 'coop.duo.busyGeneric');
  const lines = { live: 'coop.duo.busyLive', cooldown: 'coop.duo.busyCooldown', daily: 'coop.duo.busyDaily' } as const;
  return t(lines[reason], { time });
}

/**
 * Names what has run out since the state was read, so that it is read again once for each: a wait, or a request that has
 * lapsed. While the service still lists that, it has another name each minute.
 */
export function rereadDue(
  state: CoopState | undefined,
  block: DuoBlock | undefined,
  readAt: number,
  now: number,
): string | undefined {
  if (block?.kind === 'wait' && block.seconds !== undefined && secondsLeft(block.seconds, readAt, now) === 0)
    return 'wait';
  const { incoming, outgoing } = duoPicture(state);
  const lapsed = [outgoing, ...incoming.values()].find((request) => msOf(request?.expiresAt) <= now);
  return lapsed && `lapsed:${lapsed.id}:${Math.floor((now - msOf(lapsed.expiresAt)) / 60_000)}`;
}

/** Whether anything on the cards changes with time. */
export const clockNeeded = (state: CoopState | undefined, block: DuoBlock | undefined, now: number): boolean => {
  const { incoming, outgoing } = duoPicture(state);
  return (
    (block?.kind === 'wait' && block.seconds !== undefined) ||
    outgoing !== undefined ||
    incoming.size > 0 ||
    (state?.duoFriends.some(({ available, freeAt }) => !available && msOf(freeAt) > now) ?? false)
  );
};

/** The one who has stopped a sky for two from filling. */
export type StoppedBy = 'you' | 'partner';

export function duoStopped(sky: CoopChallenge | undefined): StoppedBy | undefined {
  if (sky?.category !== 'duo') return undefined;
  return sky.abandoned ? 'you' : sky.partnerLeft ? 'partner' : undefined;
}

export const STOPPED_TEXT = { you: 'coop.duo.youLeft', partner: 'coop.duo.partnerLeft' } as const;

/** While it runs, a user who stepped away may come back. */
export const mayRejoin = ({ abandoned, canRejoin }: CoopChallenge): boolean => abandoned === true && canRejoin === true;

/** The last one for two that has ended, and how. */
export function recentDuo({ recent }: CoopState) {
  const sky = recent.find((each) => isDuo(each) && (each.state === 'discovered' || each.state === 'failed'));
  return sky && { sky, titleKey: endOf(sky) };
}

function endOf({ state, artKept }: RecentSky): 'coop.status.done' | 'coop.status.ranOut' | 'coop.detail.lost' {
  if (state === 'discovered') return 'coop.status.done';
  return artKept ? 'coop.status.ranOut' : 'coop.detail.lost';
}
