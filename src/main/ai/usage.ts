import type { AiUsageSummary, UsagePeriod } from '../../shared/ai/settings';
import { isDay } from '../../shared/days';
import { finite, isRecord, type Json, list, map, number, record } from '../../shared/read';

/** The AI that is called: the user's own provider, or the product's service. */
export type Bucket = 'byo' | 'hosted';

/** The calls of one day, which begins at midnight in UTC. */
interface DayCount extends Record<Bucket, number> {
  date: string;
}

/** The calls to the user's own provider in a day. */
interface HistoryRow {
  date: string;
  calls: number;
  byFeature: Readonly<Record<string, number>>;
}

export interface Usage {
  usage: DayCount;
  /** The latest day first. */
  history: readonly HistoryRow[];
}

const HISTORY_DAYS_MAX = 366;
const DAY = 24 * 60 * 60 * 1000;

const PERIOD_DAYS: Readonly<Record<UsagePeriod, number>> = {
  day: 1,
  week: 7,
  month: 30,
  year: 365,
  total: Number.POSITIVE_INFINITY,
};

export const utcToday = (): string => new Date().toISOString().slice(0, 10);

export function readUsage(stored: Json): Usage {
  const { date, byo, hosted } = record(stored.usage);
  return {
    usage: { date: isDay(date) ? date : '', byo: finite(byo, 0), hosted: finite(hosted, 0) },
    history: list(stored.history, readRow),
  };
}

const readRow = (row: unknown): HistoryRow | undefined =>
  isRecord(row) && isDay(row.date)
    ? { date: row.date, calls: finite(row.calls, 0), byFeature: map(row.byFeature, number) }
    : undefined;

/** One call more. */
export function withCall({ usage, history }: Usage, feature: string, bucket: Bucket): Usage {
  const date = utcToday();
  const counts = usage.date === date ? usage : { date, byo: 0, hosted: 0 };
  const counted = { ...counts, [bucket]: counts[bucket] + 1 };
  if (bucket === 'hosted') return { usage: counted, history };
  const today = history.find((row) => row.date === date) ?? { date, calls: 0, byFeature: {} };
  const { calls, byFeature } = today;
  const row = { date, calls: calls + 1, byFeature: { ...byFeature, [feature]: (byFeature[feature] ?? 0) + 1 } };
  const others = history.filter((other) => other !== today);
  return { usage: counted, history: [row, ...others].slice(0, HISTORY_DAYS_MAX) };
}

export function summarise({ history }: Usage, period: UsagePeriod): AiUsageSummary {
  const since = Date.now() - PERIOD_DAYS[period] * DAY;
  const byFeature: Record<string, number> = {};
  let total = 0;
  for (const row of history) {
    // The days were counted in UTC, and so are read.
    if (Date.parse(row.date) < since) continue;
    total += row.calls;
    for (const [feature, calls] of Object.entries(row.byFeature))
      byFeature[feature] = (byFeature[feature] ?? 0) + calls;
  }
  return { period, total, byFeature };
}
