/*
 * Checks the two halves of the trail: which events a change of the store yields, and how the ring
 * of crumbs is cut and printed.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import { breadcrumbs, crumb, type Trail, transitionCrumbs } from './breadcrumbs';

const focus = { kind: 'focus', isRunning: true } as const;
const paused = { kind: 'focus', isRunning: false } as const;
const rest = { kind: 'break', isRunning: true } as const;
const none = { kind: null, isRunning: false } as const;

// A change of kind outweighs the running flag: from paused focus to a running break only
// `break:start` is left, with no `resume`. Timer events come before those of the celebration.
test.each<[before: Trail | undefined, after: Trail, events: string[]]>([
  [undefined, { timer: focus }, ['focus:start']],
  [{ timer: null }, { timer: none }, []],
  [{ timer: none }, { timer: focus, isCelebrating: true }, ['focus:start', 'celebrate:on']],
  [{ timer: focus }, { timer: focus }, []],
  [{ timer: focus }, { timer: paused }, ['focus:pause']],
  [{ timer: paused }, { timer: focus }, ['focus:resume']],
  [{ timer: paused }, { timer: rest }, ['break:start']],
  [{ timer: rest, isCelebrating: true }, { timer: none }, ['break:end', 'celebrate:off']],
])('%j then %j leaves %j', (before, after, events) => {
  expect(transitionCrumbs(before, after)).toEqual(events);
});

afterEach(() => vi.useRealTimers());

test('the last 25 crumbs are kept, oldest first, with their ages', () => {
  stopTime();
  // These are 26 crumbs, so `event 0` drops out. The clock ends at 2.6 s: `event 1`, left at 0.1
  // s, is 2.5 s old.
  for (let n = 0; n <= 25; n++) {
    crumb(`event ${n}`);
    vi.advanceTimersByTime(100);
  }
  const trail = breadcrumbs();
  expect(trail).toHaveLength(25);
  expect([trail[0], trail[24]]).toEqual(['-2.5s event 1', '-0.1s event 25']);
});
