/*
 * Checks how coopSkyDay turns what was sent into a drawing, for lit stars alone and for whole
 * shapes, with broken input among both. Each case passes through readSharedSky first, as a real
 * answer does.
 */
import { expect, test } from 'vitest';
import { coopPalette } from '../../../../../shared/sky/colors';
import { readSharedSky } from '../../../store/others/sharedSky';
import { coopSkyDay } from './drawn';

const sky = (more: object) => {
  const read = readSharedSky({ id: 4, category: 'group', paletteKey: 'p', ...more });
  if (!read) throw new Error('No sky');
  return coopSkyDay(read, '2026-03-12');
};
const SQUARE = [
  { x: 0, y: 0 },
  { x: 1, y: 0 },
  { x: 1, y: 1 },
  { x: 0, y: 1 },
];

test('of lit stars, whatever is sound is drawn', () => {
  // Places 0, 3, 4 and 5 are sound and become 0 to 3, so line [5, 4] turns into [3, 2].
  const points = [SQUARE[0], { x: 1e9, y: 0 }, null, ...SQUARE.slice(1)];
  const lines = [[0, 3], [3, 3], [0, 1], [4, 99], [0.5, 3], 'x', [5, 4]];
  const day = sky({ state: 'discovered', geometry: { v: 2, points, lines, hues: [7, 0, 0, -1, 0.5] } });
  const palette = coopPalette('p');
  // Hues go by the sent place and wrap around five colours: 7 gives 2, -1 gives 4.
  expect(day?.dots.map(({ color }) => palette.indexOf(color))).toEqual([2, 4, 0, 0]);
  expect(day?.lines.map(({ a, b }) => [a, b])).toEqual([
    [0, 1],
    [3, 2],
  ]);
  // Four stars and two points of the frame.
  expect(day).toMatchObject({ discovered: true, points: { length: 6 } });
  expect(sky({ geometry: { v: 2, points: [] } })).toMatchObject({ dots: [], points: { length: 2 } });
});

test('a whole shape never gives itself away while its sky runs, and holds any number of stars', () => {
  const points = SQUARE.map((place) => ({ ...place, role: 'key' }));
  const drawn = (state: string | undefined, dotCount: number) =>
    sky({
      state,
      dotCount,
      seed: 3,
      geometry: {
        points: [...points, { x: 0.5, y: 0 }],
        lines: [
          [0, 4],
          [4, 1],
          [1, 2],
        ],
      },
    });
  // The huge count is capped at the five points.
  expect(drawn('active', 900_000)).toMatchObject({ discovered: false, dots: { length: 5 }, lines: { length: 1 } });
  expect(drawn('failed', 5)).toMatchObject({ discovered: true, lines: { length: 3 } });
  // A negative count lights nothing.
  expect(drawn('discovered', -3)).toMatchObject({ discovered: false, dots: [] });
  expect(sky({ geometry: { points: 'none' } })).toBeNull();
});
