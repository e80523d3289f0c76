import { prng } from '../../../../../shared/sky/random';

/** One of the stars that stand behind the day's own. */
export interface BackgroundStar {
  /** In a box of 100 units. */
  x: number;
  y: number;
  r: number;
  op: number;
  twinkle: boolean;
  /** Seconds that a twinkle takes, and before the first one. */
  dur: number;
  delay: number;
}

const round = (value: number, digits: number): number => Math.round(value * 10 ** digits) / 10 ** digits;

/** The same in every sky and every window. */
export const STARS: readonly BackgroundStar[] = (() => {
  const draw = prng(388823);
  return Array.from({ length: 22 }, () => {
    const twinkle = draw() < 0.8;
    // Each takes its number from the same row: their order is their look.
    const x = round(draw() * 100, 1);
    const y = round(draw() * 100, 1);
    const r = round(0.2 + draw() * 0.35, 2);
    const op = round(twinkle ? 0.45 + draw() * 0.3 : 0.14 + draw() * 0.2, 2);
    return { x, y, r, op, twinkle, dur: round(3 + draw() * 4, 1), delay: round(draw() * 6, 1) };
  });
})();
