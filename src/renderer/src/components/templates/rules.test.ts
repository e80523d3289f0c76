/*
 * Checks the pure helpers behind the rule editor: starting a new kind of rule, toggling weekdays,
 * proposing a time and looking a week ahead. The day and the clock are passed in, so the results
 * don't hang on when the tests run.
 */
import { expect, test } from 'vitest';
import type { Recurrence } from '../../../../shared/templates';
import { aTemplate } from '../../testing/fixtures';
import { nextTime, ruleOf, toggleWeekday, weekAhead } from './rules';

/** A Wednesday. */
const TODAY = '2026-03-04';

// The weekday 3 and the day 4 both come from `TODAY`; the old `n` of 5 is not carried over.
test('a new rule begins with the own day, and keeps the times', () => {
  const before: Recurrence = { type: 'everyNDays', n: 5, times: ['09:00'] };
  expect(ruleOf('weekly', before, TODAY)).toEqual({ type: 'weekly', weekdays: [3], times: ['09:00'] });
  expect(ruleOf('monthly', { type: 'daily' }, TODAY)).toEqual({ type: 'monthly', day: 4 });
  expect(ruleOf('everyNDays', { type: 'daily' }, TODAY)).toEqual({ type: 'everyNDays', n: 2 });
});

test('a week keeps its last day', () => {
  expect(toggleWeekday([1], 0)).toEqual([1, 0]);
  expect(toggleWeekday([1, 0], 1)).toEqual([0]);
  expect(toggleWeekday([0], 0)).toEqual([0]);
});

test.each([
  ['10:29', [], '10:30'],
  ['10:30', [], '11:00'],
  ['23:45', [], '00:00'],
  ['10:10', ['10:30', '11:00'], '11:30'],
])('at %s, with %j there already, %s is added', (now, times, next) => {
  expect(nextTime(times, new Date(`2026-03-04T${now}:00`))).toBe(next);
});

// The window runs from tomorrow, March 5, to March 11, so the 11th is the last day that counts and
// the 12th falls outside.
test.each<[what: string, Recurrence, weekdays: number[]]>([
  ['every other day', { type: 'everyNDays', n: 2 }, [5, 0, 2]],
  ['today a week from now', { type: 'weekly', weekdays: [3] }, [3]],
  ['a day of next week', { type: 'monthly', day: 11 }, [3]],
  ['a day after that', { type: 'monthly', day: 12 }, []],
])('the coming week shows %s', (_, recurrence, weekdays) => {
  expect(weekAhead(aTemplate('Run', { recurrence }), TODAY)).toEqual(weekdays);
});
