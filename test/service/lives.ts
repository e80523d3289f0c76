/*
 * Builds one fixed profile record for somebody with a long history, dated back from the current
 * day. A list of 365 days drives a focus pattern, and the total minutes, the daily focus and the
 * daily breaks are all worked out from it, so they fit together. Most other numbers are written
 * out by hand, and the achievements follow from the metric values.
 */
import { aSky } from '../../src/renderer/src/testing/skies';
import { addDays, today } from '../../src/shared/days';
import { ACHIEVEMENTS } from '../../src/shared/progression/achievements';
import type { Json } from '../../src/shared/read';

/** The profile of somebody who has focused on most days of a year, as their program tells it. */
export function livedProfile(): Json {
  const day = today();
  const days = Array.from({ length: 365 }, (_, ago) => ({ date: addDays(day, -ago), at: 365 - ago }));
  // Today has `at` 365, which passes both tests (365 % 7 is 1, 365 % 31 is 24) and gives 25 * (1 +
  // 5) = 150 minutes. A day that fails a test gives 0, and byDay leaves it out instead of listing
  // a zero.
  const minutes = (at: number) => (at % 7 < 5 && at % 31 > 3 ? 25 * (1 + ((at * 7) % 6)) : 0);
  const byDay = (share: number) =>
    Object.fromEntries(days.flatMap(({ date, at }) => (minutes(at) ? [[date, Math.round(minutes(at) * share)]] : [])));
  // The position is the hour of the day: the 80 at position 10 becomes 3200 in hourly_focus.
  const hours = [0, 0, 0, 0, 0, 0, 0, 9, 40, 72, 80, 51, 14, 20, 47, 44, 28, 12, 6, 18, 31, 16, 3, 0];
  const focusMinutes = days.reduce((sum, { at }) => sum + minutes(at), 0);
  const metric_values = {
    focusMinutes,
    tasks: 310,
    sessions: 903,
    streak: 58,
    water: 96,
    activityMinutes: 640,
    restMinutes: 2900,
    sharedFocusMinutes: 1110,
    daysTogether: 487,
    skiesFinished: 24,
    cheersSent: 27,
  };
  return {
    level: 27,
    streak: 23,
    weekly_minutes: 640,
    focusing: false,
    current_task: null,
    stats: {
      title: 3,
      rank: 7,
      into: 640,
      span: 1000,
      currentStreak: 23,
      longestStreak: 58,
      focusMinutes,
      sessions: 903,
      tasksDone: 640,
      subtasksDone: 1122,
      daysTogether: 487,
    },
    tracks: { mind: 11, body: 4, discipline: 9, bond: 7, social: 8 },
    track_progress: { mind: 40, body: 72, discipline: 18, bond: 55, social: 86 },
    achievements: ACHIEVEMENTS.filter(
      ({ metric, threshold }) => threshold <= ((metric_values as Record<string, number>)[metric] ?? 0),
    ).map(({ id }) => id),
    metric_values,
    daily_focus: byDay(1),
    daily_break: byDay(0.2),
    // Their skies are there too; a program sends those by itself.
    gallery: [24, 9, 24, 16, 24, 24, 24, 5, 24, 24, 12, 24, 24, 24].map((lit, ago) =>
      aSky(addDays(day, -1 - ago * 3), lit, { shapeId: 'The Fox', profileHidden: false }),
    ),
    hourly_focus: Object.fromEntries(hours.map((share, hour) => [hour, share * 40])),
  };
}
