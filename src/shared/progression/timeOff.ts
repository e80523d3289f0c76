import type { Day } from '../days';
import type { RestSchedule } from './document';

export const MAX_REST_DAYS_PER_WEEK = 2;
/** How far back a leave can begin. */
export const TIME_OFF_REACH_MONTHS = 6;

export interface RestDay {
  date: Day;
  /** 0 is Sunday. */
  weekday: number;
  rest: boolean;
  editable: boolean;
  /** Why it cannot be a rest day. */
  blocked: 'activity' | 'leave' | null;
}

export interface RestWeek {
  /** A Monday. */
  weekStart: Day;
  kind: 'previous' | 'current';
  editable: boolean;
  days: RestDay[];
}

export type LeaveStatus = 'past' | 'active' | 'future';

export interface LeaveEntry {
  /** Names the leave in a change. */
  index: number;
  from: Day;
  to: Day | null;
  note?: string;
  status: LeaveStatus;
  locked: boolean;
  startLocked: boolean;
  deletable: boolean;
}

/** The named fields change, as far as the leave's status allows; an end of null opens the leave. */
export interface LeavePatch {
  from?: Day;
  to?: Day | null;
  note?: string;
}

/** The user's time off as pages see it. */
export interface TimeOffState {
  today: Day;
  restSchedule: RestSchedule | null;
  /** The previous week, then the current one. */
  weeks: RestWeek[];
  leaves: LeaveEntry[];
  timeOffDays: Day[];
  templatesPausedToday: boolean;
  templatesPausedTomorrow: boolean;
  lastFocusAt: number | null;
}
