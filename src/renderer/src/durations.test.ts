/*
 * Checks the wording of durations against the real English texts, mostly at the values where
 * rounding or a unit changes.
 */
import { expect, test } from 'vitest';
import { common } from '../../i18n/en/common';
import { translator } from '../../i18n/translate';
import { fmtFocus, fmtHours, fmtInHours, fmtLeft, fmtMinutes, fmtSpan, formatNeed } from './durations';

const t = translator('en', common);

test.each([
  [59.4, '59m'],
  [59.5, '1h'],
  [61, '1h 1m'],
  [125, '2h 5m'],
  [-3, '0m'],
  [Number.NaN, '0m'],
])('%d minutes of focus are %s', (minutes, text) => {
  expect(fmtFocus(t, minutes)).toBe(text);
  // Zero, negative numbers and NaN give no text here, where `fmtFocus` says "0m".
  expect(fmtMinutes(t, minutes)).toBe(minutes > 0 ? text : '');
});

// Rounded up to whole minutes: 3541 s are 59.02 minutes, thus 60, and the zero minutes stay in "1h
// 0m".
test.each([
  [-5, '0m'],
  [61, '2m'],
  [3541, '1h 0m'],
  [7200, '2h 0m'],
])('%d seconds more are %s', (seconds, text) => expect(formatNeed(t, seconds)).toBe(text));

test.each([
  [0, '0', '0h', '0m'],
  [45, '0.8', '0.8h', '45m'],
  [90, '1.5', '1.5h', '1h 30m'],
  [184, '3.1', '3.1h', '3h 4m'],
  [630, '11', '10.5h', '10h 30m'],
  [3187, '53', '53.1h', '2d 5h'],
])('%d minutes of a group are %s hours, %s or %s', (minutes, hours, inHours, left) => {
  expect([fmtHours(minutes), fmtInHours(t, minutes), fmtLeft(t, minutes)]).toEqual([hours, inHours, left]);
});

// Just short of a goal the value drops to the step below: 1499 of 1500 becomes 1440 for whole
// hours, "24", and 1494 for tenths, "24.9h". Past the goal 1530 is rounded as usual, to "26".
test.each([
  [100, 120, '1.7', '1.7h'],
  [118, 120, '1.9', '1.9h'],
  [120, 120, '2', '2h'],
  [598, 600, '9.9', '9.9h'],
  [630, 1200, '11', '10.5h'],
  [1499, 1500, '24', '24.9h'],
  [1530, 1500, '26', '25.5h'],
])('%d minutes of a goal of %d are %s hours, or %s: no more than it has', (minutes, goal, hours, inHours) => {
  expect([fmtHours(minutes, goal), fmtInHours(t, minutes, goal)]).toEqual([hours, inHours]);
});

// From a day on minutes are dropped: 1530 are 25 h 30 min, told as "1d 1h".
test.each([
  [-5, '0m'],
  [60, '1h'],
  [135, '2h 15m'],
  [1440, '1d'],
  [1530, '1d 1h'],
])('%d minutes are a span of %s', (minutes, span) => expect(fmtSpan(t, minutes)).toBe(span));
