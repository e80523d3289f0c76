import { expect, test } from 'vitest';
import { canned } from '../../i18n/en/canned';
import { translator } from '../../i18n/translate';
import type { DailySummaryStats } from '../progression/view';
import { cannedAnswer, cannedSummary } from './canned';

const t = translator('en', canned);
const GENERIC = [t('canned.step.1'), t('canned.step.2'), t('canned.step.3')];

test.each([
  ['call Ben and write to Ada', ['Call Ben', 'Write to Ada']],
  ['wash, dry; fold', ['Wash', 'Dry', 'Fold']],
  ['aa;bb;cc;dd;ee;ff;gg', ['Aa', 'Bb', 'Cc', 'Dd', 'Ee', 'Ff']],
  ['écrire et lire', ['Écrire', 'Lire']],
  ['Essay', GENERIC],
  ['a, b', GENERIC],
  [undefined, GENERIC],
])('the steps of %j are %j', (title, steps) => {
  const { chunks, usedFallback } = cannedAnswer('chunk', { title }, t);
  expect([chunks?.map((step) => step.title), usedFallback]).toEqual([steps, true]);
});

test('everything else gets a kind word, and a look back its numbers', () => {
  const { text, ...rest } = cannedAnswer('fun', {}, t);
  expect([Object.values<string>(canned).includes(text ?? ''), rest]).toEqual([true, { usedFallback: true }]);
  expect(cannedAnswer('reflect', { period: 'week', sessions: 5, focusMinutes: 120 }, t).text).toBe(
    'Your last week: 5 sessions, 120 min focused. Nice work — tomorrow, maybe start with the smallest task.',
  );
});

test.each<[Partial<DailySummaryStats>, string]>([
  [
    { weekMin: 90, streak: 1 },
    `${t('canned.summary.noFocus')} That's 90 minutes this week — small, steady sessions add up.`,
  ],
  [
    { todayMin: 40, avgMin: 30, streak: 4, busiestHour: 9 },
    "Strong day — 40 minutes focused, at or above your 30-minute daily average. You're on a 4-day streak — keep it gentle and it keeps going. Your focus tends to cluster around 09:00 — worth protecting that hour tomorrow.",
  ],
  [{ todayMin: 20, avgMin: 25 }, '20 minutes focused today; your recent average is 25 a day.'],
  [{ todayMin: 20 }, '20 minutes focused today; your recent average is 0 a day.'],
])('a day of %j is summed up', (stats, summary) => {
  const none = { todayMin: 0, avgMin: 0, weekMin: 0, streak: 0, busiestHour: null };
  expect(cannedSummary({ ...none, ...stats } as DailySummaryStats, t)).toBe(summary);
});
