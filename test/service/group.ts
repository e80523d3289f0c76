import { addDays, type Day, mondayOf, startOfDay, today } from '../../src/shared/days';
import { daysInMonth, monthOf } from '../../src/shared/months';
import type { Person } from './people';

export const PERIODS = ['daily', 'weekly', 'monthly'] as const;
export type Period = (typeof PERIODS)[number];

export interface Member {
  joinedAt: number;
  /** Seconds of focus in the group, by day. */
  focus: Map<Day, number>;
  /** Minutes that were given by hand, by day; they are part of the focus. */
  given: Map<Day, number>;
  /** By the Monday of the week that it was made for. Without any minutes, the member wanted to be left alone that week. */
  commitments: Map<Day, Commitment>;
  /** On time off today. */
  rests: boolean;
  showToMembers: boolean;
  reminders: { app: boolean; email: boolean };
  notifications: Record<string, boolean>;
}

export interface Commitment {
  daily: number | null;
  weekly: number | null;
}

export interface Room {
  id: number;
  name: string;
  kind: 'timed' | 'timeless';
  minutes: number | null;
  /** When the first joined a timed room. */
  began: number | null;
  creator: Person;
  isDefault: boolean;
  /** The people in it, and when they were last heard of. */
  people: Map<Person, number>;
}

export interface Group {
  id: number;
  name: string;
  icon: string | null;
  iconColor: string | null;
  mode: 'chill' | 'hardcore';
  visibility: 'private' | 'public';
  region: string;
  profileText: string | null;
  selfReport: boolean;
  allowMemberInvites: boolean;
  allowMemberSessions: boolean;
  owner: Person;
  /** Runs the group while the owner rests. */
  actingOwner: Person | null;
  fallbackOwner: Person | null;
  members: Map<Person, Member>;
  code: string;
  codeSince: number;
  codeJoins: number;
  codeDays: number | null;
  codeMaxJoins: number | null;
  goals: Record<Period, number | null>;
  createdAt: number;
  /** Focus by hour of the day, in seconds. */
  hours: number[];
  rooms: Room[];
}

/** The first day of the period that a day lies in, and the first after it. */
export function periodOf(period: Period, day: Day): { from: Day; next: Day } {
  if (period === 'daily') return { from: day, next: addDays(day, 1) };
  if (period === 'weekly') return { from: mondayOf(day), next: addDays(mondayOf(day), 7) };
  const from = `${day.slice(0, 7)}-01`;
  const { year, month } = monthOf(day) ?? { year: 2000, month: 1 };
  return { from, next: addDays(from, daysInMonth(year, month)) };
}

export const daysFrom = (from: Day, next: Day): Day[] => {
  const days: Day[] = [];
  for (let day = from; day < next; day = addDays(day, 1)) days.push(day);
  return days;
};

const sum = (numbers: Iterable<number>): number => [...numbers].reduce((total, each) => total + each, 0);
const minutes = (seconds: number) => Math.round(seconds / 60);

/** Minutes of one member, in a period or in all. */
export function minutesOf({ focus }: Member, period?: Period, day = today()): number {
  if (!period) return minutes(sum(focus.values()));
  const { from, next } = periodOf(period, day);
  return minutes(sum([...focus].filter(([each]) => each >= from && each < next).map(([, seconds]) => seconds)));
}

/** A member's promise for this week; null without one. */
export function committed({ commitments }: Member, week = mondayOf(today())): Commitment | null {
  const made = commitments.get(week);
  return made?.daily || made?.weekly ? made : null;
}

const HISTORY_DAYS = 30;
const HISTORY_WEEKS = 24;

/** The outcome of earlier commitments, oldest first. */
export function commitmentHistory(member: Member) {
  const weeks = Array.from({ length: HISTORY_WEEKS }, (_, back) =>
    addDays(mondayOf(today()), -7 * (back + 1)),
  ).reverse();
  const days = Array.from({ length: HISTORY_DAYS }, (_, back) => addDays(today(), -(back + 1))).reverse();
  const weekly = weeks.map((weekStart) => ({
    weekStart,
    commitment: committed(member, weekStart)?.weekly ?? 0,
    actual: minutesOf(member, 'weekly', weekStart),
  }));
  const daily = days.map((date) => ({
    date,
    commitment: committed(member, mondayOf(date))?.daily ?? 0,
    actual: minutesOf(member, 'daily', date),
  }));
  const reached = (rows: readonly { commitment: number; actual: number }[]) =>
    rows.filter(({ commitment, actual }) => commitment > 0 && actual >= commitment).length;
  const hasHistory = [...weekly, ...daily].some(({ commitment }) => commitment > 0);
  return { hasHistory, daysReached: reached(daily), weeksReached: reached(weekly), daily, weekly };
}

export const groupMinutes = ({ members }: Group, period?: Period, day = today()): number =>
  sum([...members.values()].map((member) => minutesOf(member, period, day)));

export const minutesOn = ({ members }: Group, day: Day): number =>
  minutes(sum([...members.values()].map(({ focus }) => focus.get(day) ?? 0)));

/** Goals can be set early in their period, and until the first one ends in a new group. */
export function goalLock(
  group: Group,
  period: Period,
): { editable: boolean; editableAgainAt: string; periodEndsAt: string } {
  const { next } = periodOf(period, today());
  const longer = periodOf(period === 'monthly' ? 'monthly' : 'weekly', today());
  const open = startOfDay(longer.from) + (period === 'monthly' ? 72 : 24) * 3_600_000;
  const isNew = group.createdAt >= startOfDay(longer.from);
  return {
    editable: isNew || Date.now() < open,
    editableAgainAt: new Date(startOfDay(longer.next)).toISOString(),
    periodEndsAt: new Date(startOfDay(next)).toISOString(),
  };
}

/** How many finished and running periods reached the goal that is set now. */
export function periodsReached(group: Group, period: Period): number {
  const goal = group.goals[period];
  if (!goal) return 0;
  const starts = new Set(
    [...group.members.values()].flatMap(({ focus }) => [...focus.keys()].map((day) => periodOf(period, day).from)),
  );
  return [...starts].filter((day) => groupMinutes(group, period, day) >= goal).length;
}
