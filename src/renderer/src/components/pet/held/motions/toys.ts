/*
 * Builds the records of more things that stand on the ground, as plain data made once at load.
 * Most of the work is in the timing of the stops: a hop, a bounce or a squeeze is a few close
 * stops between longer rests, and where the pet joins in, its keys follow the beat of the thing.
 * Loops close on the stop they began with, and effects made by goes, flares, twinkles or widens
 * are invisible at both ends, so their restart does not show. Where one stretch needs its own
 * timing, the stop at its start carries it.
 */
import { effect, flares, goes, motion, stops, swells, turns, twinkles, widens } from './write';

/** Things to play with, and things that were won. They stand beside the pet. */

export const chessknight = motion({
  dur: 5.8,
  origin: '50% 92%',
  ease: 'cubic-bezier(.4,0,.6,1)',
  hand: [72, 64],
  keys: turns({
    0: 0,
    34: 0,
    42: [-2.6, 'translateY(-7%)'],
    50: [0, 'translateY(0)'],
    54: [0.6, 'translateY(-1%)'],
    58: 0,
    100: 0,
  }),
  fx: [
    effect('ring', [0.49, 0.92], 70, '#e2d5ff', { delays: [2], counter: true, ...widens(26, 0.8, 0.24) }),
    effect('glow', [0.42, 0.3], 30, '#ffffff', { delays: [1.1], ...flares(0, 24, 0.6) }),
  ],
});

/**
 * Within this module the name hides the global console, so a console.log written here would look
 * for log on this record. Two presses of 1px, at 16 and 34, come before a lift of 2px at 60. The
 * shift follows the rotate in each stop and so runs along the tilted axis.
 */
export const console = motion({
  dur: 5.4,
  origin: '50% 92%',
  ease: 'cubic-bezier(.33,0,.67,1)',
  hand: [80, 64],
  keys: turns({
    0: [0, 'translateY(0)'],
    16: [-1.6, 'translateY(1px)'],
    24: [0.8, 'translateY(0)'],
    34: [-1.4, 'translateY(1px)'],
    60: [1.4, 'translateY(-2px)'],
    100: [0, 'translateY(0)'],
  }),
  fx: [effect('glow', [0.5, 0.34], 90, '#a5aaff', swells(0.16, 0.44))],
});

/** It is thrown up, and lands with a little dust. */
export const die = motion({
  dur: 4.6,
  origin: '50% 92%',
  ease: 'cubic-bezier(.34,1.3,.64,1)',
  hand: [88, 62],
  keys: turns({ 0: 0, 30: 0, 40: [-6, 'translateY(-12%)'], 50: [5, 'translateY(0)'], 58: -2, 66: 0, 100: 0 }),
  fx: [
    effect('puff', [0.3, 0.9], 9, '#d7c7b8', {
      n: 2,
      delays: [1.35, 1.45],
      counter: true,
      ...goes(22, [-28, -6], { peak: 0.5, from: 0.3, to: 1.8 }),
    }),
    effect('puff', [0.7, 0.9], 9, '#d7c7b8', {
      n: 2,
      delays: [1.35, 1.45],
      counter: true,
      ...goes(22, [26, -6], { peak: 0.5, from: 0.3, to: 1.8 }),
    }),
  ],
});

/**
 * Two strums a loop, at 25 and 75, and the pet dips by 2px at both. The note starts large because
 * from and to are 1.8 and 3.2: at 17 per cent it is at translate(-3.3px, -9.9px) with scale 2.01,
 * and it has faded at 86.
 */
export const guitar = motion({
  dur: 4,
  origin: '50% 92%',
  hand: [64, 60],
  keys: turns({ 0: -2, 25: 4, 50: -2, 75: 4, 100: -2 }),
  petOrigin: '50% 92%',
  petKeys: turns({
    0: [0, 'translateY(0)'],
    25: [1.2, 'translateY(2px)'],
    50: [0, 'translateY(0)'],
    75: [1.2, 'translateY(2px)'],
    100: [0, 'translateY(0)'],
  }),
  fx: [
    effect('note', [0.24, 0.42], 12, '#ffe08c', {
      counter: true,
      ...goes(86, [-22, -66], { peak: 0.95, from: 1.8, to: 3.2 }),
    }),
  ],
});

/**
 * Rope and pet rise at the same stops, 25 and 75, by 9px and 1.5px; move them together or the jump
 * falls apart. The delays of the motes lie 1.6 apart, half the loop, which makes one for each
 * jump.
 */
