/*
 * Builds the motion records of things that rock, shake or sway about a point low in their picture.
 * The stops are percentages of dur, and the pet's own keyframes run over the same time, so both
 * stay in step. Effects marked counter have the turning of the thing undone, which lets a grain
 * fall straight down while the bird tilts. A dur has to remain a multiple of 0.05 s, because
 * film.ts draws the loop in whole pictures of 50 ms.
 */
import { effect, goes, motion, stops, swells, turns, widens } from './write';

/** Living and grown things. They stand beside the pet. */

/** It pecks twice, and a grain falls. */
export const bird = motion({
  dur: 4.2,
  origin: '50% 94%',
  hand: [82, 66],
  keys: turns({ 0: 0, 40: 0, 46: -6, 52: 0, 58: -5, 64: 0, 100: 0 }),
  petOrigin: '50% 100%',
  petKeys: turns({ 0: 0, 50: -0.8, 100: 0 }),
  fx: [
    effect('mote', [0.06, 0.56], 7, '#ffe08c', { delays: [1.1], counter: true, ...goes(24, [-8, 56], { from: 1 }) }),
  ],
});

const FLICKER = 'brightness';
/**
 * Written with stops because brightness changes along with the angle. It is no drop-shadow, so the
 * filter stays in the keyframes and no shadow copy is made.
 */
export const candle = motion({
  dur: 4.8,
  origin: '50% 92%',
  hand: [66, 68],
  keys: stops({
    0: `transform: rotate(-0.4deg); filter: ${FLICKER}(1)`,
    24: `transform: rotate(0.2deg); filter: ${FLICKER}(1.05)`,
    40: `transform: rotate(0.4deg); filter: ${FLICKER}(1.02)`,
    62: `transform: rotate(0deg); filter: ${FLICKER}(1.07)`,
    100: `transform: rotate(-0.4deg); filter: ${FLICKER}(1)`,
  }),
  fx: [effect('glow', [0.5, 0.26], 110, '#ffcf6b', swells(0.14, 0.34))],
});

/** The dragon in there wants to get out. */
export const dragonegg = motion({
  dur: 7,
  origin: '50% 94%',
  hand: [79, 68],
  keys: turns({ 0: 0, 40: 0, 44: 2.6, 48: -2.4, 52: 2, 56: -1.2, 62: 0, 100: 0 }),
  petOrigin: '50% 95%',
  petKeys: turns({ 0: 0, 42: 0, 48: 0.9, 62: 0, 100: 0 }),
  fx: [effect('glow', [0.5, 0.49], 84, '#ffe9a8', { delays: [1.6], ...swells(0, 0.5) })],
});

/**
 * The first ring starts below the picture, at 112 % of its height. Counter undoes rotate() alone,
 * so this ring still grows and shrinks with the flower.
 */
export const lotus = motion({
  dur: 7.5,
  origin: '50% 88%',
  ease: 'cubic-bezier(.37,0,.63,1)',
  hand: [86, 78],
  keys: turns({ 0: [-0.6, 'scale(0.98)'], 50: [0.6, 'scale(1.03)'], 100: [-0.6, 'scale(0.98)'] }),
  fx: [
    // Its anchor is the middle of its upper left quarter.
    effect('ring', [0.735, 1.12], 88, '#bfe2ff', { counter: true, ...widens(70, 0.6, 0.24, 'translate(-50%, -50%) ') }),
    effect('ring', [0.5, 0.88], 64, '#ffc2d3', { delays: [3], ...widens(70, 0.5, 0.24) }),
  ],
});

/**
 * Falls of 42 to 48 px are meant for a picture 187 px wide, about a quarter of its width, and
 * scale with it.
 */
