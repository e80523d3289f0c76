/*
 * Checks the two decisions around a waiting streak and one seam in the climb's animation. The
 * first tests call the pure functions with variants of a single base moment, so each expectation
 * turns on the fields it overrides. The last test rebuilds, from the timeline alone, the pose
 * where one squash animation replaces another.
 */
import { expect, test } from 'vitest';
import { newerMoment, playVerdict } from './moments';
import { climbTimeline, type Step } from './timeline';

const moment = { scope: 'a', date: '2026-03-04', streak: 3 };
const now = { ...moment, met: true };

test('a streak plays only while it is the one that it was', () => {
  expect(playVerdict(moment, now, '2026-03-03')).toBe('play');
  // Scope and date both differ here, so this also pins the order of the checks: the scope comes
  // first.
  expect(playVerdict(moment, { ...now, scope: 'b', date: '2026-03-05' }, null)).toBe('account');
  expect(playVerdict(moment, { ...now, date: '2026-03-05' }, null)).toBe('stale');
  expect(playVerdict(moment, { ...now, met: false }, '2026-03-04')).toBe('seen');
  expect(playVerdict(moment, { ...now, met: false }, null)).toBe('taken-back');
  expect(playVerdict(moment, { ...now, streak: 4 }, null)).toBe('taken-back');
});

test('of two streaks the newer is shown, and of one day the longer', () => {
  const later = { ...moment, date: '2026-03-05', streak: 1 };
  const longer = { ...moment, streak: 4 };
  const others = { ...moment, scope: 'b', date: '2026-03-01' };
  expect([newerMoment(moment, later), newerMoment(later, moment)]).toEqual([later, later]);
  expect([newerMoment(moment, longer), newerMoment(longer, moment)]).toEqual([longer, longer]);
  // Dates are compared only within one scope: the coming moment wins here although its day is
  // older.
  expect([newerMoment(null, moment), newerMoment(moment, others)]).toEqual([moment, others]);
});

test('the pet does not jerk where one pose takes over from another', () => {
  const [first, second, wobble] = climbTimeline().filter(({ target }) => target === 'squash');
  const time = (step?: Step) => ({ from: Number(step?.options.delay), length: Number(step?.options.duration) });
  expect(time(first).from + time(first).length).toBe(time(second).from);

  const numbers = ({ transform }: Keyframe) =>
    String(transform)
      .match(/-?[\d.]+/g)
      ?.map(Number) ?? [];
  // The wobble starts at 2888 ms and the second hop at 2200 ms with a length of 850 ms, so the
  // share is 688 / 850, about 0.809. That falls between the frames at about 0.699 and 0.897, and
  // the turn there is about 1.595 degrees. Plain interpolation holds because the earlier of the
  // two frames eases linearly.
  const share = (time(wobble).from - time(second).from) / time(second).length;
  const frames = second?.frames ?? [];
  const next = frames.findIndex(({ offset }) => Number(offset) > share);
  const [a, b] = [frames[next - 1], frames[next]] as [Keyframe, Keyframe];
  const along = (share - Number(a.offset)) / (Number(b.offset) - Number(a.offset));
  const pose = numbers(a).map((value, n) => value + ((numbers(b)[n] ?? 0) - value) * along);
  for (const [n, value] of numbers(wobble?.frames[0] as Keyframe).entries()) expect(pose[n]).toBeCloseTo(value, 2);
});