export const jumprope = motion({
  dur: 3.2,
  origin: '50% 92%',
  ease: 'cubic-bezier(.3,.1,.7,.9)',
  hand: [74, 26],
  keys: turns({
    0: [0, 'translateY(0) skewX(0deg)'],
    25: [-1.4, 'translateY(-9px) skewX(2deg)'],
    50: [0, 'translateY(0) skewX(0deg)'],
    75: [1.4, 'translateY(-9px) skewX(-2deg)'],
    100: [0, 'translateY(0) skewX(0deg)'],
  }),
  petOrigin: '50% 92%',
  petKeys: stops({
    0: 'transform: translateY(0)',
    25: 'transform: translateY(-1.5px)',
    50: 'transform: translateY(0)',
    75: 'transform: translateY(-1.5px)',
    100: 'transform: translateY(0)',
  }),
  fx: [
    effect('mote', [0.5, 0.94], 7, '#e9e3f7', {
      n: 2,
      delays: [0.7, 2.3],
      ...goes(26, [-20, -8], { from: 0.6, to: 1.6 }),
    }),
  ],
});

/** Its steps are heavy: each ends with a jolt. */
const STEP = 'animation-timing-function: cubic-bezier(.5,0,.9,.6)';
/**
 * In CSS a timing function inside a stop governs the way to the next stop only, so STEP shapes the
 * two lifts, 0 to 20 and 50 to 70. The jolt is the drop of 3px that follows within 5 per cent of
 * the loop. STEP has no closing semicolon because stops adds one.
 */
export const robot = motion({
  dur: 3.6,
  origin: '50% 94%',
  ease: 'linear',
  hand: [84, 70],
  keys: stops({
    0: `transform: rotate(0deg) translateY(0); ${STEP}`,
    20: 'transform: rotate(-4deg) translateY(-3px)',
    25: 'transform: rotate(-3deg) translateY(0)',
    50: `transform: rotate(0deg) translateY(0); ${STEP}`,
    70: 'transform: rotate(4deg) translateY(-3px)',
    75: 'transform: rotate(3deg) translateY(0)',
    100: 'transform: rotate(0deg) translateY(0)',
  }),
  fx: [
    effect('glow', [0.5, 0.08], 36, '#ff8f7a', flares(0, 46, 0.9)),
    effect('glow', [0.5, 0.35], 80, '#ffe9a8', swells(0.1, 0.34)),
    effect('glow', [0.5, 0.7], 44, '#ff8f7a', { delays: [0.9], ...swells(0.06, 0.5) }),
  ],
});

/**
 * The flame shares the loop of the rocket and is brightest at 50, where the rocket is highest.
 * Three puffs start a third of the loop apart and each lasts half of it, so they overlap and the
 * smoke does not break off.
 */
export const rocket = motion({
  dur: 3.6,
  origin: '50% 90%',
  hand: [68, 58],
  keys: turns({ 0: [-1, 'translateY(0)'], 50: [1, 'translateY(-10px)'], 100: [-1, 'translateY(0)'] }),
  fx: [
    effect('puff', [0.5, 0.97], 12, '#e9e3f7', {
      n: 3,
      delays: [0, 1.2, 2.4],
      ...goes(50, [-22, 12], { peak: 0.6, from: 0.4, to: 2 }),
    }),
    effect('glow', [0.5, 0.92], 54, '#ffb545', swells(0.3, 0.8)),
    effect('glow', [0.48, 0.43], 22, '#ffffff', { delays: [1.4], ...flares(0, 36, 0.9) }),
  ],
});

/** Squeezed twice, and nobody can resist. */
const SQUEAK = 'animation-timing-function: cubic-bezier(.2,.8,.3,1)';
/**
 * SQUEAK stands at 30 and 44, where the two squeezes begin, and gives them a fast start. Width and
 * height trade against each other, 1.08 by 0.9 and 0.97 by 1.04, so the body seems to keep its
 * volume.
 */
export const rubberchicken = motion({
  dur: 3.4,
  origin: '50% 93%',
  ease: 'linear',
  hand: [66, 66],
  keys: stops({
    0: 'transform: rotate(0deg) scale(1, 1)',
    30: `transform: rotate(0deg) scale(1, 1); ${SQUEAK}`,
    36: 'transform: rotate(-5deg) translateY(3px) scale(1.08, 0.9)',
    44: `transform: rotate(2deg) scale(0.97, 1.04); ${SQUEAK}`,
    50: 'transform: rotate(-5deg) translateY(3px) scale(1.08, 0.9)',
    58: 'transform: rotate(3deg) scale(0.97, 1.04)',
    68: 'transform: rotate(-1deg) scale(1, 1)',
    76: 'transform: rotate(0deg) scale(1, 1)',
    100: 'transform: rotate(0deg) scale(1, 1)',
  }),
});

