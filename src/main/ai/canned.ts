import type { canned } from '../../i18n/en/canned';
import type { Translate } from '../../i18n/translate';
import type { AiResult } from '../../shared/ai/request';
import { sentences } from '../../shared/joined';
import { capitalized } from '../../shared/letters';
import { finite, type Json, text } from '../../shared/read';
import type { DailySummaryStats } from '../progression/view';

/** The fixed texts of one language, for when no AI answers. */
type Texts = Translate<keyof typeof canned>;

const KIND_WORDS = [1, 2, 3, 4, 5] as const;
const STEPS = [1, 2, 3] as const;

const pick = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)] as T;

/** Where the title of a task falls into parts: at "and" or "then" in any of the languages, and at commas. */
const SPLIT = /\s+(?:and|then|&|en|daarna|y|et|und|e|i|och|dan|lalu|ve|sonra|và|rồi|și|apoi|a|pak)\s+|[,;]\s*/iu;

/** An answer for every question. Only steps and looks back depend on what was asked. */
export function cannedAnswer(feature: string, payload: Json, t: Texts): AiResult {
  if (feature === 'chunk') {
    return { chunks: heuristicChunks(text(payload.title), t).map((title) => ({ title })), usedFallback: true };
  }
  const said = feature === 'reflect' ? reflectLine(payload, t) : t(`canned.encourage.${pick(KIND_WORDS)}`);
  return { text: said, usedFallback: true };
}

function heuristicChunks(title: string, t: Texts): readonly string[] {
  const parts = title.split(SPLIT).map((part) => part.trim());
  const steps = parts.filter((part) => part.length > 1).slice(0, 6);
  return steps.length > 1
    ? steps.map((step) => capitalized(step, t.lang))
    : STEPS.map((nth) => t(`canned.step.${nth}`));
}

const reflectLine = ({ period, sessions, focusMinutes }: Json, t: Texts): string =>
  t('canned.reflect', {
    span: t(period === 'week' ? 'canned.span.week' : 'canned.span.day'),
    sessions: finite(sessions, 0),
    min: finite(focusMinutes, 0),
  });

export function cannedSummary(stats: DailySummaryStats, t: Texts): string {
  const { todayMin: today, avgMin: avg, weekMin: week, streak, busiestHour } = stats;
  const day =
    today <= 0
      ? t('canned.summary.noFocus')
      : t(avg > 0 && today >= avg ? 'canned.summary.strongDay' : 'canned.summary.someFocus', { today, avg });
  const rhythm =
    busiestHour === null
      ? week > 0 && t('canned.summary.week', { week })
      : t('canned.summary.busiest', { hour: `${String(busiestHour).padStart(2, '0')}:00` });
  return sentences(t.lang, day, streak >= 2 && t('canned.summary.streak', { streak }), rhythm);
}
