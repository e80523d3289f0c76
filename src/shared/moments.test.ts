/*
 * Pins exact hashes and colours, because devices must agree on them: a changed hash, or a palette
 * reordered or resized, fails here.
 */
import { expect, test } from 'vitest';
import { hashSeed, momentDotColor, momentFamily } from './moments';

// The empty text keeps the starting value; 2166136261 % 20 is 1, the second colour.
test.each([
  ['', 2166136261, '#818cf8'],
  ['abc', 440920331, '#fed7aa'],
  ['taskDone|Essay|taskDone:1', 1850802357, '#c4b5fd'],
  // Beyond ASCII a byte-wise hash would differ.
  ['読書 📚', 743752007, '#86efac'],
])('every device makes the same of "%s"', (text, hash, color) => {
  expect(hashSeed(text)).toBe(hash);
  expect(momentDotColor(text)).toBe(color);
});

test('a type that nobody knows counts as focus', () => {
  // The last two are names that plain objects inherit, so the lookup must heed own keys only.
  expect(['nudgeWater', 'tomorrow', 'constructor', '__proto__'].map(momentFamily)).toEqual([
    'wellbeing',
    'focus',
    'focus',
    'focus',
  ]);
});
