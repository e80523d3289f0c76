import { expect, test } from 'vitest';
import { documentWith, growthOn, instantAt, TODAY } from '../../../test/support/progression';
import { randomFrom, seeds } from '../../../test/support/random';
import { addDays } from '../../shared/days';
import type { ProgressionDay } from '../../shared/progression/document';
import { frozenNow, rollDayOver, settleBridge } from './bridge';
import { recordFocusSession, shiftFocusToPrevDay } from './focus';
import { streakFreeze } from './freezes';
import { currentStreak, longestStreak } from './streak';
import { streakNow, watchStreak } from './watch';

/** Seconds of focus on the days up to today, the last one today's. */
function focused(...seconds: number[]): Record<string, Partial<ProgressionDay>> {
  const days = seconds.map((focusSeconds, at) => [addDays(TODAY, at - seconds.length + 1), { focusSeconds }] as const);
  return Object.fromEntries(days.filter(([, { focusSeconds }]) => focusSeconds > 0));
}
const yesterday = addDays(TODAY, -1);

test.each([
  { when: 'today has not begun', days: focused(900, 900, 0), streak: 2 },
  { when: 'today is a second short', days: focused(900, 900, 899), streak: 2 },
  { when: 'today counts', days: focused(900, 900, 900), streak: 3 },
  { when: 'yesterday was missed', days: focused(900, 0, 0), streak: 0 },
])('the streak is $streak when $when', ({ days, streak }) => {
  expect(streakNow(documentWith({ days }), instantAt())).toBe(streak);
});

test('a session was enough once; frozen days and days off count in both streaks', () => {
  const session = { sessions: 1, focusSeconds: 60 };
  const { days } = documentWith({ days: { '2026-07-03': session, '2026-07-04': session, '2026-07-06': session } });
  expect(longestStreak(days, {}, new Set())).toBe(2);
  expect(longestStreak(days, { '2026-07-05': true }, new Set(['2026-07-06']))).toBe(4);
  expect(currentStreak(days, { '2026-07-05': true }, new Set(['2026-07-06']), '2026-07-07')).toBe(4);
});

test.each([
  { gap: 'two days', days: focused(900, 0, 0, 0), bank: 18_000, frozen: 2 },
  { gap: 'one day', days: focused(900, 0, 0), bank: 7200, frozen: 1 },
  { gap: 'two days with one freeze', days: focused(900, 0, 0, 0), bank: 7200, frozen: 0 },
  { gap: 'three days', days: focused(900, 0, 0, 0, 0), bank: 180_000, frozen: 0 },
  { gap: 'nothing', days: focused(900, 900, 0), bank: 18_000, frozen: 0 },
])('freezes carry the streak over $frozen of a gap of $gap', ({ days, bank, frozen }) => {
  const growth = growthOn({ days, freezeBankSeconds: bank });
  rollDayOver(growth);
  expect(Object.keys(growth.document.frozenDays)).toHaveLength(frozen);
  expect(growth.document).toMatchObject({ graceDay: TODAY, bridgeDay: TODAY, dayRolledAt: growth.now });
});

/**
 * The days up to today, a letter each: F has focus, - has none, o is off, and b is off with ten minutes of focus. The user
 * opens the program on days of these letters.
 */
function live(days: string, opens: string, freezeBankSeconds = 18_000) {
  const dates = [...days].map((_, at) => addDays(TODAY, at - days.length + 1));
  const off = dates.filter((_, at) => /[ob]/.test(days.charAt(at)));
  let { document } = growthOn({ freezeBankSeconds, leaves: off.map((day) => ({ from: day, to: day, editedAt: 1 })) });
  dates.forEach((today, at) => {
    const letter = days.charAt(at);
    if (!opens.includes(letter)) return;
    const growth = growthOn(document, { today });
    rollDayOver(growth);
    if (/[Fb]/.test(letter)) recordFocusSession(growth, letter === 'F' ? 900 : 600);
    document = growth.document;
  });
  const frozen = dates.flatMap((day, at) => (document.frozenDays[day] ? [at] : []));
  return { streak: streakNow(document, instantAt()), frozen };
}

test.each([
  { days: 'FF-ooF', streak: 6, frozen: [2] },
  { days: 'F--ooF', streak: 6, frozen: [1, 2] },
  { days: 'F-oo-F', streak: 6, frozen: [1, 4] },
  { days: 'Foo-oF', streak: 6, frozen: [3] },
  { days: 'FbobF', streak: 5, frozen: [] },
  { days: 'F---ooF', streak: 3, frozen: [] },
  // Three missed days are too many for two freezes: none is spent on the first.
  { days: 'F-o--F', streak: 4, frozen: [3, 4] },
  { days: 'F--o-F', streak: 3, frozen: [4] },
])('after $days the streak is $streak', ({ days, ...kept }) => {
  expect(live(days, 'Fb')).toEqual(kept);
});