export const mushroom = motion({
  dur: 6.2,
  origin: '50% 92%',
  hand: [66, 74],
  keys: turns({ 0: -0.8, 50: 0.9, 100: -0.8 }),
  fx: [
    effect('mote', [0.2, 0.62], 8, '#ffe9ad', { counter: true, travel: [-10, 44] }),
    effect('mote', [0.82, 0.6], 9, '#ffe9ad', { delays: [1.4], counter: true, travel: [12, 42] }),
    effect('mote', [0.36, 0.62], 7, '#ffe9ad', { delays: [3.1], counter: true, travel: [-4, 48] }),
  ],
});

export const pebble = motion({
  dur: 5.8,
  origin: '50% 91%',
  ease: 'cubic-bezier(.42,0,.58,1)',
  hand: [88, 68],
  keys: turns({
    0: [0, 'translateX(0)'],
    30: [-2.6, 'translateX(-1.6%)'],
    66: [2, 'translateX(1.2%)'],
    100: [0, 'translateX(0)'],
  }),
  fx: [effect('glow', [0.38, 0.44], 56, '#ffffff', { delays: [1], ...swells(0, 0.7) })],
});

/**
 * It rests until 30 %, or 1.44 s, shakes until 62 %, or 2.98 s, and then stands still for the
 * remainder of the loop.
 */
export const piggybank = motion({
  dur: 4.8,
  origin: '50% 94%',
  ease: 'cubic-bezier(.45,0,.55,1)',
  hand: [86, 74],
  keys: turns({ 0: 0, 30: 0, 36: 2.4, 42: -2.4, 48: 2, 54: -1.4, 62: 0, 100: 0 }),
  fx: [effect('mote', [0.56, 0.08], 13, '#ffe08c', { delays: [0.9], ...goes(22, [6, -26], { from: 0.4, to: 0.9 }) })],
});

/**
 * The second mote has its own delay of 2.4 s; without it, it would follow the first after 0.3 s.
 */
export const sprout = motion({
  dur: 6,
  origin: '50% 92%',
  hand: [76, 70],
  keys: turns({ 0: [-0.6, 'skewX(-1.2deg)'], 50: [0.6, 'skewX(1.4deg)'], 100: [-0.6, 'skewX(-1.2deg)'] }),
  fx: [effect('mote', [0.74, 0.2], 8, '#d9f6d2', { n: 2, delays: [0, 2.4], ...goes(54, [10, -34]) })],
});

/**
 * The strength has to stay the last number, right before the two closing brackets: that is how
 * motion.ts finds the shadow and reads how strong it is.
 */
const shadow = (down: number, blur: number, strength: number) =>
  `filter: drop-shadow(0 ${down}px ${blur}px rgb(40 45 60 / ${strength}))`;
/**
 * The shadow at 58 % is the strongest, so its offset of 4 px and blur of 6 px hold for the whole
 * loop. The other stops set its opacity alone, such as 0.16 / 0.22 = 0.727 at 22 %. The pet
 * stretches twice in the 8 s, from its lower edge, so its feet stay down.
 */
export const zenpebbles = motion({
  dur: 8,
  origin: '45% 90%',
  hand: [76, 66],
  keys: stops({
    0: `transform: rotate(0deg); ${shadow(3, 5, 0.2)}`,
    22: `transform: rotate(-1.1deg); ${shadow(2, 4, 0.16)}`,
    40: `transform: rotate(-0.3deg); ${shadow(3, 5, 0.19)}`,
    58: `transform: rotate(0.9deg); ${shadow(4, 6, 0.22)}`,
    76: `transform: rotate(0.2deg); ${shadow(3, 5, 0.2)}`,
    100: `transform: rotate(0deg); ${shadow(3, 5, 0.2)}`,
  }),
  petOrigin: '50% 100%',
  petKeys: stops({
    0: 'transform: scaleY(1)',
    22: 'transform: scaleY(1.012)',
    40: 'transform: scaleY(1.004)',
    58: 'transform: scaleY(1.012)',
    76: 'transform: scaleY(1.003)',
    100: 'transform: scaleY(1)',
  }),
});
