/*
 * Checks that a level limits the hats on offer and a draw stays within them.
 */
import { expect, test } from 'vitest';
import { ownedHats, pickHat } from './hats';

test('a viewer can only put hats on the pet that its level has opened, and not the one that it wears', () => {
  // Level 3 opens 2 × 2 = 4 hats; `crown` drops out.
  expect(ownedHats(3, true, 'crown')).toEqual(['queen-crown', 'imperial-crown', 'tiara']);
  expect([ownedHats(1, true), ownedHats(9, false)]).toEqual([[], []]);
  expect([pickHat([]), pickHat(['a', 'b', 'c'], () => 0.9999), pickHat(['a'], () => 1)]).toEqual([undefined, 'c', 'a']);
});
