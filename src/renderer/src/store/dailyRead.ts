import type { DailySummaryCard } from '../../../shared/ai/request';
import type { Day } from '../../../shared/days';
import { isNumber } from '../../../shared/read';
import { keep, readKeptRecord } from './kept';

/** The last word on the user's day, for the page that opens before the next one is there. */

const KEY = 'tovrin.charts.summary';
const SUMMARY_TTL_MS = 12 * 3_600_000;

export function readCachedSummary(day: Day, lang: string): DailySummaryCard | undefined {
  const { day: of, lang: spoken, text, ai, at } = readKeptRecord(KEY);
  const age = Date.now() - (isNumber(at) ? at : 0);
  if (!day || of !== day || spoken !== lang || age >= SUMMARY_TTL_MS) return undefined;
  return typeof text === 'string' && text ? { text, ai: typeof ai === 'boolean' ? ai : null } : undefined;
}

export function writeCachedSummary(day: Day, lang: string, { text, ai }: DailySummaryCard): void {
  if (day) keep(KEY, JSON.stringify({ day, lang, text, ai, at: Date.now() }));
}

export const forgetSummary = (): void => keep(KEY, null);
