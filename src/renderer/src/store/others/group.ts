import { count, flag, type Id, isRecord, type Json, readId, text, word } from '../../../../shared/read';

/** The service's records of study groups. It owns them: pages show them, and never change one. */

export const PERIODS = ['daily', 'weekly', 'monthly'] as const;
export type Period = (typeof PERIODS)[number];

/** Calm and cooperative, or with a leaderboard and numbers for each member. */
export type GroupMode = 'chill' | 'hardcore';
export type Visibility = 'private' | 'public';

/** How a group presents itself, in a list and inside. */
export interface GroupFace {
  readonly id: Id;
  readonly name: string;
  /** The name of an icon, and that of its colour. */
  readonly icon?: string;
  readonly iconColor?: string;
  readonly mode: GroupMode;
  readonly visibility: Visibility;
  /** Where a public group is listed: "global", a continent or a country. */
  readonly region: string;
  /** Members at this moment, the user among them. */
  readonly online: number;
}

/** A group as a row of a list. Focus is in minutes. */
export interface Group extends GroupFace {
  readonly members: number;
  /** Most members that it may have. */
  readonly cap: number;
  readonly focusing: number;
  /** Whether the user is counted in `online` and `focusing`. */
  readonly selfOnline: boolean;
  readonly selfFocusing: boolean;
  /** 0 without a goal. */
  readonly goalDaily: number;
  readonly goalWeekly: number;
  readonly goalMonthly: number;
  readonly currentDaily: number;
  readonly currentWeekly: number;
  readonly currentMonthly: number;
  readonly avgDailyMinutes: number;
  readonly createdAt?: string;
  /** Somebody focuses in one of its sessions. */
  readonly roomActive: boolean;
  /** Of a public group: the user is in it. */
  readonly isMember: boolean;
  readonly isOwner: boolean;
}

export const isSet = (value: unknown): boolean => flag(value) === true;

export function readFace(said: Json): GroupFace | undefined {
  const id = readId(said.id);
  if (id === undefined) return undefined;
  return {
    id,
    name: text(said.name),
    icon: word(said.icon),
    iconColor: word(said.iconColor),
    mode: said.mode === 'chill' ? 'chill' : 'hardcore',
    visibility: said.visibility === 'public' ? 'public' : 'private',
    region: text(said.region, 'global'),
    online: count(said.online),
  };
}

export function readGroup(value: unknown): Group | undefined {
  const face = isRecord(value) && readFace(value);
  if (!face) return undefined;
  return {
    ...face,
    members: count(value.members),
    cap: count(value.cap),
    focusing: count(value.focusing),
    selfOnline: isSet(value.selfOnline),
    selfFocusing: isSet(value.selfFocusing),
    goalDaily: count(value.goalDaily),
    goalWeekly: count(value.goalWeekly),
    goalMonthly: count(value.goalMonthly),
    currentDaily: count(value.currentDaily),
    currentWeekly: count(value.currentWeekly),
    currentMonthly: count(value.currentMonthly),
    avgDailyMinutes: count(value.avgDailyMinutes),
    createdAt: word(value.createdAt),
    roomActive: isSet(value.roomActive),
    isMember: isSet(value.isMember),
    isOwner: isSet(value.isOwner),
  };
}

/** Members other than the user. */
export function othersCounted(group: Group | undefined): { online: number; focusing: number } {
  const others = (count = 0, self = false) => Math.max(0, count - Number(self));
  return {
    online: others(group?.online, group?.selfOnline),
    focusing: others(group?.focusing, group?.selfFocusing),
  };
}

/** The look of a mode. */
export const modeView = (mode: GroupMode) => {
  const chill = mode === 'chill';
  return { chill, leaderboard: !chill, memberNumbers: !chill, contributions: !chill, allHandsStreak: !chill };
};
