/*
 * Works out what a group sees of its focus: its charts, its hall of badges and one week as a
 * member sees it. Everything is computed anew from the seconds that members hold by day, and
 * nothing is stored. The days with focus are gathered in order, filtered by a condition and then
 * counted or joined into streaks. Past days are judged by the present members, so somebody joining
 * or leaving can change old results.
 */
import { addDays, type Day, mondayOf, today } from '../../src/shared/days';
import { GROUP_BADGES } from '../../src/shared/groupBadges';
import { committed, daysFrom, type Group, groupMinutes, minutesOf, minutesOn, periodsReached } from './group';
import type { Person } from './people';

/** The minutes that each member who does not rest owes the group's daily target. */
const TARGET_MINUTES = 5;

/**
 * Each day once, oldest first. Days are written year first, so sorting them as text puts them in
 * order of time, which streak relies on.
 */
const daysOf = ({ members }: Group): Day[] =>
  [...new Set([...members.values()].flatMap(({ focus }) => [...focus.keys()]))].sort();

/** Runs of days that hold; the current one may still be going on today. */
function streak(days: readonly Day[]): { current: number; longest: number } {
  let longest = 0;
  let run = 0;
  let last: Day | null = null;
  for (const day of days) {
    // A gap starts again at 1: the 1st, 2nd and 4th of a month give runs of 1, 2 and 1, so the
    // longest is 2.
    run = last && addDays(last, 1) === day ? run + 1 : 1;
    longest = Math.max(longest, run);
    last = day;
  }
  // A run that reached yesterday still counts, as today may yet be added; one that ended earlier
  // gives 0.
  return { current: last && last >= addDays(today(), -1) ? run : 0, longest };
}

/**
 * The target is for the sum: three members need 15 minutes, which one of them may bring alone.
 */
const onTarget = (group: Group) =>
  daysOf(group).filter((day) => minutesOn(group, day) >= TARGET_MINUTES * group.members.size);
/**
 * A missing day and one with 0 seconds both fail for that member.
 */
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
  // The average for each member, so the group must not be empty.
  const hours = groupMinutes(group) / 60 / group.members.size;
  // Keyed by badge category. A weekly goal weighs as much as seven daily ones: 10 days and 2 weeks
  // make 24. A group of one gets 0 for everyone, or each day of its own would count.
  const values: Record<string, number> = {
    focus: Math.round(hours * 10) / 10,
    streak: streak(onTarget(group)).longest,
    days: onTarget(group).length,
    goals: periodsReached(group, 'daily') + 7 * periodsReached(group, 'weekly'),
    skies: expeditions,
    everyone: group.members.size > 1 ? withEveryone(group).length : 0,
  };
  const badges = GROUP_BADGES.map(({ id, category, tier, unit, target }) => {
    // A yes-or-no badge ignores its category and becomes 1 with the group's first minute. A
    // category without a value counts as 0.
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
  });
  // The set keeps the order in which categories first appear among the badges.
  const categories = [...new Set(GROUP_BADGES.map(({ category }) => category))].map((id) => ({ id }));
  return { revision: '1', memberCount: group.members.size, categories, badges };
}

/** The week of a group that begins on this day, as one of its members sees it. */
export function weekOf(group: Group, person: Person, asked: Day | null) {
  const weekStart = mondayOf(asked ?? today());
  // Undefined for somebody outside the group, who then gets zeros and no commitment.
  const member = group.members.get(person);
  const days = daysFrom(weekStart, addDays(weekStart, 7));
  const daily = days.map((date) => ({
    date,
    minutes: minutesOn(group, date),
    mine: Math.round((member?.focus.get(date) ?? 0) / 60),
  }));
  // Rounded for each member over the whole week, while daily rounds each day, so the two may
  // differ: 20 seconds on three days show as 0 each, but as 1 here.
  const totalMinutes = groupMinutes(group, 'weekly', weekStart);
  const myMinutes = member ? minutesOf(member, 'weekly', weekStart) : 0;
  const { weekly: goal, daily: goalDailyMinutes } = group.goals;
  const made = member && committed(member, weekStart);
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
    myCommitment: made
      ? {
          weeklyMinutes: made.weekly,
          weeklyReached: made.weekly !== null && myMinutes >= made.weekly,
          dailyMinutes: made.daily,
        }
      : null,
    badges: [],
  };
}
