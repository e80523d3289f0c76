/*
 * Checks how experience turns into levels, how it is weighed for the overall sum, and what
 * sessions, days in a row and nudges pay. The operations run on a growth in memory; a test then
 * reads the aspects of its document and, for grants, the news. Many expected numbers build on the
 * calls before them, so the order within a test matters.
 */
import { expect, test } from 'vitest';
import { growthOn } from '../../../test/support/progression';
import { addDays } from '../../shared/days';
import { titleOf } from '../../shared/progression/journey';
import { bondDailyXp, bondXpCumulative, journeyBondXpTotal, registerDay } from './bond';
import { grantXp, weightFor } from './experience';
import { recordFocusSession } from './focus';
import { overallLevel, xpAtRank } from './levels';
import { recordNudge } from './nudges';

const none = { mind: 0, body: 0, discipline: 0, bond: 0, social: 0 };

// Every ten levels bring a new title, until the eleventh, which has no end: level 150 is its rank
// 50 and not the start of a sixteenth.
test.each([
  { xp: 12, level: 1, title: 1, rank: 1 },
  { xp: 13, level: 2, title: 1, rank: 2 },
  { xp: 715, level: 11, title: 2, rank: 1 },
  { xp: 65_650, level: 101, title: 11, rank: 1 },
  { xp: xpAtRank(149), level: 150, title: 11, rank: 50 },
])('$xp experience is level $level', ({ xp, level, title, rank }) => {
  expect(overallLevel({ overallXp: xp })).toBe(level);
  expect(titleOf(level)).toEqual({ title, rank });
});

test('what the user neglects weighs more', () => {
  expect(weightFor('mind', none)).toBe(1);
  // 715 experience is rank 10 and the other four aspects have rank 0, so the mean is 2: the weight
  // is the root of (2 + 5) / (10 + 5), about 0.68. For body the divisor is 0 + 5, which gives
  // about 1.18.
  expect(weightFor('mind', { ...none, mind: 715 })).toBeCloseTo(Math.sqrt(7 / 15));
  expect(weightFor('body', { ...none, mind: 715 })).toBeCloseTo(Math.sqrt(7 / 5));
  // Far apart ranks run into the bounds, 2 for what lags behind and 0.5 for what leads.
  expect(weightFor('body', { ...none, mind: 1e9 })).toBe(2);
  expect(weightFor('mind', { ...none, mind: 1e9 })).toBe(0.5);
});

test('a session grants twice, the second weighed with what the first brought, and both are told with their levels', () => {
  const growth = growthOn();
  recordFocusSession(growth, 1800);
  expect(growth.document.aspects).toEqual({ ...none, mind: 30, discipline: 90 });
  // The 30 for mind weigh 1 and lift it to rank 1. That makes the mean 0.2 when discipline is
  // weighed, so its 90 count as about 91.8 overall.
  expect(growth.document.overallXp).toBeCloseTo(30 + 90 * Math.sqrt(5.2 / 5));
  expect(growth.news).toMatchObject([
    { type: 'grant', before: { overall: 1, tracks: none }, after: { overall: 2, tracks: { mind: 2, discipline: 0 } } },
    { type: 'grant', before: { overall: 2 }, after: { tracks: { mind: 2, discipline: 4 } } },
  ]);
  // A grant of nothing returns before it tells, so the news stays at two.
  grantXp(growth, 'mind', 0);
  expect(growth.news).toHaveLength(2);
});

test('bond grows with the days in a row, and with the journey', () => {
  expect([1, 2, 3, 4, 5, 7, 10, 14, 30, 100, 365].map(bondDailyXp)).toEqual([
    3, 14, 20, 24, 28, 33, 38, 43, 55, 73, 93,
  ]);
  // Running sums of the daily amounts: 3, then 3 + 14, then 17 + 20.
  expect([1, 2, 3, 7, 30].map(bondXpCumulative)).toEqual([3, 17, 37, 152, 1232]);
  // The journey pays by level and stops at 110; level 111 adds nothing.
  expect([1, 10, 11, 20, 100, 110, 111].map(journeyBondXpTotal)).toEqual([16, 195, 245, 490, 3664, 4111, 4111]);
});

test('the first start of a new user pays for showing up and for level 1, the next for what that has reached', () => {
  const growth = growthOn();
  registerDay(growth);
  // 3 for the first day and 16 for level 1.
  expect(growth.document).toMatchObject({ aspects: { bond: 19 }, journeyBondCredited: 16, firstSeen: growth.today });
  registerDay(growth);
  // The same day pays no second time, but the experience just granted has raised the level: the
  // journey's total goes from 16 to 29, and bond gets the difference of 13.
  expect(growth.document).toMatchObject({ aspects: { bond: 32 }, journeyBondCredited: 29 });
  registerDay(growth);
  expect(growth.document.aspects.bond).toBe(32);

  // The gap five days back ends the run, so today is the fifth day in a row and pays 28. With 4111
  // credited the journey has nothing left to pay and cannot blur the sum.
  const fifth = growthOn({
    days: Object.fromEntries([1, 2, 3, 4, 6].map((back) => [addDays(growth.today, -back), {}])),
    journeyBondCredited: 4111,
  });
  registerDay(fifth);
  expect(fifth.document.aspects.bond).toBe(28);
});

test('honoured nudges earn a little: each kind now and then, and so much a day', () => {
  const growth = growthOn();
  const kinds = ['water', 'water', 'posture', 'eyeRest', 'breathing', 'standUp', null] as const;
  // Each entry is the body experience after that nudge: the second water adds nothing, and neither
  // does the last one, though all seven count as honoured.
  expect(
    kinds.map((kind) => {
      recordNudge(growth, kind, 'here');
      return growth.document.aspects.body;
    }),
  ).toEqual([3, 3, 6, 9, 12, 15, 15]);
  expect(growth.document).toMatchObject({
    nudgesHonored: 7,
    waterCount: 2,
    nudgeDays: { [growth.today]: { water: { done: { here: 2 } }, posture: { done: { here: 1 } } } },
  });
  // Goes on from the same document a day later, where water pays its 3 again.
  const tomorrow = growthOn(growth.document, { today: addDays(growth.today, 1), now: growth.now + 86_400_000 });
  recordNudge(tomorrow, 'water', 'here');
  expect(tomorrow.document.aspects.body).toBe(18);
  expect(Object.keys(tomorrow.document.nudgeDays)).toEqual([growth.today, tomorrow.today]);
});
