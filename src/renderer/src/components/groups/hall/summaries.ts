import { count, type Id, list, number, record, text, texts } from '../../../../../shared/read';
import { isSet } from '../../../store/others/group';
import { answered } from '../../../store/reading';
import { onScopeChange, scopeCurrent, settledTicket } from '../../../sync/scope';

/** The week of a group. Focus is in minutes. */
export interface WeeklySummary {
  /** As the service writes them. */
  readonly weekStart: string;
  readonly weekEnd: string;
  /** Sentences about the week. */
  readonly summary: readonly string[];
  readonly totalMinutes: number;
  /** The user's part of them. */
  readonly myMinutes: number;
  /** From Monday on. */
  readonly daily: readonly { date: string; minutes: number; mine: number }[];
  /** 0 without a goal. */
  readonly goalWeeklyMinutes: number;
  readonly goalWeeklyReached: boolean;
  readonly goalDailyMinutes: number;
  readonly myCommitment?: { weeklyMinutes: number; weeklyReached: boolean; dailyMinutes: number };
  /** Those that the group has earned. */
  readonly badges?: readonly { id: string; name: string }[];
  /** Their ids, of an older service. */
  readonly achievements: readonly string[];
}

function readWeek(answer: unknown): WeeklySummary {
  const said = record(answer);
  const mine = record(said.myCommitment);
  return {
    weekStart: text(said.weekStart),
    weekEnd: text(said.weekEnd),
    summary: texts(said.summary),
    totalMinutes: count(said.totalMinutes),
    myMinutes: count(said.myMinutes),
    daily: list(said.daily, (day) => {
      const { date, minutes, mine } = record(day);
      return { date: text(date), minutes: count(minutes), mine: count(mine) };
    }),
    goalWeeklyMinutes: count(said.goalWeeklyMinutes),
    goalWeeklyReached: isSet(said.goalWeeklyReached),
    goalDailyMinutes: count(said.goalDailyMinutes),
    myCommitment:
      number(mine.weeklyMinutes) || number(mine.dailyMinutes)
        ? {
            weeklyMinutes: count(mine.weeklyMinutes),
            weeklyReached: isSet(mine.weeklyReached),
            dailyMinutes: count(mine.dailyMinutes),
          }
        : undefined,
    badges: Array.isArray(said.badges)
      ? list(said.badges, (badge) => {
          const { id, name } = record(badge);
          return { id: text(id), name: text(name) };
        })
      : undefined,
    achievements: texts(said.achievements),
  };
}

/** A week that is over hardly changes. */
const SUMMARY_TTL_MS = 300_000;

const kept = new Map<string, { data: WeeklySummary; at: number }>();
onScopeChange(() => kept.clear());

const keyOf = (groupId: Id, week = ''): string => `${groupId}:${week}`;

/** The summary that is known without asking. */
export function knownSummary(groupId: Id, week?: string): WeeklySummary | undefined {
  const known = kept.get(keyOf(groupId, week));
  return known && Date.now() - known.at < SUMMARY_TTL_MS ? known.data : undefined;
}

/** Reads the week of a group, the last one without `week`. Fails as the service does, and for a user who has gone. */
export async function readSummary(groupId: Id, week?: string): Promise<WeeklySummary> {
  const ticket = await settledTicket();
  const data = readWeek(answered(await window.api.groups.weeklySummary(groupId, week)));
  if (!scopeCurrent(ticket)) throw new Error('The user has changed');
  kept.set(keyOf(groupId, week), { data, at: Date.now() });
  return data;
}
