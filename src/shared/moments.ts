import { own } from './read';

/** The kinds of moment, and the family of each: a varied day fills its sky from many families. */
export const MOMENT_FAMILY = {
  showUp: 'showUp',
  focusTask: 'focus',
  focusFree: 'focus',
  focusGroup: 'focusGroup',
  coFocus: 'coFocus',
  breakTaken: 'break',
  breakLogged: 'break',
  activity: 'activity',
  social: 'social',
  taskDone: 'task',
  subtaskDone: 'task',
  cheerSent: 'cheer',
  cheerReceived: 'cheer',
  nudgeWater: 'wellbeing',
  nudgePosture: 'wellbeing',
  nudgeEyeRest: 'wellbeing',
  nudgeBreathing: 'wellbeing',
  nudgeStandUp: 'wellbeing',
  levelUp: 'celebration',
  aspectMilestone: 'celebration',
  achievement: 'celebration',
  energyFull: 'energy',
} as const;

export type MomentType = keyof typeof MOMENT_FAMILY;
export type MomentFamily = (typeof MOMENT_FAMILY)[MomentType];

/** Each kind of moment has the details that it needs. */
export interface MomentMeta {
  minutes?: number;
  taskTitle?: string;
  taskId?: string;
  aspect?: string;
  level?: number;
  achievementId?: string;
  friendName?: string;
  groupName?: string;
}

/** A small event that the user lived; it lights a dot of the day's sky. */
export interface Moment {
  readonly id: string;
  /** When it happened, in milliseconds since the epoch. */
  readonly ts: number;
  /** A `MomentType`, or one that another version of the program knows. */
  readonly type: string;
  /** One of `MOMENT_PALETTE`, for good. */
  readonly color: string;
  readonly meta?: MomentMeta;
}

export interface MomentInput {
  type: MomentType;
  /** A fixed id keeps the same event from being logged twice; a random one without it. */
  id?: string;
  /** Now, unless given. */
  ts?: number;
  meta?: MomentMeta;
}

export const MOMENT_PALETTE = [
  '#7c83ff',
  '#818cf8',
  '#38bdf8',
  '#7dd3fc',
  '#22d3ee',
  '#2dd4bf',
  '#4ade80',
  '#86efac',
  '#a3e635',
  '#fbbf24',
  '#ff9f43',
  '#fed7aa',
  '#fca5a5',
  '#fb7185',
  '#fb6f92',
  '#f0abfc',
  '#a855f7',
  '#c4b5fd',
  '#f0dcae',
  '#ff5d73',
] as const;

export const momentFamily = (type: string): MomentFamily => own<MomentFamily>(MOMENT_FAMILY, type) ?? 'focus';

/** FNV-1a over the text's 16-bit units, as an unsigned 32-bit number. Devices compare what they make of it. */
export function hashSeed(text: string): number {
  let hash = 2166136261;
  for (let at = 0; at < text.length; at += 1) hash = Math.imul(hash ^ text.charCodeAt(at), 16777619);
  return hash >>> 0;
}

export const momentDotColor = (seed: string): string =>
  MOMENT_PALETTE[hashSeed(seed) % MOMENT_PALETTE.length] as string;
