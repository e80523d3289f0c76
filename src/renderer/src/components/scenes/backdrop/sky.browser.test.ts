/*
 * Runs the sky on a real canvas and reads pixels back, to show that the ground reaches the lowest
 * visible row after each change of size. Frozen and without stars or rings, nothing but ground and
 * glow is drawn.
 */
import { expect, test } from 'vitest';
import { buildPalettes } from './palettes';
import { createSky } from './sky';

const GROUND = { colors: ['#000040', '#000080', '#0000c0', '#0000ff'], strength: 0.5 };

test('the sky fills its place while that grows, and again after the graphics have crashed', async () => {
  const canvas = document.createElement('canvas');
  const still = { rings: false, stars: false, frozen: true, watched: true };
  const sky = createSky(canvas, { centerY: 0.5, ground: GROUND, ...still });
  const blueAt = (y: number) => canvas.getContext('2d')?.getImageData(0, y * devicePixelRatio, 1, 1).data[2];
  sky.become(buildPalettes('#ff0000', '#ff0000', '#ff0000').idle);

  sky.resize({ w: 50, h: 400 }, 100);
  expect(blueAt(99)).toBe(0xff);
  // At once: the next picture may be late.
  sky.resize({ w: 50, h: 400 }, 300);
  // 300 exceeds the 196 drawn before (100 and 96 spare), so `resize` paints within the call.
  expect(blueAt(299)).toBe(0xff);
  await expect.poll(() => canvas.style.height).toBe('300px');
  sky.resize({ w: 50, h: 400 }, 80);
  await expect.poll(() => canvas.style.height).toBe('80px');
  expect(blueAt(79)).toBe(0xff);

  // Setting the width, even to the same value, empties a canvas.
  canvas.width += 0;
  expect(blueAt(79)).toBe(0);
  canvas.dispatchEvent(new Event('contextrestored'));
  expect(blueAt(79)).toBe(0xff);
  sky.end();
});
