import type { AchievementMetric } from '../../../shared/progression/achievements';
import { frozenNow } from '../bridge';
import type { ProgressionDocument } from '../document';
import type { Instant } from '../growth';
import { longestStreak } from '../streak';
import { declaredDates, timeOffDates } from '../timeOff/dates';

/** A finished sky: a day's own, or one shared with others. */
export const SKY_KEY = /^(?:\d{4}-\d{2}-\d{2}|coop:\d+)$/;

const minutes = (seconds: number): number => Math.floor(seconds / 60);

/** The values that badges are measured against. */
export function achievementMetrics(
  document: ProgressionDocument,
  instant: Instant,
): Readonly<Record<AchievementMetric, number>> {
  const { days } = document;
  const records = Object.values(days);
  return {
    focusMinutes: minutes(document.totalFocusSeconds),
    tasks: document.tasksCompleted,
    sessions: document.sessionsCompleted,
    streak: longestStreak(days, frozenNow(document, instant), declaredDates(document, instant.today)),
    water: document.waterCount,
    activityMinutes: document.activityMinutes,
    restMinutes: minutes(records.reduce((sum, { breakSeconds }) => sum + breakSeconds, 0)),
    socialMinutes: document.socialMinutes,
    sharedFocusMinutes: minutes(document.sharedFocusSeconds),
    groupRoomMinutes: minutes(document.groupRoomSeconds),
    commitmentsKept: document.commitmentsKept,
    daysTogether: records.length,
    skiesFinished: Object.keys(document.finishedSkies).filter((key) => SKY_KEY.test(key)).length,
    cheersSent: document.cheersSent,
    timeOffDays: timeOffDates(document, instant.today).size,
    plannedGetaways: document.plannedGetaways,
    leavesReturned: document.leavesReturned,
    founder: document.founder ? 1 : 0,
  };
}
