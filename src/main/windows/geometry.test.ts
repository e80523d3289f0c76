import { expect, test } from 'vitest';
import type { PopoutView } from '../../bridge/window';
import {
  companionFromSaved,
  companionMaximum,
  companionMinimum,
  companionSizeFor,
  cutPanel,
  isOnScreen,
  placeOnScreen,
  px,
} from './geometry';

const main = { x: 0, y: 0, width: 1920, height: 1040 };
const left = { x: -1280, y: 100, width: 1280, height: 984 };
const rect = (x: number, y: number, width: number, height: number) => ({ x, y, width, height });

test.each([
  [10.5, 11],
  [-10.5, -10],
  [2 ** 31 - 1, 2 ** 31 - 1],
  [2 ** 31 - 0.5, undefined],
  [-(2 ** 31), -(2 ** 31)],
  [Number.NaN, undefined],
  [Number.NEGATIVE_INFINITY, undefined],
  ['10', undefined],
  [null, undefined],
])('%s from a page is the pixel %s', (value, pixel) => {
  expect(px(value)).toBe(pixel);
});

test.each<[PopoutView, number[], number[]]>([
  ['pet', [315, 250], [780, 560]],
  ['room', [450, 423], [610, 560]],
  ['list', [216, 280], [468, 560]],
])('the companion showing the %s is between %j and %j', (view, minimum, maximum) => {
  expect(Object.values(companionMinimum(view))).toEqual(minimum);
  expect(Object.values(companionMaximum(view))).toEqual(maximum);
  expect(companionSizeFor(100, view)).toEqual(companionMinimum(view));
  expect(companionSizeFor(10_000, view)).toEqual(companionMaximum(view));
});

test.each([
  ['nothing saved', null, rect(1536, 380, 360, 280)],
  ['a place and a height, whose width follows', rect(5, 6, 9999, 300), rect(5, 6, 450, 340)],
  ['too small', rect(5, 6, 10, 10), rect(5, 6, 315, 250)],
  ['no numbers', { x: 'a', y: 7, height: Number.NaN }, rect(1536, 7, 360, 280)],
])('the companion opens with %s', (_, saved, bounds) => {
  expect(companionFromSaved(saved, main)).toEqual(bounds);
});

test.each([
  ['a panel with 120 × 20 of its top edge in sight', rect(1800, 1020, 620, 864), true, true],
  ['a panel with less of it', rect(1801, 1020, 620, 864), true, false],
  ['a panel with its top edge just too low', rect(1800, 1021, 620, 864), true, false],
  ['a panel whose top edge is above the screen', rect(100, -300, 620, 864), true, false],
  ['a panel on the second screen', rect(-700, 110, 620, 864), true, true],
  ['a panel between two screens, on neither with enough', rect(-100, 20, 200, 864), true, false],
  ['a companion with 120 × 80 of its foot in sight', rect(1800, -200, 360, 280), false, true],
  ['a companion with less of it', rect(1800, -201, 360, 280), false, false],
])('%s: %s', (_, window, grip, seen) => {
  expect(isOnScreen(window, [main, left], grip)).toBe(seen);
});

const low = { x: 1920, y: 0, width: 1280, height: 672 };
test.each([
  ['stays with its foot out of sight', rect(30, 400, 620, 864), [main], rect(30, 400, 620, 864)],
  ['is cut to its display, and lies there whole', rect(30, 40, 620, 1200), [main, left], rect(30, 0, 620, 1040)],
  [
    'is cut to the lower one of two, where most of it is',
    rect(1800, -20, 620, 864),
    [main, low],
    rect(1800, 0, 620, 672),
  ],
  ['lies whole on a display that is lower than panels are', rect(2000, 300, 620, 672), [low], rect(2000, 0, 620, 672)],
  ['grows to what all displays hold', rect(30, 500, 620, 672), [main], rect(30, 272, 620, 768)],
])('a panel %s', (_, panel, areas, bounds) => {
  expect(cutPanel(panel, areas, main)).toEqual(bounds);
});

test.each([
  ['a place in sight stays', rect(30, 40, 700, 900), rect(30, 40, 700, 900)],
  ['a place on a screen that has gone', rect(4000, 40, 700, 900), rect(610, 70, 700, 900)],
  ['a window larger than the screen', rect(4000, 40, 5000, 900), rect(0, 70, 1920, 900)],
  ['no place', { width: 700, height: 900 }, rect(610, 70, 700, 900)],
  ['no sound size', { x: 30, y: 40, width: -5, height: 'tall' }, main],
])('%s', (_, saved, bounds) => {
  expect(placeOnScreen(saved, [main], main, true)).toEqual(bounds);
});
