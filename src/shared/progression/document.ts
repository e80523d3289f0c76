import type { Day } from '../days';

/** The kinds of experience, in the order in which they are shown. */
export const ASPECTS = ['mind', 'body', 'discipline', 'bond', 'social'] as const;
export type Aspect = (typeof ASPECTS)[number];
export type Aspects = Readonly<Record<Aspect, number>>;

/**
 * Counters that can be reduced, each with the twin that holds what was taken away. A reduction moves the amount from one
 * to the other, so their sum never falls and every device learns of it in a merge.
 */
export const TWINS = {
  totalFocusSeconds: 'totalFocusRemoved',
  sessionsCompleted: 'sessionsCompletedRemoved',
  /** Tasks and steps together. */
  tasksCompleted: 'tasksCompletedRemoved',
  /** Steps alone. */
  subtasksCompleted: 'subtasksCompletedRemoved',
  /** Fractional until a merge. */
  overallXp: 'overallXpRemoved',
  freezeBankSeconds: 'freezeBankRemovedSeconds',
} as const;

/** The same for the counters of one day. */
export const DAY_TWINS = {
  focusSeconds: 'focusRemovedSeconds',
  sessions: 'sessionsRemoved',
  /** The part of the focus that had no task when it was credited. */
  freeFocusSeconds: 'freeFocusRemovedSeconds',
  /** The part of the free focus that nobody has sorted onto a task yet. */
  unsortedFocusSeconds: 'unsortedFocusRemovedSeconds',
  completions: 'completionsRemoved',
} as const;

/** Counters that only grow: a merge takes the larger. */
export const GROWING = [
  'nudgesHonored',
  'waterCount',
  'activityMinutes',
  'socialMinutes',
  'sharedFocusSeconds',
  'commitmentsKept',
  /** The experience already paid for levels of the journey. */
  'journeyBondCredited',
  'plannedGetaways',
  'leavesReturned',
  'groupRoomSeconds',
  'cheersSent',
] as const;

export const DAY_GROWING = ['breakSeconds', 'sharedFocusSeconds', 'activityMinutes', 'socialMinutes'] as const;

type Twinned<T extends Readonly<Record<string, string>>> = Record<Extract<keyof T, string> | T[keyof T], number>;
type Counters = Twinned<typeof TWINS> & Record<(typeof GROWING)[number], number>;
type DayCounters = Twinned<typeof DAY_TWINS> & Record<(typeof DAY_GROWING)[number], number>;

/** The counts of one day. Every counter is there; `energy` is missing on days of other programs. */
export interface ProgressionDay extends DayCounters {
  /** 0 to 100, as it stood at `energyAt`. */
  energy?: number;
  energyAt?: number;
  /** Other programs of the account may count these in seconds. */
  activitySeconds?: number;
  socialSeconds?: number;
}

export type DaySet = Readonly<Record<Day, true>>;
/** Milliseconds since the epoch, by day. */
export type Stamps = Readonly<Record<string, number>>;

/** `since` is the Monday of the first week to which it applies. */
export interface RestSchedule {
  /** One or two different weekdays, in ascending order; 0 is Sunday. */
  readonly weekdays: readonly number[];
  readonly since?: Day;
}

export interface Leave {
  readonly from: Day;
  /** Null while nobody knows when it ends. */
  readonly to: Day | null;
  readonly note?: string;
  readonly editedAt: number;
}

/** How often a device saw this answer: day, kind of nudge, answer, device. */
export type NudgeDays = Readonly<Record<Day, Readonly<Record<string, Readonly<Record<string, Stamps>>>>>>;

/** The part of a user's progression that the devices of an account exchange. */
export interface SyncedProgression extends Counters {
  aspects: Aspects;
  aspectsRemoved: Aspects;
  days: Readonly<Record<Day, Readonly<ProgressionDay>>>;
  firstSeen: Day | null;
  lastFocusAt: number | null;
  /** When this device last turned to a new day, and which. */
  dayRolledAt: number | null;
  graceDay: Day | null;
  /** Days that a spent freeze keeps in the streak. */
  frozenDays: DaySet;
  restDays: DaySet;
  restSchedule: RestSchedule | null;
  /** When it was last set or removed; 0 when nobody noted it. */
  restScheduleAt: number;
  /** Rest days declared to be working days, since when, and when that was withdrawn. */
  restDaysOff: DaySet;
  restDaysOffAt: Stamps;
  restDaysOffRemoved: Stamps;
  /** Mondays of the weeks that were corrected after they had passed. */
  restWeekCorrected: DaySet;
  leaves: readonly Leave[];
  /** When a leave that began on this day was removed or moved away. */
  leavesRemoved: Stamps;
  /** Seconds of focus by the hour of the clock, "0" to "23". */
  hourly: Readonly<Record<string, number>>;
  nudgeDays: NudgeDays;
  /** Badge to the time of its unlocking, in ISO 8601. */
  achievements: Readonly<Record<string, string>>;
  /** Days and shared skies. Left out while empty: the service answers an empty map as a list. */
  finishedSkies?: Readonly<Record<string, true>>;
}
