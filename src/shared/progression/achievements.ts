/** The badges. Their names are the texts `achv.<id>`, their goals `hall.goal.<metric>`. */
export type AchievementCategory =
  | 'focus'
  | 'tasks'
  | 'sessions'
  | 'streak'
  | 'hydration'
  | 'move'
  | 'rest'
  | 'social'
  | 'friends'
  | 'groups'
  | 'commitment'
  | 'bond'
  | 'skies'
  | 'cheers'
  | 'timeoff'
  | 'founder';

/** The figure on which a badge is earned. */
export type AchievementMetric =
  | 'focusMinutes'
  | 'tasks'
  | 'sessions'
  | 'streak'
  | 'water'
  | 'activityMinutes'
  | 'restMinutes'
  | 'socialMinutes'
  | 'sharedFocusMinutes'
  | 'groupRoomMinutes'
  | 'commitmentsKept'
  | 'daysTogether'
  | 'skiesFinished'
  | 'cheersSent'
  | 'timeOffDays'
  | 'plannedGetaways'
  | 'leavesReturned'
  | 'founder';

export interface Achievement {
  readonly id: string;
  readonly category: AchievementCategory;
  readonly metric: AchievementMetric;
  /** Earned while the metric is at least this. */
  readonly threshold: number;
}

/** A badge and how far the user has come. */
export interface AchievementStatus extends Achievement {
  current: number;
  unlocked: boolean;
  /** ISO 8601. */
  unlockedAt: string | null;
}

/**
 * A ladder of badges, from the thresholds of number 1, 2 … A number is only a name: some ladders were filled up later, so
 * the next step can have any.
 */
const ladder = (
  category: AchievementCategory,
  metric: AchievementMetric,
  name: string,
  thresholds: readonly number[],
): Achievement[] =>
  thresholds
    .map((threshold, at) => ({ id: `${name}${at + 1}`, category, metric, threshold }))
    .sort((a, b) => a.threshold - b.threshold);

/** In the order in which they are shown, and told when several are earned at once. */
export const ACHIEVEMENTS: readonly Achievement[] = [
  ...ladder('focus', 'focusMinutes', 'focus', [30, 7750, 12750, 18000, 23000, 2600, 5200, 10250, 15500, 20500]),
  ...ladder('tasks', 'tasks', 'tasks', [1, 275, 550, 675, 1225, 140, 410, 825, 950, 1100]),
  ...ladder('sessions', 'sessions', 'sessions', [1, 185, 370, 550, 825, 90, 275, 460, 650, 725]),
  ...ladder('streak', 'streak', 'streak', [3, 16, 22, 35, 60, 9, 28, 41, 47, 54]),
  ...ladder('hydration', 'water', 'water', [1, 275, 550, 675, 1225, 140, 410, 825, 950, 1100]),
  ...ladder('move', 'activityMinutes', 'move', [5, 850, 1650, 2900, 3800, 420, 1250, 2100, 2500, 3300]),
  ...ladder('rest', 'restMinutes', 'rest', [5, 850, 1700, 2550, 3800, 430, 1275, 2150, 3000, 3400]),
  ...ladder('social', 'socialMinutes', 'social', [15, 1700, 3400, 5100, 7750, 875, 2550, 4300, 6000, 6750]),
  ...ladder('friends', 'sharedFocusMinutes', 'friends', [15, 1125, 2200, 3300, 5000, 560, 1650, 2750, 3900, 4400]),
  ...ladder('groups', 'groupRoomMinutes', 'groups', [15, 560, 1125, 1650, 2200, 2750, 3300, 3900, 4400, 5000]),
  ...ladder('commitment', 'commitmentsKept', 'commitment', [1, 4, 8, 13, 20, 28, 38, 50, 65, 85]),
  ...ladder('bond', 'daysTogether', 'bond', [1, 45, 90, 135, 200, 23, 65, 110, 155, 180]),
  ...ladder('skies', 'skiesFinished', 'skies', [1, 3, 6, 10, 15, 21, 28, 36, 45, 55]),
  ...ladder('cheers', 'cheersSent', 'cheers', [1, 10, 25, 50, 80, 120, 170, 230, 300, 400]),
  { id: 'timeoff1', category: 'timeoff', metric: 'timeOffDays', threshold: 1 },
  { id: 'timeoff2', category: 'timeoff', metric: 'plannedGetaways', threshold: 1 },
  { id: 'timeoff3', category: 'timeoff', metric: 'leavesReturned', threshold: 1 },
  { id: 'timeoff4', category: 'timeoff', metric: 'leavesReturned', threshold: 3 },
  { id: 'founding-tester', category: 'founder', metric: 'founder', threshold: 1 },
];
