/*
 * At module load, builds one motion record for each thing as plain data; nothing here runs again
 * afterwards. The stops go through turns or stops, which write them out as CSS keyframe text,
 * effect describes a particle, and motion fills in what is left out, such as a missing ease, pet
 * motion or particle count. First and last stops are equal in the keys of each thing and pet,
 * since a difference would show as a jump when the loop starts again. Origins lie near the foot,
 * so the things rock on their base.
 */
import { draws, effect, flares, goes, motion, stops, swells, turns, twinkles } from './write';

/** Things to work, to cook and to wonder with. They stand beside the pet. */

export const bookstack = motion({
  dur: 6.8,
  origin: '50% 94%',
  ease: 'cubic-bezier(.45,0,.55,1)',
  hand: [86, 66],
  keys: turns({ 0: 0, 26: -1.4, 52: 1.2, 76: -0.6, 100: 0 }),
  petOrigin: '50% 100%',
  petKeys: turns({ 0: 0, 28: 0.5, 54: -0.4, 78: 0, 100: 0 }),
  fx: [
    effect('mote', [0.26, 0.36], 6, '#fff3df', { n: 2, delays: [0.4, 3], ...goes(44, [-14, -30]) }),
    effect('mote', [0.78, 0.52], 5, '#fff3df', { n: 2, delays: [1.6, 4.4], ...goes(44, [16, -26]) }),
  ],
});

/** It takes a picture at 46 %. */
const CLICK_S = 1.6;
/**
 * The tilt holds from 24 to 42, so the small dip at 46 reads as the press of a button, and the pet
 * keeps its own lean until 60. With flares(0, 10) the stop at 0 is written twice and falls
 * together into one key; the light then peaks at 3, is out at 10 and stays dark to 100.
 */
export const camera = motion({
  dur: 5.4,
  origin: '50% 92%',
  ease: 'cubic-bezier(.42,0,.58,1)',
  hand: [90, 66],
  keys: turns({ 0: 0, 24: -2, 42: -2, 46: [-1.4, 'translateY(1.6%)'], 52: -2, 74: 0, 100: 0 }),
  petOrigin: '50% 100%',
  petKeys: turns({ 0: 0, 26: -0.8, 60: -0.8, 78: 0, 100: 0 }),
  fx: [
    effect('glow', [0.79, 0.34], 120, '#ffffff', { delays: [CLICK_S], ...flares(0, 10, 0.95) }),
    effect('line', [0.39, 0.62], 40, '#ffffff', { delays: [0.4], ...draws(18, 0, 0.5) }),
    effect('spark', [0.45, 0.56], 12, '#ffffff', { delays: [3.2], ...twinkles(24) }),
  ],
});

/**
 * Width and height change in opposite directions: 1.02 by 0.96 is a squash, 0.985 by 1.03 a
 * stretch, both from an origin near the brim's foot. The motes have a positive y in their travel,
 * which in CSS is downwards.
 */
export const chefhat = motion({
  dur: 5.4,
  origin: '50% 94%',
  ease: 'cubic-bezier(.33,0,.67,1)',
  hand: [76, 80],
  keys: turns({
    0: [0, 'scale(1, 1)'],
    30: [-1.6, 'scale(1.02, 0.96)'],
    56: [1.6, 'scale(0.985, 1.03)'],
    100: [0, 'scale(1, 1)'],
  }),
  fx: [
    effect('mote', [0.2, 0.62], 7, '#fff8ea', { n: 2, delays: [1, 1.3], counter: true, ...goes(32, [-12, 52]) }),
    effect('mote', [0.82, 0.6], 6, '#fff8ea', { n: 2, delays: [1.1, 1.5], counter: true, ...goes(32, [10, 50]) }),
  ],
});

/**
 * Brightness cannot go through turns, whose extra text lands inside the transform value, so the
 * ball writes full declarations with stops. Each stop names the filter as well, to let it blend
 * along with the turn. The small glow has half the loop of the ball, 3.6 against 7.2, and swells
 * twice each time. The motes are gone by 50 and their delays lie 3.6 apart, so one takes over from
 * the other.
 */
const deep = (strength: number) => `filter: brightness(${strength})`;
export const crystalball = motion({
  dur: 7.2,
  origin: '50% 93%',
  ease: 'cubic-bezier(.42,0,.58,1)',
  hand: [82, 68],
  keys: stops({
    0: `transform: rotate(-0.8deg); ${deep(1)}`,
    50: `transform: rotate(0.8deg); ${deep(1.1)}`,
    100: `transform: rotate(-0.8deg); ${deep(1)}`,
  }),
  petOrigin: '50% 95%',
  petKeys: stops({ 0: 'transform: scaleY(1)', 50: 'transform: scaleY(1.01)', 100: 'transform: scaleY(1)' }),
  fx: [
    effect('glow', [0.5, 0.44], 128, '#c9b3ff', swells(0.12, 0.4)),
    effect('mote', [0.4, 0.64], 6, '#fff6cf', { n: 2, delays: [0, 3.6], ...goes(50, [14, -50], { to: 1.4 }) }),
    effect('glow', [0.54, 0.44], 34, '#fff6cf', { dur: 3.6, ...swells(0.1, 0.8) }),
  ],
});

