/*
 * Builds the motion records of things that swing about a point in their upper part. The first and
 * last stops are equal, so the endless loop closes without a jump. Index.ts spreads the exports
 * into one map, which makes each exported name the key of its thing; helpers such as the easing
 * stay unexported.
 */
import { effect, motion, stops, swells, turns, twinkles, widens } from './write';

/** Things that hang from the pet's hand, and swing. */

const PENDULUM = 'cubic-bezier(.37,0,.63,1)';

export const briefcase = motion({
  dur: 5.4,
  origin: '50% 16%',
  ease: PENDULUM,
  hand: [50, 17],
  keys: turns({ 0: -2.4, 50: 2.6, 100: -2.4 }),
});

/**
 * The rings take 2.2 s, half a swing, and so widen twice in each loop.
 */
export const headphones = motion({
  dur: 4.4,
  origin: '50% 9%',
  hand: [66, 13],
  keys: turns({ 0: -1.6, 50: 1.6, 100: -1.6 }),
  fx: [
    effect('ring', [0.2, 0.69], 60, '#ffb8a6', { dur: 2.2, ...widens(100, 0.5) }),
    effect('ring', [0.8, 0.69], 60, '#ffb8a6', { dur: 2.2, delays: [0.4], ...widens(100, 0.5) }),
  ],
});

/**
 * MotionCss takes the shadow out of these stops and puts the strongest, 0.45, on a copy of the
 * picture. The copy then fades between 0.3 / 0.45 = 0.667 and 1.
 */
export const lantern = motion({
  dur: 5,
  origin: '50% 12%',
  ease: PENDULUM,
  hand: [50, 10],
  keys: stops({
    0: 'transform: rotate(-3.4deg); filter: drop-shadow(0 2px 6px rgb(255 181 69 / 0.3))',
    50: 'transform: rotate(3.4deg); filter: drop-shadow(0 2px 10px rgb(255 181 69 / 0.45))',
    100: 'transform: rotate(-3.4deg); filter: drop-shadow(0 2px 6px rgb(255 181 69 / 0.3))',
  }),
  fx: [effect('glow', [0.5, 0.6], 130, '#ffcf6b', { dur: 2.5, ...swells(0.12, 0.3) })],
});

export const pawcharm = motion({
  dur: 4.6,
  origin: '46% 8%',
  ease: PENDULUM,
  hand: [46, 12],
  keys: turns({ 0: -4.5, 50: 4.5, 100: -4.5 }),
  fx: [effect('spark', [0.26, 0.5], 14, '#fff6c8', { delays: [1.2], ...twinkles(34, 1.5) })],
});

export const scarf = motion({
  dur: 5.6,
  origin: '50% 32%',
  ease: PENDULUM,
  hand: [66, 26],
  keys: turns({ 0: [-1.4, 'skewX(-1.6deg)'], 50: [1.6, 'skewX(2deg)'], 100: [-1.4, 'skewX(-1.6deg)'] }),
  fx: [effect('mote', [0.24, 0.1], 9, '#e6f3ff', { dur: 2.8, travel: [-14, 62] })],
});

export const suitcase = motion({
  dur: 5.2,
  origin: '51% 10%',
  ease: PENDULUM,
  hand: [51, 10],
  keys: turns({ 0: -2.2, 50: 2.4, 100: -2.2 }),
});
