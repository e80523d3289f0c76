/*
 * Builds motion records whose origin lies in or near the middle of the picture, so the things tilt
 * about themselves and do not rock on a foot. They are plain data, made once at load.
 */
import { draws, effect, goes, motion, stops, turns, widens } from './write';

/** Things that turn about their middle. */

export const controller = motion({
  dur: 3.4,
  origin: '50% 64%',
  hand: [88, 66],
  keys: turns({ 0: -2, 20: 1.5, 32: -0.5, 60: 2, 100: -2 }),
  fx: [effect('ring', [0.7, 0.53], 44, '#e2d5ff', widens(45, 0.7))],
});

/**
 * The shadow drops further and softens as the weight goes up: 2px down with 3px of blur at the
 * bottom, 9px with 7px at the top.
 */
const weight = (down: number, blur: number) => `filter: drop-shadow(0 ${down}px ${blur}px rgb(30 27 58 / 0.3))`;
export const dumbbell = motion({
  dur: 4.4,
  origin: '50% 50%',
  ease: 'cubic-bezier(.5,0,.5,1)',
  hand: [50, 51],
  keys: stops({
    0: `transform: translateY(5%) rotate(-3deg); ${weight(2, 3)}`,
    40: `transform: translateY(-7%) rotate(4deg); ${weight(9, 7)}`,
    55: `transform: translateY(-6%) rotate(3.4deg); ${weight(8, 7)}`,
    100: `transform: translateY(5%) rotate(-3deg); ${weight(2, 3)}`,
  }),
});

/**
 * The pet shakes its head on stops of its own, 40, 50 and 60, but both rest until 30 and again
 * from 72.
 */
export const jokeglasses = motion({
  dur: 4.2,
  origin: '50% 42%',
  ease: 'ease-out',
  hand: [90, 48],
  keys: turns({ 0: 0, 30: 0, 38: [4, 'translateY(-2%)'], 46: -4, 54: [4, 'translateY(-2%)'], 62: -2, 72: 0, 100: 0 }),
  petOrigin: '50% 88%',
  petKeys: turns({ 0: 0, 30: 0, 40: 3, 50: -3, 60: 2, 72: 0, 100: 0 }),
});

/**
 * CSS counts degrees clockwise from the right, so the lines point up to the left (205), straight
 * up (270) and up to the right (-25).
 */
export const maracas = motion({
  dur: 3.2,
  origin: '50% 57%',
  ease: 'cubic-bezier(.3,0,.7,1)',
  hand: [54, 74],
  keys: turns({
    0: 0,
    10: [-7, 'translateY(-4px)'],
    20: [6, 'translateY(2px)'],
    30: [-7, 'translateY(-4px)'],
    40: [6, 'translateY(2px)'],
    52: 0,
    100: 0,
  }),
  fx: [
    effect('line', [0.12, 0.2], 16, '#ffb8a6', { delays: [2.5], ...draws(22, 205) }),
    effect('line', [0.5, 0.04], 12, '#ffe08c', { delays: [2.62], ...draws(22, 270) }),
    effect('line', [0.88, 0.2], 16, '#ffe08c', { delays: [2.74], ...draws(22, -25) }),
  ],
});

/**
 * The motes run once, twice and three times a loop: 9, 4.5 and 3.
 */
export const planet = motion({
  dur: 9,
  origin: '49% 50%',
  hand: [74, 60],
  keys: turns({ 0: -4, 50: 4, 100: -4 }),
  fx: [
    effect('mote', [0.2, 0.24], 8, '#ffe08c', { counter: true, ...goes(60, [14, -10]) }),
    effect('mote', [0.93, 0.62], 7, '#e2d5ff', { dur: 4.5, counter: true, ...goes(70, [8, 10]) }),
    effect('mote', [0.1, 0.8], 6, '#ffc2d3', { dur: 3, counter: true, ...goes(80, [-6, 9]) }),
  ],
});
