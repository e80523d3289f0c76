/*
 * Runs the battery's bookkeeping on documents made in memory: what focus, breaks, activity and
 * plain rest do to a day's balance, and which of two balances wins. Changes go through a growth
 * whose clock stands still, so rest counts only where a test sets an earlier `energyAt` or reads
 * at a later instant.
 */
import { expect, test } from 'vitest';
import { documentWith, growthOn, instantAt, TODAY } from '../../../test/support/progression';
import { recordActivity, recordBreak } from './activity';
import { energyNow, pickEnergy } from './energy';
import { recordFocusSession, removeFocusSession } from './focus';

const MINUTE = 60_000;

test('focus drains the battery, breaks and rest fill it', () => {
  const growth = growthOn();
  recordFocusSession(growth, 3600);
  // 60 minutes at 1.5 each take 90 from a full 100; the 10 minutes of break below bring back 4
  // each.
  expect(growth.day().energy).toBe(10);
  recordBreak(growth, 600);
  expect(growth.day().energy).toBe(50);
  // Reading settles nothing, so each call starts from the 50 above: at 2 a minute, 20 minutes
  // bring 40, and 200 stop at 100.
  const after = (minutes: number, busyFor: number | null = null) =>
    energyNow(growth.document, {
      ...growth,
      now: growth.now + minutes * MINUTE,
      busySince: busyFor === null ? null : growth.now + (minutes - busyFor) * MINUTE,
    }).energy;
  expect(after(20)).toBe(90);
  expect(after(200)).toBe(100);
  // A focus or break that is open holds it, since when it began.
  expect(after(20, 5)).toBe(80);
  // This focus began before the balance was settled, so none of the 20 minutes was rest.
  expect(after(20, 30)).toBe(50);
});

// Of the 20 minutes since the balance of 43, a focus begun 15 minutes ago leaves 5 for rest, which
// bring 10. Without `begun` all 20 count, for 40.
test.each([
  { what: 'a focus that has just stopped was no rest', begun: instantAt().now - 15 * MINUTE, rest: 10 },
  { what: 'a task that is ticked off takes no rest back', begun: undefined, rest: 40 },
])('$what', ({ begun, rest }) => {
  const growth = growthOn({ days: { [TODAY]: { energy: 43, energyAt: instantAt().now - 20 * MINUTE } } });
  recordFocusSession(growth, 900, 'essay', begun);
  expect(growth.day().energy).toBe(43 + rest - 22.5);
  // Only the 22.5 come back: the session has moved `energyAt` to now, so no rest is booked twice.
  removeFocusSession(growth, 900, 'essay');
  expect(growth.day().energy).toBe(43 + rest);
});

test('the battery gets full by a break or an activity, once, and not by rest alone', () => {
  const full = (energy: number, minutesAgo = 0) => {
    const growth = growthOn({ days: { [TODAY]: { energy, energyAt: instantAt().now - minutesAgo * MINUTE } } });
    recordBreak(growth, 60);
    recordActivity(growth, 1);
    return growth.news.filter(({ type }) => type === 'energyFull').length;
  };
  expect(full(96)).toBe(1);
  // The break reaches 96 and the activity the rest, so the news comes from the second step.
  expect(full(92)).toBe(1);
  expect(full(50)).toBe(0);
  // An hour of rest has filled the 40 before the break is booked, so the balance was not below 100
  // and no news follows.
  expect(full(40, 60)).toBe(0);
});

test('a day without a balance shows an estimate, a day without anything is full', () => {
  const energy = (day: Record<string, { focusSeconds: number; breakSeconds: number }>) =>
    energyNow(documentWith({ days: day }), instantAt()).energy;
  // 20 minutes of focus cost 30 and 5 of break bring 20; without an `energyAt` no rest is added.
  expect(energy({ [TODAY]: { focusSeconds: 1200, breakSeconds: 300 } })).toBe(90);
  expect(energy({})).toBe(100);
  expect(growthOn({ days: { [TODAY]: { focusSeconds: 1200 } } }).day().energy).toBe(70);
});

test('of two balances the one that was settled last counts', () => {
  const local = { energy: 20, energyAt: 5 };
  expect(pickEnergy(local, { energy: 60, energyAt: 6 })).toEqual({ energy: 60, energyAt: 6 });
  // At the same time the lower balance wins, so both devices come to the same answer whichever of
  // them is local.
  expect(pickEnergy(local, { energy: 60, energyAt: 5 })).toEqual(local);
  expect(pickEnergy(local, { energy: 60 })).toEqual(local);
  expect(pickEnergy(local, {})).toEqual(local);
  expect(pickEnergy({}, { energy: 60 })).toEqual({ energy: 60 });
});
