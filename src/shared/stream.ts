import type { PetLook } from './pet/look';
import type { TimerKind } from './timer';

/** The user's stream: the picture for streaming software, the plan, chat and Twitch. */

/** The blocks that the user wants to stream. Its minutes are shown, never enforced. */
export interface StreamPlan {
  blocks: number;
  focus: number;
  brk: number;
  /** In milliseconds. */
  startedAt: number;
  /** Periods of focus since then, also past the last block. */
  done: number;
}

/**
 * Where the plan stands, as others are told: the block under way, of how many, and the minutes of each. In a break, and while
 * nothing runs, it is the block just finished.
 */
export function planPlace(plan: StreamPlan | null, kind: TimerKind | null) {
  if (!plan || plan.blocks < 1) return null;
  const { blocks, done, focus, brk } = plan;
  return { n: Math.min(blocks, kind === 'focus' ? done + 1 : Math.max(1, done)), total: blocks, focus, brk };
}

export const OVERLAY_LAYOUTS = ['pet', 'pet-timer', 'bar', 'group'] as const;
export type OverlayLayout = (typeof OVERLAY_LAYOUTS)[number];

export interface OverlayStatus {
  enabled: boolean;
  running: boolean;
  port: number;
  /** Why it does not run. */
  error: 'in-use' | 'failed' | null;
  urls: Record<OverlayLayout, string>;
  /** How many places show it now. */
  viewers: number;
  plan: StreamPlan | null;
}

const OVERLAY_REACT_KINDS = ['follow', 'sub', 'gift', 'raid', 'bits', 'cheer'] as const;
export type ReactKind = (typeof OVERLAY_REACT_KINDS)[number];

export interface OverlayMember {
  /** Stays the same for one person. */
  k: number;
  look: PetLook | null;
  name: string | null;
}

/** The people in the user's room, and their progress together. */
export interface OverlayRoomScene {
  members: readonly OverlayMember[];
  /** How many are there beside these. */
  more: number;
  count: number;
  /** In minutes. */
  goal: { current: number; goal: number } | null;
  sky: { stars: number } | null;
  stage: 'room' | 'list';
}

/** A page's part of the picture; the room is in it only while somebody looks. */
export interface OverlayScene extends Partial<OverlayRoomScene> {
  look: PetLook;
  room: { name: string; count: number } | null;
}

/** All that the picture is drawn from: each one is whole. */
export interface OverlayPayload extends OverlayRoomScene {
  /** Of the labels. */
  lang: string;
  kind: TimerKind | null;
  remaining: number;
  total: number;
  running: boolean;
  labels: Record<'kind' | 'plan' | 'room' | 'focusing' | 'goal' | 'stars', string | null>;
  look: PetLook | null;
  /** `seq` grows with each. */
  react: { kind: ReactKind; seq: number } | null;
}

/** The chat commands, which the user's own bot answers with what the service knows. */
export interface StreamProfile {
  enabled: boolean;
  handle?: string | null;
  groupId: number | null;
  groups: readonly { id: number; name: string }[];
  /** By bot, then by command: the line that sets it up. */
  commands: Readonly<Record<string, Readonly<Record<string, string>>>>;
}

export const TWITCH_SWITCH_DEFAULTS = {
  chatFocus: true,
  chatBreak: true,
  markers: true,
  reacts: true,
  rewardCheer: false,
  rewardSoundscape: false,
  rewardHat: false,
};
export type TwitchSwitch = keyof typeof TWITCH_SWITCH_DEFAULTS;
export type TwitchSwitches = Record<TwitchSwitch, boolean>;

export const REWARD_KEYS = ['cheer', 'soundscape', 'hat'] as const;
export type RewardKey = (typeof REWARD_KEYS)[number];

export interface TwitchStatus {
  signedIn: boolean;
  /** The service offers it. */
  ready: boolean;
  linked: boolean;
  login: string | null;
  botReady: boolean;
  /** The channel has to be linked again. */
  broken: boolean;
  /** The user is in the browser to link it. */
  connecting: boolean;
  listening: boolean;
  live: boolean;
  switches: TwitchSwitches;
  pointsError: Partial<Record<RewardKey, 'needs-affiliate' | 'failed'>>;
  /** Why the last linking or unlinking failed. */
  error: string | null;
  /** Twitch held back what the bot posted last. */
  botHeld: boolean;
}

/** A wish on which a viewer has spent points, to be carried out by the main window. */
export interface TwitchRedemption {
  id: string;
  reward: Exclude<RewardKey, 'cheer'>;
  input: string;
}