/**
 * The bubble has a loop of its own, 2.5 against 5, so it runs twice for each rocking of the flask.
 * Its three delays lie about a third of that loop apart, which keeps the stream even. By goes(96),
 * a bubble at 62 per cent has done 70 per cent of its way: translate(2.8px, -64.4px) at scale
 * 1.61.
 */
export const flask = motion({
  dur: 5,
  origin: '50% 93%',
  ease: 'cubic-bezier(.33,0,.67,1)',
  hand: [76, 72],
  keys: turns({ 0: -2, 50: 2, 100: -2 }),
  fx: [
    effect('bubble', [0.5, 0.6], 6, '#ffc2d3', {
      n: 3,
      dur: 2.5,
      delays: [0, 0.8, 1.6],
      ...goes(96, [4, -92], { from: 0.7, to: 2 }),
    }),
  ],
});

/**
 * Neither ease nor effects are given, so motion supplies ease-in-out and an empty list.
 */
export const globe = motion({
  dur: 8,
  origin: '50% 92%',
  hand: [66, 82],
  keys: turns({ 0: -1.4, 50: 1.6, 100: -1.4 }),
});

/**
 * Equal stops at 0 and 55 keep the glass still; then it shivers, each swing smaller than the last:
 * 1.4, -0.8, 0.4, -0.15. Five grains share a loop of 0.9 with delays 0.18 apart, a fifth of it, so
 * they fall as an even stream. Their keys are written by hand for a nearly steady fall, and travel
 * repeats the 21px at which the keys end; change both together. The puff is visible only up to 18
 * per cent of its loop.
 */
export const hourglass = motion({
  dur: 9,
  origin: '50% 92%',
  ease: 'ease-out',
  hand: [77, 56],
  keys: turns({
    0: [0, 'translateY(0)'],
    55: [0, 'translateY(0)'],
    59: [1.4, 'translateY(0.5px)'],
    64: [-0.8, 'translateY(0)'],
    69: [0.4, 'translateY(0)'],
    74: [-0.15, 'translateY(0)'],
    80: [0, 'translateY(0)'],
    100: [0, 'translateY(0)'],
  }),
  fx: [
    effect('mote', [0.5, 0.505], 4, '#d8b8d0', {
      ...{ n: 5, delays: [0, 0.18, 0.36, 0.54, 0.72], dur: 0.9, travel: [0, 21] },
      keys: stops({
        0: 'opacity: 0; transform: translate(0, 0)',
        5: 'opacity: 0.85; transform: translate(0, 1px)',
        30: 'opacity: 0.85; transform: translate(0, 7px)',
        60: 'opacity: 0.85; transform: translate(0, 14px)',
        82: 'opacity: 0.6; transform: translate(0, 19px)',
        92: 'opacity: 0; transform: translate(0, 21px)',
        100: 'opacity: 0; transform: translate(0, 21px)',
      }),
    }),
    effect('puff', [0.5, 0.615], 7, '#d8b8d0', {
      ...{ delays: [0.9], dur: 3 },
      keys: stops({
        0: 'opacity: 0; transform: scale(0.4)',
        6: 'opacity: 0.3; transform: scale(0.8)',
        18: 'opacity: 0; transform: scale(1.3)',
        100: 'opacity: 0; transform: scale(1.3)',
      }),
    }),
  ],
});

/**
 * It only rises by 2px and has no rotate, so it counts among the few things that the swing test in
 * things.test.ts finds without a turn. The large glow has half the loop and swells twice. The
 * shift given to the corner glow is repeated in each of its stops, because a transform in
 * keyframes replaces the one the element would otherwise have.
 */
export const laptop = motion({
  dur: 9,
  origin: '50% 92%',
  hand: [88, 70],
  keys: stops({ 0: 'transform: translateY(0)', 50: 'transform: translateY(-2px)', 100: 'transform: translateY(0)' }),
  fx: [
    effect('glow', [0.5, 0.46], 130, '#a5aaff', { dur: 4.5, ...swells(0.14, 0.34) }),
    // Its anchor is the lower right corner of the light.
    effect('glow', [0.77, 0.94], 50, '#dfe9ff', { delays: [1.5], ...swells(0, 0.5, 'translate(-50%, -50%) ') }),
    effect('glow', [0.7, 0.31], 12, '#fff3c4', { delays: [3], ...flares(0, 20, 0.95) }),
  ],
});

