import { addDays } from '../../shared/days';
import { ASPECTS, type Aspect } from '../../shared/progression/document';
import { titleOf } from '../../shared/progression/journey';
import {
  CHARTED_NUDGE_DAYS,
  type ChartedProgression,
  type EnergyNow,
  type GrowthTrack,
  type ProgressionView,
  type StreakToday,
  type YesterdaySummary,
} from '../../shared/progression/view';
import { own } from '../../shared/read';
import { frozenNow } from './bridge';
import { blankDay, type ProgressionDocument } from './document';
import { energyNow } from './energy';
import { graceBank } from './focus';
import type { FocusCap } from './focusCap';
import { streakFreeze } from './freezes';
import type { Instant } from './growth';
import { overallLevel, progressOf, trackLevel } from './levels';
import { currentStreak, isStreakDay, longestStreak, STREAK_MIN_SECONDS } from './streak';
import { declaredDates, isTimeOff } from './timeOff/dates';
import { streakNow } from './watch';

const TRACK_META: Readonly<Record<Aspect, { label: string; emoji: string }>> = {
  mind: { label: 'Mind', emoji: '\u{1F9E0}' },
  body: { label: 'Body', emoji: '\u{1F4AA}' },
  discipline: { label: 'Discipline', emoji: '\u{1F3AF}' },
  bond: { label: 'Bond', emoji: '\u2764\uFE0F' },
  social: { label: 'Social', emoji: '\u{1FAC2}' },
};

const todayOf = ({ days }: ProgressionDocument, { today }: Instant) => own(days, today) ?? blankDay();

const weeklyMinutes = ({ days }: ProgressionDocument, { today }: Instant): number => {
  const seconds = [0, 1, 2, 3, 4, 5, 6].map((back) => own(days, addDays(today, -back))?.focusSeconds ?? 0);
  return Math.round(seconds.reduce((sum, day) => sum + day, 0) / 60);
};

function track(key: Aspect, xp: number): GrowthTrack {
  const { into, span } = progressOf(xp);
  return { key, ...TRACK_META[key], active: true, level: trackLevel(xp), intoLevel: into, span };
}

export function progressionView(document: ProgressionDocument, instant: Instant, cap: FocusCap): ProgressionView {
  const { days } = document;
  const day = todayOf(document, instant);
  const level = overallLevel(document);
  const { title, rank } = titleOf(level);
  const { into, span } = progressOf(document.overallXp);
  const frozen = frozenNow(document, instant);
  const off = declaredDates(document, instant.today);
  const streakToday: StreakToday = {
    focusSeconds: day.focusSeconds,
    needSeconds: STREAK_MIN_SECONDS,
    // A declared day counts, whatever was done on it: no focus makes the streak longer.
    met: isStreakDay(days, instant.today, frozen) || off.has(instant.today),
    resting: isTimeOff(document, instant.today, instant.today),
  };
  return {
    tracks: ASPECTS.map((aspect) => track(aspect, document.aspects[aspect])),
    overallLevel: level,
    title,
    titleRank: rank,
    overallIntoLevel: into,
    overallSpan: span,
    streak: currentStreak(days, frozen, off, instant.today),
    longestStreak: longestStreak(days, frozen, off),
    totalFocusMinutes: Math.floor(document.totalFocusSeconds / 60),
    weeklyFocusMinutes: weeklyMinutes(document, instant),
    todayFocusMinutes: Math.floor(day.focusSeconds / 60),
    unsortedFocusSeconds: day.unsortedFocusSeconds,
    unsortedGrace: graceBank(document, instant),
    todayCompletions: day.completions,
    todaySessions: day.sessions,
    totalCompletions: document.tasksCompleted,
    totalSubtasks: document.subtasksCompleted,
    sessionsCompleted: document.sessionsCompleted,
    todayBreakSeconds: day.breakSeconds,
    nudgesHonored: document.nudgesHonored,
    daysTogether: Object.keys(days).length,
    ...energyNow(document, instant),
    focusMaxBlockMinutes: cap.maxBlockMinutes(),
    focusMaxBlockKnown: cap.maxBlockKnown(),
    streakFreeze: streakFreeze(document, frozen),
    streakToday,
  };
}

/** Null when nobody focused yesterday. */
export function yesterdaySummary(document: ProgressionDocument, instant: Instant): YesterdaySummary | null {
  const date = addDays(instant.today, -1);
  const day = own(document.days, date);
  if (!day?.sessions) return null;
  return {
    date,
    focusMinutes: Math.round(day.focusSeconds / 60),
    sessions: day.sessions,
    breaks: Math.round(day.breakSeconds / 60),
    streak: streakNow(document, instant),
  };
}

export function chartedProgression(document: ProgressionDocument, { today }: Instant): ChartedProgression {
  const { days, nudgeDays, hourly, totalFocusSeconds, activityMinutes, socialMinutes, restDays, leaves } = document;
  const since = addDays(today, 1 - CHARTED_NUDGE_DAYS);
  const charted = Object.entries(days).map(([day, { focusSeconds, breakSeconds }]) => [
    day,
    { focusSeconds, breakSeconds },
  ]);
  return {
    ...{ hourly, totalFocusSeconds, activityMinutes, socialMinutes, restDays, leaves },
    days: Object.fromEntries(charted),
    nudgeDays: Object.fromEntries(Object.entries(nudgeDays).filter(([day]) => day >= since)),
  };
}

/** The numbers from which the summary of the day is written. */
export interface DailySummaryStats extends EnergyNow {
  streak: number;
  todayMin: number;
  sessionsToday: number;
  weekMin: number;
  avgMin: number;
  /** 0 to 23; null before any focus. */
  busiestHour: number | null;
  lifetimeMin: number;
  level: number;
}

export function dailySummaryStats(document: ProgressionDocument, instant: Instant): DailySummaryStats {
  const day = todayOf(document, instant);
  const weekMin = weeklyMinutes(document, instant);
  return {
    streak: streakNow(document, instant),
    todayMin: Math.round(day.focusSeconds / 60),
    sessionsToday: day.sessions,
    weekMin,
    avgMin: Math.round(weekMin / 7),
    busiestHour: busiestHour(document.hourly),
    ...energyNow(document, instant),
    lifetimeMin: Math.floor(document.totalFocusSeconds / 60),
    level: overallLevel(document),
  };
}

/** Of two that are equal, the earlier. */
function busiestHour(hourly: ProgressionDocument['hourly']): number | null {
  let busiest: number | null = null;
  let most = 0;
  for (let hour = 0; hour < 24; hour += 1) {
    const seconds = own(hourly, String(hour)) ?? 0;
    if (seconds > most) {
      busiest = hour;
      most = seconds;
    }
  }
  return busiest;
}
