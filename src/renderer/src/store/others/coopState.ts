import type { PetLook } from '../../../../shared/pet/look';
import { readPetLook } from '../../../../shared/pet/look';
import {
  type Fields,
  flag,
  type Id,
  isNumber,
  isRecord,
  list,
  mend,
  number,
  readId,
  word,
} from '../../../../shared/read';
import { instant, readKind, readState, type SharedKind, type SharedState, skyCount } from './sharedSky';

/**
 * Where the user stands with skies that several fill, as the service tells it
 *
 *     asked ──> active ──> discovered | failed | abandoned
 *        └────> (declined, taken back or lapsed: gone)
 */
export interface CoopState {
  /** The user's own that run, or have just ended. */
  readonly challenges: readonly CoopChallenge[];
  readonly incoming: readonly CoopRequest[];
  readonly outgoing: readonly CoopRequest[];
  /** Those of groups that the user joined after they had begun. */
  readonly watching: readonly WatchedSky[];
  readonly recent: readonly RecentSky[];
  readonly duoFriends: readonly FriendState[];
  /** Why the user may ask nobody now; null while they may. Older services do not say. */
  readonly duoRefusal?: DuoRefusal | null;
  readonly canRequestDuo?: boolean;
  /** Undefined when the service says nothing of them. */
  readonly groupsFinished?: readonly FinishedSky[];
  readonly windowHours?: number;
  readonly requestTtlMinutes?: number;
}

export interface CoopChallenge {
  readonly id: number;
  readonly category: SharedKind;
  readonly state?: SharedState;
  readonly studyGroupId?: Id;
  /** The user has stepped away from it; it may run on. */
  readonly abandoned?: boolean;
  readonly canRejoin?: boolean;
  readonly partnerId?: Id;
  readonly partnerName?: string;
  readonly partnerLeft?: boolean;
  readonly partnerStranger?: boolean;
  readonly startsAt?: string;
  readonly endsAt?: string;
  readonly groupName?: string;
  readonly dotCount?: number;
  /** The focus of everybody. */
  readonly personSeconds?: number;
  readonly contributors?: number;
  readonly helpers?: readonly Helper[];
  readonly youHelped?: boolean;
}

export interface Helper {
  readonly self?: boolean;
  readonly name?: string;
  readonly pet?: PetLook;
}

/** An invitation to fill a sky. */
export interface CoopRequest {
  readonly id: number;
  readonly category: SharedKind;
  /** The user who asked, of requests that came; the one who was asked, of requests that went. */
  readonly requesterId?: Id;
  readonly partnerId?: Id;
  readonly expiresAt?: string;
}

export interface WatchedSky {
  readonly studyGroupId: Id;
  readonly groupName?: string;
  readonly dotCount?: number;
  readonly endsAt?: string;
}

export interface RecentSky {
  readonly id: number;
  readonly category: SharedKind;
  readonly state?: SharedState;
  /** The time ran out, and enough was filled. */
  readonly artKept?: boolean;
  readonly finishedAt?: string;
  readonly groupName?: string;
}

const BUSY_REASONS = ['live', 'cooldown', 'daily'] as const;
export type BusyReason = (typeof BUSY_REASONS)[number];

export interface FriendState {
  readonly userId: Id;
  readonly available?: boolean;
  readonly reason?: BusyReason;
  readonly freeAt?: string;
}

export interface DuoRefusal {
  readonly reason?: string;
  /** In seconds. */
  readonly retryAfter?: number;
}

export interface FinishedSky {
  readonly studyGroupId: Id;
  readonly state?: SharedState;
  readonly finishedAt?: string;
  /** When the group may open the next one: null is now, undefined was not said. */
  readonly freeAt?: string | null;
}

const readHelper = (value: unknown): Helper | undefined =>
  isRecord(value) ? { self: flag(value.self), name: word(value.name), pet: readPetLook(value.pet) } : undefined;

/** No wait and no focus of a group comes near. */
const MOST_SECONDS = 1e9;
const seconds = (value: unknown): number | undefined =>
  isNumber(value) && value >= 0 && value <= MOST_SECONDS ? value : undefined;

