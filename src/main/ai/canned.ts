import type { Lang } from '../../../i18n/languages';
import { fill } from '../../../i18n/translate';
import type { AiResult } from '../../../shared/ai/request';
import { capitalized } from '../../../shared/letters';
import { finite, type Json, own, text } from '../../../shared/read';
import type { DailySummaryStats } from '../../progression/view';
import { en } from './en';
import type { CannedPack } from './pack';

/** The languages that have texts; English stands in for the others. */
const CANNED: Partial<Readonly<Record<Lang, CannedPack>>> = { en };
const pack = (locale: string): CannedPack => own<CannedPack>(CANNED, locale) ?? en;

const pick = (list: readonly string[]): string => list[Math.floor(Math.random() * list.length)] ?? '';

/** Where the title of a task falls into parts: at "and" or "then" in any of the languages, and at commas. */
const SPLIT = /\s+(?:and|then|&|en|daarna|y|et|und|e|i|och|dan|lalu|ve|sonra|và|rồi|și|apoi|a|pak)\s+|[,;]\s*/iu;

/** An answer for every question. Only steps and looks back depend on what was asked. */
export function cannedAnswer(feature: string, payload: Json, locale: string): AiResult {
  if (feature === 'chunk') {
    return { chunks: heuristicChunks(text(payload.title), locale).map((title) => ({ title })), usedFallback: true };
  }
  const said = feature === 'reflect' ? reflectLine(payload, locale) : pick(pack(locale).encourage);
  return { text: said, usedFallback: true };
}

function heuristicChunks(title: string, locale: string): readonly string[] {
  const parts = title.split(SPLIT).map((part) => part.trim());
  const steps = parts.filter((part) => part.length > 1).slice(0, 6);
  return steps.length > 1 ? steps.map((step) => capitalized(step, locale)) : pack(locale).chunks;
}

function reflectLine({ period, sessions, focusMinutes }: Json, locale: string): string {
  const { reflect, span } = pack(locale);
  const numbers = { sessions: finite(sessions, 0), min: finite(focusMinutes, 0) };
  return fill(reflect, { span: period === 'week' ? span.week : span.day, ...numbers });
}

export function cannedSummary(stats: DailySummaryStats, locale: string): string {
  const { summary } = pack(locale);
  const { todayMin: today, avgMin: avg, weekMin: week, streak, busiestHour } = stats;
  const day = today <= 0 ? summary.noFocus : avg > 0 && today >= avg ? summary.strongDay : summary.someFocus;
  const rhythm = busiestHour === null ? week > 0 && summary.week : summary.busiest;
  const sentences = [day, streak >= 2 && summary.streak, rhythm].filter((sentence) => sentence !== false);
  const hour = `${String(busiestHour).padStart(2, '0')}:00`;
  return fill(sentences.join(' '), { today, avg, week, streak, hour });
}
