/** The badges that study groups earn. The service computes them; the texts are `groups.ach.<id>.title` and `.rule`. */
export type GroupCategory = 'focus' | 'streak' | 'days' | 'goals' | 'skies' | 'everyone';

/** The unit in which a badge counts; `bool` is reached or not. */
type GroupUnit = 'bool' | 'hoursPerMember' | 'days' | 'goalDays' | 'expeditions';

export interface GroupBadgeDef {
  readonly id: string;
  readonly category: GroupCategory;
  /** Its place on the ladder of its category, from 1 on. */
  readonly tier: number;
  readonly unit: GroupUnit;
  readonly target: number;
}

const ladder = (
  category: GroupCategory,
  unit: GroupUnit,
  rungs: Readonly<Record<string, number>>,
  below = 0,
): GroupBadgeDef[] =>
  Object.entries(rungs).map(([id, target], at) => ({ id, category, tier: below + at + 1, unit, target }));

export const GROUP_BADGES: readonly GroupBadgeDef[] = [
  ...ladder('focus', 'bool', { firstFocus: 1 }),
  ...ladder(
    'focus',
    'hoursPerMember',
    {
      warmingUp: 1,
      findingRhythm: 5,
      gFocusH10: 10,
      committed: 25,
      powerhouse: 50,
      unstoppable: 100,
      gFocusH200: 200,
    },
    1,
  ),
  ...ladder('streak', 'days', {
    onARoll: 3,
    weekWarriors: 7,
    gStreak14: 14,
    relentless: 30,
    gStreak60: 60,
    centurion: 100,
  }),
  ...ladder('days', 'days', { gDays10: 10, regulars: 30, gDays60: 60, devoted: 100, gDays200: 200, gDays365: 365 }),
  ...ladder('goals', 'goalDays', {
    gGoalDays1: 1,
    gGoalDays7: 7,
    gGoalDays30: 30,
    gGoalDays90: 90,
    gGoalDays180: 180,
    gGoalDays365: 365,
  }),
  ...ladder('skies', 'expeditions', {
    gSky1: 1,
    gSky3: 3,
    gSky7: 7,
    gSky15: 15,
    gSky30: 30,
    gSky50: 50,
    gSky100: 100,
  }),
  ...ladder('everyone', 'days', { allHands: 1, inSync: 5, allIn: 15, gAllHands30: 30, gAllHands60: 60 }),
];