test.each(seeds(20))('who sleeps through days off and missed ones keeps the same streak (seed %i)', (seed) => {
  const random = randomFrom(seed);
  for (let run = 0; run < 20; run += 1) {
    const between = Array.from({ length: 1 + random.below(10) }, () => random.pick(['-', 'o', 'o', 'b'])).join('');
    const days = `F${between.replaceAll('---', '--o')}F`;
    const bank = random.pick([0, 7200, 18_000, 25_200, 180_000]);
    const [asleep, ...awake] = ['Fb', 'Fbo', 'Fbo-'].map((opens) => live(days, opens, bank));
    // Who looks in may spend a freeze before a later day shows that it is in vain.
    const isKept = [asleep, ...awake].some((life) => life?.streak === days.length);
    if (isKept) for (const life of awake) expect(life, days).toEqual(asleep);
  }
});

test('missed days are bridged once a day, also in a document that marked only its roll-over', () => {
  const growth = growthOn({ days: focused(900, 0, 0), freezeBankSeconds: 0, graceDay: yesterday });
  rollDayOver(growth);
  growth.document.freezeBankSeconds = 18_000;
  rollDayOver(growth);
  expect(growth.document.frozenDays).toEqual({});

  const marked = growthOn({ days: focused(900, 0, 0), graceDay: TODAY });
  rollDayOver(marked);
  expect(marked.document.frozenDays).toEqual({});
});

test('a day that was over by a wrong clock alone spends no freeze, and counts once there is focus on it', () => {
  const tomorrow = addDays(TODAY, 1);
  const ahead = growthOn({ days: focused(900, 0) }, { today: tomorrow });
  rollDayOver(ahead);
  expect(frozenNow(ahead.document, ahead)).toEqual({ [TODAY]: true });
  const growth = growthOn(ahead.document);
  rollDayOver(growth);
  expect(frozenNow(growth.document, growth)).toEqual({});
  expect(streakNow(growth.document, growth)).toBe(1);
  const done = watchStreak(growth);
  recordFocusSession(growth, 900);
  done();
  expect(growth.news).toContainEqual({ type: 'streakExtended', moment: { date: TODAY, streak: 2 } });
});

test('a focus that began yesterday holds the bridge, and may save yesterday without a freeze', () => {
  const overnight = growthOn({ days: focused(900, 0, 0) }, { overnight: true });
  rollDayOver(overnight);
  expect(overnight.document.frozenDays).toEqual({});
  expect(frozenNow(overnight.document, overnight)).toEqual({ [yesterday]: true });

  recordFocusSession(overnight, 1500);
  shiftFocusToPrevDay(overnight, 1200);
  const ended = { ...overnight, overnight: false };
  settleBridge(ended);
  expect(ended.document).toMatchObject({ frozenDays: {}, bridgeDay: TODAY });
});

test.each([
  { days: focused(900, 0), seconds: 900, streak: 2 },
  { days: focused(900, 300), seconds: 600, streak: 2 },
  { days: focused(900, 0), seconds: 899, streak: null },
  { days: focused(900, 900), seconds: 900, streak: null },
  // The missed day is bridged first.
  { days: focused(900, 0, 0), seconds: 900, streak: 3 },
])('after $seconds seconds the streak is extended to $streak', ({ days, seconds, streak }) => {
  const growth = growthOn({ days });
  const done = watchStreak(growth);
  recordFocusSession(growth, seconds);
  done();
  expect(growth.news.filter(({ type }) => type === 'streakExtended')).toEqual(
    streak ? [{ type: 'streakExtended', moment: { date: TODAY, streak } }] : [],
  );
});

test('the bank shows the way to the next freeze', () => {
  expect(streakFreeze({ freezeBankSeconds: 18_000 }, {})).toEqual({
    available: 2,
    max: 2,
    bankSeconds: 18_000,
    nextThreshold: null,
    progressPct: 100,
  });
  expect(streakFreeze({ freezeBankSeconds: 19_800 }, { [yesterday]: true })).toMatchObject({
    available: 1,
    nextThreshold: 25_200,
    progressPct: 25,
  });
  expect(streakFreeze({ freezeBankSeconds: 36_000 }, {}).available).toBe(2);
});
