/*
 * Runs a chain of push failures through the policy, each built on the one before, and checks the
 * wait and whether pushes are held.
 */
import { expect, test } from 'vitest';
import { nextPushFailure, type PushFailure, pushHeld } from './policy';

const SECOND = 1000;
const MINUTE = 60 * SECOND;

test('a network that fails holds nothing up; a service that refuses is left alone, for a quarter of an hour at most', () => {
  const told: [PushFailure['kind'], number?][] = [
    ['network'],
    ['refused'],
    ['refused'],
    ['network', 40 * MINUTE],
    ['refused', 40 * MINUTE],
  ];
  let failure: PushFailure | null = null;
  const waits = told.map(([kind, retryAfterMs]) => {
    failure = nextPushFailure(failure, kind, 0, retryAfterMs);
    return [failure.dueAt / SECOND, pushHeld(failure, 1)];
  });
  // The attempt count runs on across both kinds, so the first refusal waits 60 s, not 30. The last
  // one's step of 600 s is raised to 2400 by `retryAfterMs`, then capped at 900.
  expect(waits).toEqual([
    [2, false],
    [60, true],
    [120, true],
    [16, false],
    [900, true],
  ]);
});
