import { addDays, type Day, today } from '../../../shared/days';
import { PRIVACY_CONTEXTS, type PrivacyAttr, type PrivacyMatrix } from '../../../shared/privacy';
import type { AchievementStatus } from '../../../shared/progression/achievements';
import type { ChartedProgression, GrowthTrack, ProgressionView } from '../../../shared/progression/view';
import { isRecord, type Json, map } from '../../../shared/read';
import type { Tovrin } from './index';
import { itemTitle } from './settlement';
import { findItem } from './taskList';
import { sessionHere } from './withWhom';

/** So many days of focus and of breaks are told. */
const DAYS = 365;

/**
 * The profile that the service gets of the user, for others to see: it shows each of them the part that `privacy`
 * allows. Long parts that nobody may see are left out. Nothing, while it is not known who may see what.
 */
export async function gatherProfile(get: () => Tovrin): Promise<Json | undefined> {
  const { prefs, progression: growth } = window.api;
  const stored = (await prefs.get()).privacy;
  const { privacy } = get();
  if (!privacy) return undefined;
  // The user has not agreed to facts that an older version did not ask about.
  const isAsked = (attr: string) => !isRecord(stored) || attr in stored;
  const isShared = (attr: PrivacyAttr) => isAsked(attr) && PRIVACY_CONTEXTS.some((context) => privacy[attr][context]);
  const [badges, past] = await Promise.all([
    isShared('achievements') && growth.getAchievements(),
    isShared('charts') && growth.getCharted().catch(() => undefined),
  ]);
  const state = get();
  // The new choice sends a profile of its own, which this one must not follow.
  if (state.privacy !== privacy) return undefined;
  return {
    ...shares(privacy),
    ...standing(state.progression),
    ...activity(state, isShared('working')),
    ...(badges ? earned(badges) : { achievements: [] }),
    ...levels(isShared('growth') ? state.progression?.tracks : undefined),
    ...(past !== false && charts(past, addDays(today(state.tz), -DAYS))),
    privacy: Object.fromEntries(Object.entries(privacy).filter(([attr]) => isAsked(attr))),
  };
}

const shares = ({ level, streak, growth, working }: PrivacyMatrix) => ({
  share_level: level.friends,
  share_streak: streak.friends,
  share_minutes: growth.friends,
  share_task: working.friends,
});

function standing(view: ProgressionView | null) {
  if (!view) return { level: 1, streak: 0, weekly_minutes: 0 };
  return {
    level: Math.max(1, view.overallLevel),
    streak: view.streak,
    weekly_minutes: view.weeklyFocusMinutes,
    stats: {
      title: view.title,
      rank: view.titleRank,
      into: view.overallIntoLevel,
      span: view.overallSpan,
      currentStreak: view.streak,
      longestStreak: view.longestStreak,
      focusMinutes: view.totalFocusMinutes,
      sessions: view.sessionsCompleted,
      tasksDone: Math.max(0, view.totalCompletions - view.totalSubtasks),
      subtasksDone: view.totalSubtasks,
      daysTogether: view.daysTogether,
    },
  };
}

function activity(state: Tovrin, showsTask: boolean) {
  // The device at which they focus tells it.
  if (isBusyAtAnother(state)) return {};
  return { focusing: isFocusing(state), current_task: (showsTask && workingTitle(state)) || null };
}

const isFocusing = (state: Tovrin): boolean => state.timer?.kind === 'focus' || sessionHere(state) !== undefined;

/** The title that the user works on now; undefined while they do not focus, or focus on nothing in particular. */
export function workingTitle(state: Tovrin): string | undefined {
  const item = isFocusing(state) ? findItem(state.tasks, state.activeId) : undefined;
  return item && itemTitle(item);
}

/** The user is in the middle of something at another device, and of nothing here. */
export const isBusyAtAnother = ({ timer, lockedByOther }: Pick<Tovrin, 'timer' | 'lockedByOther'>): boolean =>
  lockedByOther && !timer?.kind;

const earned = (badges: readonly AchievementStatus[]) => ({
  achievements: badges.filter(({ unlocked }) => unlocked).map(({ id }) => id),
  metric_values: Object.fromEntries(badges.map(({ metric, current }) => [metric, current])),
});

function levels(tracks: readonly GrowthTrack[] = []) {
  const percent = ({ active, intoLevel, span }: GrowthTrack) => {
    if (!active) return 0;
    return span > 0 ? Math.round((intoLevel / span) * 100) : 100;
  };
  return {
    tracks: Object.fromEntries(tracks.map(({ key, active, level }) => [key, active ? level : 0])),
    track_progress: Object.fromEntries(tracks.map((track) => [track.key, percent(track)])),
  };
}

/** Whole minutes; days and hours without any are left out. */
function charts(past: ChartedProgression | undefined, since: Day) {
  const minutes = (seconds: unknown) => Math.round(Number(seconds) / 60) || undefined;
  const recent = (counter: 'focusSeconds' | 'breakSeconds') =>
    map(past?.days, (day, date) =>
      date >= since ? minutes((day as ChartedProgression['days'][Day])[counter]) : undefined,
    );
  return {
    daily_focus: recent('focusSeconds'),
    daily_break: recent('breakSeconds'),
    hourly_focus: map(past?.hourly, minutes),
  };
}
