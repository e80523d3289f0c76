import { expect, test } from 'vitest';
import { parse, writeTime } from './clockTime';

test.each([
  ['7:5', '09:00'],
  ['24:00', '09:00'],
  ['', '09:00'],
  ['12:75', '12:00'],
  ['25:30', '09:30'],
  ['7:05', '07:05'],
  ['23:59', '23:59'],
])('%j is read as %s', (value, time) => {
  expect(writeTime(parse(value))).toBe(time);
});
