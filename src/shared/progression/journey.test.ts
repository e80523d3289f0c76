import { expect, test } from 'vitest';
import { defaultJourneyLevel, isUnlocked, sublevelOfLevel, tierOfLevel } from './journey';

test.each([
  { level: 0, at: [1, 1], next: 1 },
  { level: 3.7, at: [1, 3], next: 4 },
  { level: 10, at: [1, 10], next: 11 },
  { level: 11, at: [2, 1], next: 12 },
  { level: 110, at: [11, 10], next: 110 },
  { level: 250, at: [11, 10], next: 110 },
  { level: Number.NaN, at: [1, 1], next: 1 },
])('level $level lies at $at, and the way leads to $next', ({ level, at, next }) => {
  expect([tierOfLevel(level), sublevelOfLevel(level)]).toEqual(at);
  expect(defaultJourneyLevel(level)).toBe(next);
});

test('who stands at a place has been at all before it', () => {
  expect([isUnlocked(3, 10, 4, 1), isUnlocked(4, 1, 4, 1), isUnlocked(4, 2, 4, 1), isUnlocked(5, 1, 4, 9)]).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