/**
 * The ring runs twice for each rocking, 2.1 against 4.2. With widens(100) the stop at until and
 * the one at 100 are the same key, which leaves stops at 0, 25 and 100. The flatness of 0.2 lays
 * the ring on the water: scale(0.7, 0.14) at 25, scale(1.6, 0.32) at the end.
 */
export const rubberduck = motion({
  dur: 4.2,
  origin: '50% 88%',
  hand: [86, 66],
  keys: turns({ 0: -2.8, 50: 2.8, 100: -2.8 }),
  fx: [effect('ring', [0.5, 0.93], 76, '#bfe2ff', { dur: 2.1, ...widens(100, 0.8, 0.2) })],
});

/**
 * The second bounce is lower, 10px after 22px, and its landing softer, 0.98 of the height after
 * 0.96; from 76 on the ball rests. The pet stretches while the ball is up and sinks when it lands,
 * so its stops at 20, 40 and 54 belong to those of the ball.
 */
export const soccer = motion({
  dur: 4,
  origin: '50% 92%',
  ease: 'cubic-bezier(.25,.1,.4,1)',
  hand: [86, 64],
  keys: turns({
    0: [0, 'translateY(0)'],
    20: [6, 'translateY(-22px)'],
    40: [0, 'translateY(0) scaleY(0.96)'],
    54: [-4, 'translateY(-10px)'],
    68: [0, 'translateY(0) scaleY(0.98)'],
    76: [0, 'translateY(0)'],
    100: [0, 'translateY(0)'],
  }),
  petOrigin: '50% 100%',
  petKeys: stops({
    0: 'transform: scaleY(1)',
    20: 'transform: scaleY(1.012)',
    40: 'transform: scaleY(0.992)',
    54: 'transform: scaleY(1.006)',
    70: 'transform: scaleY(1)',
    100: 'transform: scaleY(1)',
  }),
  fx: [
    effect('mote', [0.3, 0.95], 6, '#8fd3a0', { n: 2, delays: [0.7, 0.78], counter: true, ...goes(18, [-22, -14]) }),
    effect('mote', [0.7, 0.95], 6, '#8fd3a0', { n: 2, delays: [0.7, 0.78], counter: true, ...goes(18, [22, -16]) }),
  ],
});

/**
 * Each side is nearly held, -2.8 to -2.4 and 2.6 to 2.2, so the mask lingers there before it turns
 * over.
 */
export const theatremask = motion({
  dur: 5.4,
  origin: '45% 92%',
  ease: 'cubic-bezier(.4,0,.6,1)',
  hand: [84, 72],
  keys: turns({ 0: 0, 24: -2.8, 40: -2.4, 64: 2.6, 80: 2.2, 100: 0 }),
});

/**
 * Brightness is written in each stop, also where it is 1, so that it blends over the whole loop
 * together with the lift. The cup is brightest on the first tilt, 1.08 at 26, and close to plain
 * on the second. The three sparks begin 0.5 apart and each lasts 34 per cent of the loop, so they
 * overlap as they run over the cup.
 */
const shine = (strength: number) => `filter: brightness(${strength})`;
export const trophy = motion({
  dur: 5.2,
  origin: '50% 93%',
  ease: 'cubic-bezier(.32,0,.42,1)',
  hand: [82, 44],
  keys: stops({
    0: `transform: rotate(0deg) translateY(0); ${shine(1)}`,
    26: `transform: rotate(-2deg) translateY(-4%); ${shine(1.08)}`,
    48: `transform: rotate(1.6deg) translateY(-4%); ${shine(1.02)}`,
    70: `transform: rotate(0deg) translateY(0); ${shine(1)}`,
    100: `transform: rotate(0deg) translateY(0); ${shine(1)}`,
  }),
  petOrigin: '50% 100%',
  petKeys: stops({
    0: 'transform: scaleY(1)',
    26: 'transform: scaleY(1.012)',
    48: 'transform: scaleY(1.01)',
    70: 'transform: scaleY(1)',
    100: 'transform: scaleY(1)',
  }),
  fx: [
    effect('spark', [0.3, 0.14], 14, '#fff6c8', { delays: [0.3], ...twinkles(34, 1.3) }),
    effect('spark', [0.72, 0.24], 10, '#fff6c8', { delays: [0.8], ...twinkles(34, 1.3) }),
    effect('spark', [0.52, 0.52], 6, '#fff6c8', { delays: [1.3], ...twinkles(34, 1.3) }),
  ],
});
