import { expect, test } from 'vitest';
import { documentWith, instantAt, TODAY } from '../../../test/support/progression';
import { addDays } from '../../shared/days';
import type { FocusCap } from './focusCap';
import { distillTaste } from './taste';
import { chartedProgression, dailySummaryStats, progressionView, yesterdaySummary } from './view';

const cap: FocusCap = {
  maxBlockMinutes: () => 180,
  maxBlockKnown: () => false,
  clampFocusBlock: (seconds) => seconds,
  noteServerFocusCap() {},
};
const ago = (days: number) => addDays(TODAY, -days);

test('a new user sees a full battery, two freezes and every track at its begin', () => {
  const view = progressionView(documentWith(), instantAt(), cap);
  expect(view.tracks.map(({ key, level, intoLevel, span }) => [key, level, intoLevel, span])).toEqual([
    ['mind', 0, 0, 13],
    ['body', 0, 0, 13],
    ['discipline', 0, 0, 13],
    ['bond', 0, 0, 13],
    ['social', 0, 0, 13],
  ]);
  expect(view).toMatchObject({
    overallLevel: 1,
    title: 1,
    titleRank: 1,
    overallSpan: 13,
    energy: 100,
    streak: 0,
    unsortedGrace: null,
    streakFreeze: { available: 2 },
    streakToday: { focusSeconds: 0, needSeconds: 900, met: false, resting: false },
  });
});

test('minutes are rounded each in its way', () => {
  const days = {
    [TODAY]: { focusSeconds: 119, sessions: 1 },
    [ago(1)]: { focusSeconds: 90, sessions: 2, breakSeconds: 100 },
    [ago(6)]: { focusSeconds: 5791 },
    [ago(7)]: { focusSeconds: 9999 },
  };
  const document = documentWith({ days, totalFocusSeconds: 119, hourly: { 14: 3600, 9: 3600, 20: 60 } });
  expect(progressionView(document, instantAt(), cap)).toMatchObject({
    todayFocusMinutes: 1,
    totalFocusMinutes: 1,
    weeklyFocusMinutes: 100,
    daysTogether: 4,
  });
  expect(dailySummaryStats(document, instantAt())).toMatchObject({
    todayMin: 2,
    weekMin: 100,
    avgMin: 14,
    busiestHour: 9,
    lifetimeMin: 1,
  });
  expect(dailySummaryStats(documentWith(), instantAt()).busiestHour).toBeNull();
  expect(yesterdaySummary(document, instantAt())).toEqual({
    date: ago(1),
    focusMinutes: 2,
    sessions: 2,
    breaks: 2,
    streak: 0,
  });
  expect(yesterdaySummary(documentWith({ days: { [ago(1)]: { breakSeconds: 60 } } }), instantAt())).toBeNull();
});

test('charts get of each day what they draw, and the answers to nudges of thirty days', () => {
  const seen = { water: { done: { here: 1 } } };
  const document = documentWith({
    days: { [ago(4000)]: { focusSeconds: 60, breakSeconds: 30, sessions: 1 } },
    nudgeDays: { [ago(29)]: seen, [ago(30)]: seen },
  });
  const { days, nudgeDays } = chartedProgression(document, instantAt());
  expect(days).toEqual({ [ago(4000)]: { focusSeconds: 60, breakSeconds: 30 } });
  expect(Object.keys(nudgeDays)).toEqual([ago(29)]);
});

test('a note on taste needs twelve answers, and quotes the last of what failed and pleased', () => {
  const options = ['no', 'well', 'yes'];
  const reaction = (chosen: string, statement = chosen) => ({ statement, options, chosen });
  const reactions = [
    ...Array.from({ length: 7 }, () => reaction('well')),
    reaction('yes', 'one'),
    reaction('yes', 'two'),
    reaction('no', 'a'),
    reaction('no', '  b\n c '),
    reaction('what?'),
    { statement: 'x', options: ['only'], chosen: 'only' },
  ];
  expect(distillTaste(reactions)).toBe('');
  expect(distillTaste([...reactions, reaction('yes', 'x'.repeat(33))])).toBe(
    `liked 25% of 12 winks; flopped angles to avoid: "a", "b c"; landed: "${'x'.repeat(31)}…"`,
  );
});