/**
 * The motes bring a travel but no keys, so motion leaves their keys empty. The catalogue test
 * counts the effects with keys of their own, and keys added here would change that number.
 */
export const microscope = motion({
  dur: 7,
  origin: '50% 94%',
  ease: 'cubic-bezier(.45,0,.55,1)',
  hand: [84, 62],
  keys: turns({ 0: 0, 30: -1.4, 54: -1.2, 80: 0.4, 100: 0 }),
  fx: [
    effect('glow', [0.48, 0.63], 64, '#d9f6d2', swells(0.2, 0.7)),
    effect('mote', [0.44, 0.6], 5, '#aee9ac', { travel: [-14, -26] }),
    effect('mote', [0.54, 0.6], 4, '#aee9ac', { delays: [2.4], travel: [12, -24] }),
  ],
});

/** It beats its wings. */
export const origami = motion({
  dur: 6.2,
  origin: '50% 92%',
  ease: 'cubic-bezier(.4,0,.5,1)',
  hand: [66, 72],
  keys: turns({
    0: [0, 'skewX(0deg)'],
    22: [-2.4, 'skewX(2.6deg) translateY(-3%)'],
    40: [1, 'skewX(-1.6deg)'],
    58: [-2.4, 'skewX(2.6deg) translateY(-3%)'],
    78: [0.6, 'skewX(-1deg)'],
    100: [0, 'skewX(0deg)'],
  }),
});

/**
 * Two sweeps a loop, with the pet leaning the other way at the same stops: the fan at -3 meets the
 * pet at 0.4. The delays of both effects interleave at 0, 1.4, 2.8 and 4.2. Three degrees is just
 * under the test's count of large swings, which asks for more than 3.
 */
export const paperfan = motion({
  dur: 6,
  origin: '50% 88%',
  ease: 'cubic-bezier(.42,0,.58,1)',
  hand: [54, 88],
  keys: turns({ 0: -3, 25: 3, 50: -3, 75: 3, 100: -3 }),
  petOrigin: '50% 88%',
  petKeys: turns({ 0: 0.4, 25: -0.6, 50: 0.4, 75: -0.6, 100: 0.4 }),
  fx: [
    effect('mote', [0.16, 0.2], 10, '#ffc2d3', {
      n: 2,
      delays: [0, 2.8],
      counter: true,
      ...goes(52, [-30, 40], { from: 0.5, to: 1.1 }),
    }),
    effect('mote', [0.8, 0.16], 8, '#ffe3ec', {
      n: 2,
      delays: [1.4, 4.2],
      counter: true,
      ...goes(52, [26, 34], { from: 0.5, to: 1.1 }),
    }),
  ],
});

/**
 * The strokes go between 5 and -3 degrees, weaken to 3, and rest from 84 on. By draws(90) the line
 * has half its length at 18, all of it at 54, and has faded at 90, so it vanishes while the pencil
 * rests.
 */
export const pencil = motion({
  dur: 4.4,
  origin: '46% 92%',
  ease: 'cubic-bezier(.45,.05,.55,.95)',
  hand: [63, 60],
  keys: turns({ 0: 0, 14: 5, 28: -3, 42: 5, 56: -3, 70: 3, 84: 0, 100: 0 }),
  petOrigin: '50% 92%',
  petKeys: turns({ 0: 0, 20: 0.6, 44: -0.4, 66: 0.5, 84: 0, 100: 0 }),
  fx: [effect('line', [0.3, 0.95], 36, '#e8892c', { counter: true, ...draws(90) })],
});

/** The soup is nearly ready. */
export const pot = motion({
  dur: 5.2,
  origin: '50% 94%',
  ease: 'cubic-bezier(.4,0,.6,1)',
  hand: [90, 60],
  keys: turns({ 0: 0, 20: -0.8, 28: 0.8, 36: -0.6, 44: 0.6, 56: 0, 100: 0 }),
  fx: [
    effect('steam', [0.34, 0.4], 12, '#fff4ea', { n: 3, delays: [0, 1.7, 3.4], travel: [-10, -56] }),
    effect('steam', [0.48, 0.38], 13, '#fff4ea', { n: 3, delays: [0.6, 2.3, 4], travel: [4, -64] }),
    effect('steam', [0.6, 0.4], 11, '#fff4ea', { n: 3, delays: [1.2, 2.9, 4.6], travel: [12, -54] }),
  ],
});

/**
 * A drop-shadow filter follows the outline of the picture, where a box-shadow would draw a
 * rectangle. Blur and strength grow together, from 3px at 0.2 to 9px at 0.5, and both ends of the
 * loop use the same pair. As a filter it needs stops and not turns.
 */
