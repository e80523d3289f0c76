/*
 * Checks the arithmetic behind the drawn sky without a canvas: palettes, the number and layout of
 * stars, their drift and their links. Where chance plays a part, a fixed `random` is passed in, so
 * that results can be worked out by hand.
 */
import { expect, test } from 'vitest';
import { buildPalettes, lerpPalette } from './palettes';
import { drift, layoutParticles, links, particleTarget } from './particles';

const { idle, focus, break: rest } = buildPalettes('#f00', '#00ff00', 'no colour');

test('all three skies take their hues from the theme, and blend as numbers', () => {
  expect([idle.glowH, focus.particleH, rest.lineH]).toEqual([0, 120, 0]);
  // Hues take no short way round the circle: halfway from 350 to 10 is 180, not 0.
  const half = lerpPalette({ ...idle, glowH: 350 }, { ...focus, glowH: 10 }, 0.5);
  expect([half.glowH, half.ring, half.pulseDuration]).toEqual([180, 0.5, 3250]);
});

test('a sky has as many stars as it has room for, and keeps them when the room changes', () => {
  // 560 × 700 / 3500 is 112, cut to 80; 400 × 100 gives 11, raised to 24; 600 × 400 gives 68.6,
  // rounded to 69.
  expect(
    [
      [560, 700],
      [400, 100],
      [600, 400],
    ].map(([w = 0, h = 0]) => particleTarget({ w, h })),
  ).toEqual([80, 24, 69]);
  const wide = layoutParticles([], null, { w: 600, h: 400 });
  const narrow = layoutParticles(wide, { w: 600, h: 400 }, { w: 300, h: 400 });
  expect(narrow.map(({ x, y }) => [x, y])).toEqual(wide.slice(0, 34).map(({ x, y }) => [x / 2, y]));
});

test('stars drift by time, however often they are drawn, come back at the other edge, and bubble only in a break', () => {
  // 0.99 lies above each chance used here, so no star is nudged and no bubble starts.
  const calm = () => 0.99;
  const size = { w: 600, h: 400 };
  const start = { x: 100, y: 399, vx: 1, vy: 0.5, bubblePhase: 0.5, bubbleAngle: 0 };
  const drawn = (times: number, frames: number) => {
    const stars = [{ ...start }];
    for (let n = 0; n < times; n++) drift(stars, size, focus, frames, calm);
    return stars[0] as typeof start;
  };
  const [often, seldom] = [drawn(60, 1), drawn(30, 2)];
  expect(often.x).toBeCloseTo(seldom.x, 0);
  expect(often.x).toBeGreaterThan(140);
  expect([often.y, often.bubblePhase]).toEqual([expect.any(Number), 0]);
  // From 399 it passes 408, returns at -8 and drifts on to about 10.
  expect(often.y).toBeLessThan(30);
  const bubbling = [{ ...start }];
  drift(bubbling, size, rest, 18, calm);
  // 18 of 180 frames add 0.1 to 0.5.
  expect(bubbling[0]?.bubblePhase).toBeCloseTo(0.6);
});

test('each star is joined to its nearest neighbours within reach', () => {
  const at = (x: number) => ({ x, y: 0, vx: 0, vy: 0, bubblePhase: 0, bubbleAngle: 0 });
  // Pair 1–10 stays because 10 has only two links by then; 0–10 comes last, when both ends have
  // three, and is refused.
  const found = links([0, 1, 3, 6, 10, 50].map(at), 11).map(({ from, to }) => [from.x, to.x]);
  expect(found.slice(0, 2)).toEqual([
    [0, 1],
    [1, 3],
  ]);
  expect(found.flat()).not.toContain(50);
  // The two ends may still need one that has enough.
  expect(found).toContainEqual([1, 10]);
});
