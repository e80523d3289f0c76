import { expect, test } from 'vitest';
import { decimalIn, digitsIn, plainDigits } from './digits';

test.each([
  ['60', '60'],
  ['６０', '60'],
  ['৬০', '60'],
  ['६०', '60'],
  ['๖๐', '60'],
  ['٦٠', '60'],
  ['𝟞𝟘', '60'],
  ['60 min', '60'],
  ['½', ''],
  ['六十', ''],
])('%j has the digits %j', (typed, digits) => expect(digitsIn(typed)).toBe(digits));

test('a comma is a point, of which a number has one; other texts keep what is no digit', () => {
  expect(['1,5', '１．５', '1.2.5', '२ h', ','].map(decimalIn)).toEqual(['1.5', '1.5', '1.25', '2', '.']);
  expect(plainDigits('＋８１ ９０-1234')).toBe('+81 90-1234');
});
