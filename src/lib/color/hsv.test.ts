/*
 * Checks the conversions between hex, RGB and HSV, there and back.
 */
import { expect, test } from 'vitest';
import { hexToRgb, hsvToRgb, rgbToHex, rgbToHsv } from './hsv';

test.each([
  ['#ff0000', 0, 1, 1],
  ['#808000', 60, 1, 0.502],
  ['#8000ff', 270, 1, 1],
  ['#ff0080', 330, 1, 1],
  ['#888888', 0, 0, 0.533],
  ['#000000', 0, 0, 0],
])('%s is hue %d, saturation %d, value %d', (hex, ...hsv) => {
  const rgb = hexToRgb(hex);
  if (!rgb) throw new Error('No colour');
  // Rounded for comparison only: 128 / 255 becomes 0.502. The way back below starts from the
  // unrounded parts.
  expect(rgbToHsv(...rgb).map((part, at) => (at === 0 ? Math.round(part) : Math.round(part * 1000) / 1000))).toEqual(
    hsv,
  );
  expect(rgbToHex(...hsvToRgb(...rgbToHsv(...rgb)))).toBe(hex);
});

test('the hue ends where it begins, and only six digits are read', () => {
  // 360 / 60 gives sector 6, which is capped at 5, where `x` is 0: red again.
  expect(rgbToHex(...hsvToRgb(360, 1, 1))).toBe('#ff0000');
  expect([hexToRgb('FBBF24'), hexToRgb('#abc'), hexToRgb('')]).toEqual([[251, 191, 36], null, null]);
});