const CHALLENGE: Fields<Omit<CoopChallenge, 'id' | 'category'>> = {
  state: readState,
  studyGroupId: readId,
  abandoned: flag,
  canRejoin: flag,
  partnerId: readId,
  partnerName: word,
  partnerLeft: flag,
  partnerStranger: flag,
  startsAt: instant,
  endsAt: instant,
  groupName: word,
  dotCount: skyCount,
  personSeconds: seconds,
  contributors: skyCount,
  helpers: (value) => (Array.isArray(value) ? list(value, readHelper) : undefined),
  youHelped: flag,
};
const REQUEST: Fields<Omit<CoopRequest, 'id' | 'category'>> = {
  requesterId: readId,
  partnerId: readId,
  expiresAt: word,
};
const RECENT: Fields<Omit<RecentSky, 'id' | 'category'>> = {
  state: readState,
  artKept: flag,
  finishedAt: word,
  groupName: word,
};
const WATCHED: Fields<Omit<WatchedSky, 'studyGroupId'>> = {
  groupName: word,
  dotCount: skyCount,
  endsAt: instant,
};
const FINISHED: Fields<Omit<FinishedSky, 'studyGroupId'>> = {
  state: readState,
  finishedAt: word,
  freeAt: (value) => (value === null ? null : word(value)),
};
const FRIEND: Fields<Omit<FriendState, 'userId'>> = {
  available: flag,
  reason: (value) => BUSY_REASONS.find((reason) => reason === value),
  freeAt: word,
};

/** Skies without a number or a kind are none. */
const readSkies = <T>(value: unknown, fields: Fields<T>) =>
  list(value, (row) => {
    const category = isRecord(row) ? readKind(row.category) : undefined;
    if (!isRecord(row) || typeof row.id !== 'number' || !category) return undefined;
    return { ...mend(row, fields), id: row.id, category };
  });

const readGroupSkies = <T>(value: unknown, fields: Fields<T>) =>
  list(value, (row) => {
    const studyGroupId = isRecord(row) ? readId(row.studyGroupId) : undefined;
    return isRecord(row) && studyGroupId !== undefined ? { ...mend(row, fields), studyGroupId } : undefined;
  });

const readFriendState = (row: unknown): FriendState | undefined => {
  const userId = isRecord(row) ? readId(row.userId) : undefined;
  return isRecord(row) && userId !== undefined ? { ...mend(row, FRIEND), userId } : undefined;
};

/** Reads any answer: its sound parts count. */
export function readCoopState(answer: unknown): CoopState {
  const state = isRecord(answer) ? answer : {};
  const { duoRefusal: refusal } = state;
  return {
    challenges: readSkies(state.challenges, CHALLENGE),
    incoming: readSkies(state.incoming, REQUEST),
    outgoing: readSkies(state.outgoing, REQUEST),
    watching: readGroupSkies(state.watching, WATCHED),
    recent: readSkies(state.recent, RECENT),
    duoFriends: list(state.duoFriends, readFriendState),
    duoRefusal: isRecord(refusal)
      ? { reason: word(refusal.reason), retryAfter: seconds(refusal.retryAfter) }
      : refusal === null
        ? null
        : undefined,
    canRequestDuo: flag(state.canRequestDuo),
    groupsFinished: Array.isArray(state.groupsFinished) ? readGroupSkies(state.groupsFinished, FINISHED) : undefined,
    windowHours: number(state.windowHours),
    requestTtlMinutes: number(state.requestTtlMinutes),
  };
}

export type GroupSkyView =
  /** The user takes part, or has stepped away. */
  | { kind: 'live' | 'left'; challenge: CoopChallenge }
  /** It began before they joined the group. */
  | { kind: 'watching'; sky: WatchedSky }
  | { kind: 'none' };

/** The present state of one group's sky. */
export function groupSkyView(
  challenges: readonly CoopChallenge[] = [],
  groupId: Id,
  watching: readonly WatchedSky[] = [],
): GroupSkyView {
  const challenge = challenges.find((sky) => sky.category === 'group' && sky.studyGroupId === groupId);
  if (challenge) return { kind: challenge.abandoned ? 'left' : 'live', challenge };
  const sky = watching.find(({ studyGroupId }) => studyGroupId === groupId);
  return sky ? { kind: 'watching', sky } : { kind: 'none' };
}
