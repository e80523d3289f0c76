import { type Day, dayOfInstant } from '../../../../../shared/days';
import type { Id } from '../../../../../shared/read';
import type { CoopChallenge, CoopState, FinishedSky, WatchedSky } from '../../../store/others/coopState';
import { type Group, othersCounted } from '../../../store/others/group';
import type { SharedState } from '../../../store/others/sharedSky';
import { msOf } from './times';

/** The present state of the skies of the user's groups. */

type Skies = Pick<CoopState, 'challenges' | 'watching'>;

const isGroup = ({ category }: CoopChallenge) => category === 'group';

/** A sky of a group that runs now. `group` is missing while the groups are not known. */
export type LiveGroupCard = { groupId?: Id; group?: Group } & (
  | { kind: 'mine'; challenge: CoopChallenge }
  | { kind: 'watching'; sky: WatchedSky }
);

const endOf = (card: LiveGroupCard): number =>
  msOf((card.kind === 'mine' ? card.challenge : card.sky).endsAt) || Number.POSITIVE_INFINITY;

/** Those in which the user takes part first, then where most others focus, then those that end first. */
export function liveGroupCards({ challenges, watching }: Skies, groups: readonly Group[] | undefined): LiveGroupCard[] {
  const groupOf = (id: Id | undefined) => groups?.find((group) => group.id === id);
  const shows = ({ groupId }: LiveGroupCard) => !groups || groups.some(({ id }) => id === groupId);
  const mine = challenges.filter(isGroup).map((challenge): LiveGroupCard => {
    const groupId = challenge.studyGroupId;
    return { kind: 'mine', challenge, groupId, group: groupOf(groupId) };
  });
  const others = watching
    .filter(({ studyGroupId }) => !mine.some(({ groupId }) => groupId === studyGroupId))
    .map((sky): LiveGroupCard => {
      const groupId = sky.studyGroupId;
      return { kind: 'watching', sky, groupId, group: groupOf(groupId) };
    });
  const takesPart = (card: LiveGroupCard) => Number(card.kind === 'mine' && !card.challenge.abandoned);
  const focusing = ({ group }: LiveGroupCard) => othersCounted(group).focusing;
  const sooner = (one: LiveGroupCard, other: LiveGroupCard) =>
    endOf(one) === endOf(other) ? 0 : endOf(one) - endOf(other);
  return [...mine, ...others.filter(shows)].sort(
    (one, other) => takesPart(other) - takesPart(one) || focusing(other) - focusing(one) || sooner(one, other),
  );
}

export type GroupTodayEntry =
  | { kind: 'running'; card: LiveGroupCard }
  | { kind: 'finished'; group: Group; state: SharedState; finishedAt: string; freeAt?: string | null }
  /** The service said that there was none, or said nothing. */
  | { kind: 'none'; group: Group }
  | { kind: 'idle'; group: Group };

/** Those that ended count as `today` when `dayOf` says so of the instant. */
export function groupsToday(
  state: Skies & Pick<CoopState, 'groupsFinished'>,
  groups: readonly Group[],
  today: Day,
  dayOf: (instant: string) => Day = dayOfInstant,
): GroupTodayEntry[] {
  const running = liveGroupCards(state, groups);
  const busy = new Set(running.map(({ groupId }) => groupId));
  const ended = new Map<Id, FinishedSky & { state: SharedState; finishedAt: string }>();
  for (const { state: how, finishedAt, ...sky } of state.groupsFinished ?? []) {
    if (!how || how === 'active' || !finishedAt || dayOf(finishedAt) !== today) continue;
    const held = ended.get(sky.studyGroupId);
    if (!held || msOf(finishedAt) > msOf(held.finishedAt)) {
      ended.set(sky.studyGroupId, { ...sky, state: how, finishedAt });
    }
  }
  const rest = groups.filter(({ id }) => !busy.has(id));
  const finished = rest.flatMap((group) => {
    const sky = ended.get(group.id);
    if (!sky) return [];
    return [{ kind: 'finished' as const, group, state: sky.state, finishedAt: sky.finishedAt, freeAt: sky.freeAt }];
  });
  const quiet = state.groupsFinished ? 'none' : 'idle';
  return [
    ...running.map((card) => ({ kind: 'running' as const, card })),
    ...finished.sort((one, other) => (msOf(other.finishedAt) || 0) - (msOf(one.finishedAt) || 0)),
    ...rest.filter(({ id }) => !ended.has(id)).map((group) => ({ kind: quiet, group }) as const),
  ];
}

/** Today, for the groups: the time that a shared sky runs. */
export const RECENT: Day = 'recent';
export const recentDayOf =
  (now: number, windowHours: number) =>
  (instant: string): Day =>
    msOf(instant) >= now - windowHours * 3_600_000 ? RECENT : '';

/** The text in a group's row; undefined while its sky runs. */
export function groupTodayKey(entry: GroupTodayEntry) {
  if (entry.kind === 'running') return undefined;
  if (entry.kind === 'none') return 'coop.groups.noneToday';
  if (entry.kind === 'idle') return 'coop.group.none';
  if (entry.state === 'discovered') return 'coop.groups.lastDiscovered';
  return entry.state === 'failed' ? 'coop.groups.lastRanOut' : 'coop.groups.lastCalledOff';
}

/** How many milliseconds until a group may open its next sky; 0 is now. Undefined where nobody knows. */
export function groupNext(entry: GroupTodayEntry, now: number): number | undefined {
  if (entry.kind !== 'finished' || entry.freeAt === undefined) return undefined;
  if (entry.freeAt === null) return 0;
  const left = msOf(entry.freeAt) - now;
  return Number.isNaN(left) ? undefined : Math.max(0, left);
}
