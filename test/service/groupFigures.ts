import { addDays, type Day, today } from '../../src/shared/days';
import { daysFrom, type Group, groupMinutes, minutesOf, minutesOn, mondayOf, periodsReached } from './group';
import type { Person } from './people';

/** What each member who does not rest owes the group's daily target. */
const TARGET_MINUTES = 5;

type Ladder = [category: string, unit: string, rungs: Record<string, number>];

const LADDERS: Ladder[] = [
  ['focus', 'bool', { firstFocus: 1 }],
  [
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
  ],
  ['streak', 'days', { onARoll: 3, weekWarriors: 7, gStreak14: 14, relentless: 30, gStreak60: 60, centurion: 100 }],
  ['days', 'days', { gDays10: 10, regulars: 30, gDays60: 60, devoted: 100, gDays200: 200, gDays365: 365 }],
  [
    'goals',
    'goalDays',
    { gGoalDays1: 1, gGoalDays7: 7, gGoalDays30: 30, gGoalDays90: 90, gGoalDays180: 180, gGoalDays365: 365 },
  ],
  ['skies', 'expeditions', { gSky1: 1, gSky3: 3, gSky7: 7, gSky15: 15, gSky30: 30, gSky50: 50, gSky100: 100 }],
  ['everyone', 'days', { allHands: 1, inSync: 5, allIn: 15, gAllHands30: 30, gAllHands60: 60 }],
];

const daysOf = ({ members }: Group): Day[] =>
  [...new Set([...members.values()].flatMap(({ focus }) => [...focus.keys()]))].sort();

/** Runs of days that hold; the current one may still be going on today. */
function streak(days: readonly Day[]): { current: number; longest: number } {
  let longest = 0;
  let run = 0;
  let last: Day | null = null;
  for (const day of days) {
    run = last && addDays(last, 1) === day ? run + 1 : 1;
    longest = Math.max(longest, run);
    last = day;
  }
  return { current: last && last >= addDays(today(), -1) ? run : 0, longest };
}

const onTarget = (group: Group) =>
  daysOf(group).filter((day) => minutesOn(group, day) >= TARGET_MINUTES * group.members.size);
const withEveryone = (group: Group) =>
  daysOf(group).filter((day) => [...group.members.values()].every(({ focus }) => focus.get(day)));

export function chartsOf(group: Group, nameOf: (person: Person) => string) {
  const hardcore = group.mode === 'hardcore';
  return {
    daily: Object.fromEntries(daysOf(group).map((day) => [day, minutesOn(group, day)])),
    hourly: group.hours.map((seconds) => Math.round(seconds / 60)),
    totalStreak: streak(onTarget(group)),
    allStreak: streak(withEveryone(group)),
    totalTodayMinutes: groupMinutes(group, 'daily'),
    totalTargetToday: TARGET_MINUTES * group.members.size,
    contributions: hardcore
      ? [...group.members].map(([person, member]) => ({ name: nameOf(person), minutes: minutesOf(member) }))
      : [],
  };
}

/** Every badge of a group, with how far it has come. */
export function hallOf(group: Group, expeditions: number) {
  const hours = groupMinutes(group) / 60 / group.members.size;
  const values: Record<string, number> = {
    focus: Math.round(hours * 10) / 10,
    streak: streak(onTarget(group)).longest,
    days: onTarget(group).length,
    goals: periodsReached(group, 'daily') + 7 * periodsReached(group, 'weekly'),
    skies: expeditions,
    everyone: group.members.size > 1 ? withEveryone(group).length : 0,
  };
  const tiers = new Map<string, number>();
  const badges = LADDERS.flatMap(([category, unit, rungs]) =>
    Object.entries(rungs).map(([id, target]) => {
      const tier = (tiers.get(category) ?? 0) + 1;
      tiers.set(category, tier);
      const current = unit === 'bool' ? Number(groupMinutes(group) > 0) : (values[category] ?? 0);
      const earned = current >= target;
      const noGoal = category === 'goals' && !Object.values(group.goals).some(Boolean);
      return {
        id,
        category,
        tier,
        unit,
        current,
        target,
        progress: Math.min(1, current / target),
        state: earned ? 'earned' : noGoal ? 'noGoal' : 'locked',
        earnedOn: earned ? (daysOf(group).at(-1) ?? today()) : null,
        membersAtUnlock: earned ? group.members.size : null,
        contributorsAtUnlock: earned ? group.members.size : null,
      };
    }),
  );
  const categories = [...tiers.keys()].map((id) => ({ id }));
  return { revision: '1', memberCount: group.members.size, categories, badges };
}

/** The week of a group that begins on this day, as one of its members sees it. */
export function weekOf(group: Group, person: Person, asked: Day | null) {
  const weekStart = mondayOf(asked ?? today());
  const member = group.members.get(person);
  const days = daysFrom(weekStart, addDays(weekStart, 7));
  const daily = days.map((date) => ({
    date,
    minutes: minutesOn(group, date),
    mine: Math.round((member?.focus.get(date) ?? 0) / 60),
  }));
  const totalMinutes = groupMinutes(group, 'weekly', weekStart);
  const myMinutes = member ? minutesOf(member, 'weekly', weekStart) : 0;
  const { weekly: goal, daily: goalDailyMinutes } = group.goals;
  const { weekly, daily: dailyMinutes, week } = member?.commitment ?? { weekly: null, daily: null, week: null };
  return {
    weekStart,
    weekEnd: days.at(-1),
    summary: totalMinutes ? [`${group.name} focused for ${totalMinutes} minutes.`] : null,
    totalMinutes,
    myMinutes,
    daily,
    goalWeeklyMinutes: goal,
    goalWeeklyReached: goal !== null && totalMinutes >= goal,
    goalDailyMinutes,
    myCommitment:
      week === weekStart
        ? { weeklyMinutes: weekly, weeklyReached: weekly !== null && myMinutes >= weekly, dailyMinutes }
        : null,
    badges: [],
  };
}
