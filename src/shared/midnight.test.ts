/*
 * Checks how the seconds of a focus are divided at midnight, and what a running one adds to today.
 * Each case gives the stretches already sat; whatever they leave of `seconds` counts as sat just
 * before `now`.
 */
import { expect, test } from 'vitest';
import { liveTodaySeconds, splitAtMidnight } from './midnight';
import type { TimerSnapshot } from './timer';

/**
 * The offset is written out and matches `ZONE`, so the results don't hang on the time zone of the
 * machine.
 */
const at = (time: string) => Date.parse(`2026-03-05T${time}:00+09:00`);
const HOUR = 3_600_000;
const ZONE = 'Asia/Tokyo';

// At 00:20, 1200 of 1800 seconds fit after midnight, which leaves 600 before it. With rests on
// both sides, 300 + (300.4 - 60) + 0 gives 540.4, rounded to 540. Stretches longer than `seconds`
// are capped: 7800 becomes 7200.
test.each([
  { what: 'runs over midnight', seconds: 1800, now: at('00:20'), before: 600 },
  { what: 'began today', seconds: 1800, now: at('00:31'), before: 0 },
  {
    what: 'slept from ten past nine until eight',
    stretches: [{ seconds: 600, until: at('00:00') - 2.8 * HOUR }],
    seconds: 1500,
    now: at('08:15'),
    before: 600,
  },
  {
    what: 'has rested on both sides of midnight',
    stretches: [
      { seconds: 300, until: at('00:00') - HOUR },
      { seconds: 300.4, until: at('00:01') },
      { seconds: 300, until: at('07:00') },
    ],
    seconds: 1500,
    now: at('08:00'),
    before: 540,
  },
  {
    what: 'is told of on the next day',
    stretches: [{ seconds: 1500, until: at('00:00') - HOUR }],
    seconds: 1500,
    now: at('08:00'),
    before: 1500,
  },
  {
    what: 'was longer than what counts',
    stretches: [{ seconds: 9000, until: at('00:20') }],
    seconds: 7200,
    now: at('00:20'),
    before: 7200,
  },
  {
    what: 'rested since the weekend',
    stretches: [{ seconds: 600, until: at('00:00') - 50 * HOUR }],
    seconds: 600,
    now: at('08:00'),
    before: 600,
    day: '2026-03-02',
  },
])(
  'of a focus that $what, $before seconds belong to an earlier day',
  ({ seconds, stretches = [], now, before, day }) => {
    const split = splitAtMidnight(seconds, stretches, now, ZONE);
    expect(split).toEqual({ beforeMidnight: before, dayBefore: day ?? '2026-03-04' });
  },
);

test('only a running focus adds to today, with what was sat today', () => {
  const timer: TimerSnapshot = { kind: 'focus', total: 3000, remaining: 1800, isRunning: true };
  expect(liveTodaySeconds(timer, at('00:10'), ZONE)).toBe(600);
  const stretches = [{ seconds: 900, until: at('00:00') - HOUR }];
  // 1200 seconds were sat in all; the 900 that ended an hour before midnight drop out, leaving
  // 300.
  expect(liveTodaySeconds({ ...timer, stretches }, at('08:10'), ZONE)).toBe(300);
  for (const other of [{ isRunning: false }, { kind: 'break' as const }]) {
    expect(liveTodaySeconds({ ...timer, ...other }, at('00:10'), ZONE)).toBe(0);
  }
});
