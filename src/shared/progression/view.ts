import type { Day } from '../days';
import type { Aspect, ProgressionDay, SyncedProgression } from './document';

export interface GrowthTrack {
  key: Aspect;
  label: string;
  emoji: string;
  active: boolean;
  /** 0 until there is any experience. */
  level: number;
  intoLevel: number;
  span: number;
}

/** Yesterday's unsorted focus, while it can still be sorted. */
export interface UnsortedGrace {
  day: Day;
  seconds: number;
  expiresAt: number;
}

export interface StreakFreeze {
  available: number;
  max: number;
  bankSeconds: number;
  /** The bank that earns the next freeze; null while no more can be had. */
  nextThreshold: number | null;
  progressPct: number;
}

export interface StreakToday {
  focusSeconds: number;
  needSeconds: number;
  met: boolean;
  resting: boolean;
}

/** From these a page keeps the battery moving between two views. */
export interface EnergyNow {
  /** 0 to 100, whole. */
  energy: number;
  energyAt: number;
  energyIdlePerMin: number;
  energyBusySince: number | null;
}

/** The user's progression as pages see it. */
export interface ProgressionView extends EnergyNow {
  tracks: GrowthTrack[];
  overallLevel: number;
  /** 1 to 11. */
  title: number;
  titleRank: number;
  overallIntoLevel: number;
  overallSpan: number;
  streak: number;
  longestStreak: number;
  totalFocusMinutes: number;
  weeklyFocusMinutes: number;
  todayFocusMinutes: number;
  unsortedFocusSeconds: number;
  unsortedGrace: UnsortedGrace | null;
  todayCompletions: number;
  todaySessions: number;
  totalCompletions: number;
  totalSubtasks: number;
  sessionsCompleted: number;
  /** These two show only in charts and badges. With them a page sees that there is something for other devices to hear. */
  todayBreakSeconds: number;
  nudgesHonored: number;
  daysTogether: number;
  focusMaxBlockMinutes: number;
  /** False while the service has named no limit: then the one above is the usual one. */
  focusMaxBlockKnown: boolean;
  streakFreeze: StreakFreeze;
  streakToday: StreakToday;
}

/** Today's focus has made the streak longer. */
export interface StreakMoment {
  /** Whose streak: the user's folder. */
  scope: string;
  date: Day;
  streak: number;
}

export interface StreakNow extends StreakMoment {
  /** Today counts already. */
  met: boolean;
}

export interface YesterdaySummary {
  date: Day;
  focusMinutes: number;
  sessions: number;
  /** Minutes. */
  breaks: number;
  streak: number;
}

/** So far back go the charts of what the user makes of nudges, with today. */
export const CHARTED_NUDGE_DAYS = 30;

/**
 * The part of the progression from which charts are drawn. With ten years of days, the whole would take long to hand
 * over.
 */
export interface ChartedProgression
  extends Pick<
    SyncedProgression,
    | 'hourly'
    | 'totalFocusSeconds'
    | 'activityMinutes'
    | 'socialMinutes'
    | 'restDays'
    | 'leaves'
    /** Of the last days alone. */
    | 'nudgeDays'
  > {
  days: Readonly<Record<Day, Readonly<Pick<ProgressionDay, 'focusSeconds' | 'breakSeconds'>>>>;
}