const gleam = (blur: number, strength: number) => `filter: drop-shadow(0 0 ${blur}px rgb(110 205 150 / ${strength}))`;
export const potion = motion({
  dur: 5,
  origin: '50% 92%',
  hand: [80, 62],
  keys: stops({
    0: `transform: rotate(-1.6deg); ${gleam(3, 0.2)}`,
    50: `transform: rotate(1.6deg); ${gleam(9, 0.5)}`,
    100: `transform: rotate(-1.6deg); ${gleam(3, 0.2)}`,
  }),
  fx: [
    effect('bubble', [0.5, 0.58], 5, '#aee9ac', {
      n: 3,
      dur: 2.5,
      delays: [0, 0.8, 1.6],
      ...goes(96, [3, -96], { from: 0.8, to: 2.2 }),
    }),
  ],
});

/**
 * Pressed to 0.94 of its height and then drawn out to 1.02, from an origin near the foot, so that
 * the top does most of the moving.
 */
export const scroll = motion({
  dur: 6.6,
  origin: '50% 92%',
  hand: [80, 58],
  keys: turns({ 0: [0, 'scaleY(1)'], 34: [-1, 'scaleY(0.94)'], 60: [0.8, 'scaleY(1.02)'], 100: [0, 'scaleY(1)'] }),
});

/**
 * The skew leans the same way as the turn at both ends, which bends the cloth as well as tipping
 * it.
 */
export const sock = motion({
  dur: 4.8,
  origin: '50% 90%',
  ease: 'cubic-bezier(.5,0,.5,1)',
  hand: [66, 24],
  keys: turns({ 0: [-3.6, 'skewX(-1.4deg)'], 50: [3.4, 'skewX(1.8deg)'], 100: [-3.6, 'skewX(-1.4deg)'] }),
});

/** The carriage moves on with each letter, and jumps back. */
export const typewriter = motion({
  dur: 3,
  origin: '50% 92%',
  ease: 'linear',
  hand: [90, 74],
  keys: stops({
    0: 'transform: translate(0, 0)',
    8: 'transform: translate(-1px, 1px)',
    16: 'transform: translate(-1px, 0)',
    24: 'transform: translate(-2px, 1px)',
    32: 'transform: translate(-2px, 0)',
    40: 'transform: translate(-3px, 1px)',
    48: 'transform: translate(-3px, 0)',
    56: 'transform: translate(-4px, 1px)',
    64: 'transform: translate(-4px, 0)',
    78: 'transform: translate(-4px, 0)',
    86: 'transform: translate(1px, 0)',
    92: 'transform: translate(0, 0)',
    100: 'transform: translate(0, 0)',
  }),
  fx: [
    effect('mote', [0.4, 0.3], 5, '#3c3f6b', { n: 2, delays: [2.2, 2.7], ...goes(26, [-8, -24]) }),
    effect('mote', [0.58, 0.3], 5, '#3c3f6b', { n: 2, delays: [2.45, 2.95], ...goes(26, [10, -22]) }),
  ],
});

/**
 * Two pulls to -11.2 degrees, of which only the first slackens to -10 before it lets go. The spark
 * shines once a loop: by twinkles(20, 1.8) it is largest at 10, turned by 45 degrees at scale 1.8,
 * and gone at 20.
 */
export const wrench = motion({
  dur: 4.8,
  origin: '50% 90%',
  ease: 'cubic-bezier(.5,0,.2,1)',
  hand: [54, 70],
  keys: turns({ 0: 0, 20: 0, 34: -11.2, 44: -10, 58: 0, 72: -11.2, 86: 0, 100: 0 }),
  fx: [effect('spark', [0.23, 0.71], 14, '#fff6c8', { delays: [0.9], counter: true, ...twinkles(20, 1.8) })],
});

/**
 * The ball shifts to the side it turns to, left with -3 degrees and right with 2.6, so it seems to
 * roll. The shift is in per cent of its own width. The delays 0.3, 1.6, 3 and 4.3 alternate
 * between the left and the right mote.
 */
export const yarn = motion({
  dur: 5.6,
  origin: '48% 93%',
  ease: 'cubic-bezier(.3,0,.7,1)',
  hand: [82, 68],
  keys: turns({
    0: [0, 'translateX(0)'],
    28: [-3, 'translateX(-2%)'],
    62: [2.6, 'translateX(1.6%)'],
    100: [0, 'translateX(0)'],
  }),
  fx: [
    effect('mote', [0.16, 0.4], 7, '#ffc2d3', { n: 2, delays: [0.3, 3], ...goes(46, [-20, -18]) }),
    effect('mote', [0.84, 0.36], 6, '#ffe3ec', { n: 2, delays: [1.6, 4.3], ...goes(46, [20, -20]) }),
  ],
});
