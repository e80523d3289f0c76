/*
 * Builds the motion records of things that turn about a point away from their middle, often close
 * to the hand. A negative angle turns to the left: it lifts what lies right of that point and
 * lowers what lies left of it. The stops count from the moment the thing is brought out, but
 * particles are added once it has landed, so their delays count from then. Both numbers have to be
 * weighed together when an effect should meet a gesture.
 */
import { draws, effect, flares, goes, motion, stops, swells, turns, twinkles } from './write';

/** Things that the pet tips by a handle, a back or an edge. */

export const book = motion({
  dur: 6.4,
  origin: '20% 88%',
  hand: [78, 62],
  keys: turns({ 0: 0, 35: -2.4, 65: -2, 100: 0 }),
  fx: [
    effect('spark', [0.56, 0.37], 14, '#fff6c8', { delays: [1.6], ...twinkles(40, 1.2) }),
    effect('glow', [0.52, 0.43], 46, '#ffe9a8', swells(0.15, 0.6)),
  ],
});

/** It claps shut at 46 %. */
const CLAP_S = 1.1;
/**
 * Held open at -5 degrees until 42 %, it snaps to 1.6 within 4 % of the loop, or 0.18 s. That clap
 * comes 2.02 s after the thing is brought out, while the shared delay of 1.1 s counts from
 * landing, so the two are not meant to be equal. Sharing it makes the three lines start together.
 */
export const clapperboard = motion({
  dur: 4.4,
  origin: '20% 80%',
  ease: 'cubic-bezier(.3,0,.2,1)',
  hand: [86, 76],
  keys: turns({ 0: 0, 32: -5, 42: -5, 46: [1.6, 'scaleY(0.97)'], 54: -0.6, 62: 0, 100: 0 }),
  fx: [
    effect('line', [0.9, 0.14], 20, '#ffe08c', { delays: [CLAP_S], ...draws(18, -48) }),
    effect('line', [0.95, 0.24], 24, '#ffe08c', { delays: [CLAP_S], ...draws(18, -14) }),
    effect('line', [0.93, 0.36], 18, '#ffe08c', { delays: [CLAP_S], ...draws(18, 18) }),
  ],
});

/**
 * The glow sits exactly on the turning point, at 36 % and 45 %, so the swaying does not carry it
 * about. The mote takes half a loop and flies twice per sway.
 */
export const filmreel = motion({
  dur: 7.2,
  origin: '36% 45%',
  ease: 'cubic-bezier(.5,0,.5,1)',
  hand: [66, 58],
  keys: turns({ 0: -2.4, 50: 2.8, 100: -2.4 }),
  fx: [
    effect('glow', [0.36, 0.45], 84, '#ffe9a8', swells(0.08, 0.34)),
    effect('mote', [0.1, 0.26], 6, '#fff6cf', { dur: 3.6, ...goes(80, [-16, -20], { to: 1.3 }) }),
  ],
});

/** The point of the nib lies at (91.5, 50.5). */
export const fountainpen = motion({
  dur: 5.6,
  origin: '30% 50%',
  ease: 'cubic-bezier(.35,0,.3,1)',
  hand: [57, 54],
  keys: turns({ 0: 0, 18: 2.8, 30: -1.2, 42: 2.2, 54: -0.8, 70: 1.2, 84: 0, 100: 0 }),
  fx: [
    effect('line', [0.66, 0.7], 40, '#568fe2', { counter: true, ...draws(80) }),
    effect('mote', [0.915, 0.56], 7, '#568fe2', { delays: [2.6], ...goes(24, [2, 34], { to: 0.9 }) }),
    effect('mote', [0.915, 0.505], 6, '#568fe2', { n: 0, delays: [] }),
  ],
});

/**
 * It tips twice, at 28 % and 72 %, and sinks back only to -1.6 degrees in between.
 */
export const manga = motion({
  dur: 6.4,
  origin: '22% 86%',
  ease: 'cubic-bezier(.45,0,.55,1)',
  hand: [80, 64],
  keys: turns({ 0: 0, 28: -2.2, 50: -1.6, 72: -2.4, 100: 0 }),
  fx: [effect('glow', [0.49, 0.45], 90, '#fff1c2', swells(0.1, 0.42))],
});

/**
 * Four puffs of steam 1.3 s apart fill the loop of 5.2 s, so the stream has no gap. Counter takes
 * away the mug's own tilt of up to 2.6 degrees, but not the 0.9 by which the whole pet leans.
 */
export const mug = motion({
  dur: 5.2,
  origin: '80% 47%',
  ease: 'cubic-bezier(.42,0,.58,1)',
  hand: [82, 52],
  keys: turns({ 0: 0, 30: 2.2, 55: 2.6, 80: -0.4, 100: 0 }),
  petOrigin: '50% 96%',
  petKeys: turns({ 0: 0, 32: 0.8, 56: 0.9, 80: 0, 100: 0 }),
  fx: [
    effect('steam', [0.4, 0.32], 13, '#fff4ea', { n: 4, delays: [0, 1.3, 2.6, 3.9], counter: true, travel: [-8, -62] }),
  ],
});

/**
 * With a linear ease the speed changes at the stops alone, so the angles themselves shape the
 * movement.
 */
export const palette = motion({
  dur: 6,
  origin: '22% 76%',
  ease: 'linear',
  hand: [86, 74],
  keys: turns({ 0: 0, 20: -1.2, 40: -2, 60: -1.4, 80: -0.4, 100: 0 }),
  fx: [effect('glow', [0.46, 0.43], 40, '#fff0bd', swells(0.1, 0.6))],
});

/**
 * The flash is a second animation on the element that the keys move. They can run together because
 * the keys write transform and the flash writes filter; a filter in both would let the later one
 * win. The glow crosses the picture from lower left to upper right and is visible between 34 % and
 * 51 % of its loop.
 */
export const polaroids = motion({
  dur: 6.5,
  origin: '38% 78%',
  ease: 'cubic-bezier(.37,0,.25,1)',
  hand: [60, 76],
  keys: turns({
    0: [-1.2, 'translateY(0) scale(1)'],
    22: [0.4, 'translateY(-0.8%) scale(1.012)'],
    42: [2.2, 'translateY(-1.4%) scale(1.015)'],
    58: [1.8, 'translateY(-1.2%) scale(1.012)'],
    82: [-0.6, 'translateY(0) scale(1)'],
    100: [-1.2, 'translateY(0) scale(1)'],
  }),
  petOrigin: '50% 96%',
  petKeys: turns({
    0: 0,
    20: 0,
    45: [1.5, 'translateY(0.6%)'],
    60: [1.5, 'translateY(0.6%)'],
    75: 0,
    100: 0,
  }),
  fx: [
    {
      type: 'flash',
      color: '#fffdf5',
      keys: stops({
        0: 'filter: brightness(1) contrast(1)',
        34: 'filter: brightness(1) contrast(1)',
        42: 'filter: brightness(1.09) contrast(1.02)',
        51: 'filter: brightness(1) contrast(1)',
        100: 'filter: brightness(1) contrast(1)',
      }),
    },
    effect('glow', [0.55, 0.42], 34, '#fffaf0', {
      travel: [26, -26],
      keys: stops({
        0: 'opacity: 0; transform: translate(-26px, 26px) scale(0.9)',
        34: 'opacity: 0; transform: translate(-26px, 26px) scale(0.9)',
        42: 'opacity: 0.3; transform: translate(0, 0) scale(1)',
        51: 'opacity: 0; transform: translate(26px, -26px) scale(1.05)',
        100: 'opacity: 0; transform: translate(26px, -26px) scale(1.05)',
      }),
    }),
  ],
});

/**
 * Turning to the right about a point near the right edge lifts the left end, where the glow sits.
 */
export const sunglasses = motion({
  dur: 5.4,
  origin: '86% 46%',
  ease: 'cubic-bezier(.3,0,.4,1)',
  hand: [92, 56],
  keys: turns({ 0: 0, 30: 2.8, 58: 2.4, 80: -0.4, 100: 0 }),
  fx: [effect('glow', [0.24, 0.48], 36, '#ffffff', { delays: [1.2], ...flares(0, 26, 0.9) })],
});

/**
 * The spout, on the left, dips lowest at 58 %, 5.22 s into the loop. Three puffs 1.5 s apart fill
 * their loop of 4.5 s, half of the pot's, and the single one from the lid starts midway between
 * two of them. A drop has faded by 16 % of 9 s, or 1.44 s, and stays hidden until its next turn.
 */
export const teapot = motion({
  dur: 9,
  origin: '82% 48%',
  ease: 'cubic-bezier(.42,0,.58,1)',
  hand: [88, 55],
  keys: turns({ 0: 0, 30: 0, 44: -6.5, 58: -7.5, 72: -1, 82: 0.8, 100: 0 }),
  petOrigin: '50% 95%',
  petKeys: turns({ 0: 0, 38: 0, 52: -1.5, 60: -1.5, 78: 0, 100: 0 }),
  fx: [
    effect('steam', [0.13, 0.39], 8, '#fff4f0', {
      ...{ n: 3, delays: [0, 1.5, 3], dur: 4.5 },
      ...{ counter: true, travel: [-10, -47] },
    }),
    effect('steam', [0.5, 0.32], 7, '#fff4f0', {
      ...{ delays: [0.75], dur: 4.5, counter: true, travel: [-8, -47] },
      keys: stops({
        0: 'opacity: 0; transform: translate(0, 0) scale(0.6)',
        18: 'opacity: 0.28; transform: translate(-2px, -11px) scale(0.95)',
        62: 'opacity: 0.18; transform: translate(-6px, -32px) scale(1.3)',
        100: 'opacity: 0; transform: translate(-8px, -47px) scale(1.5)',
      }),
    }),
    effect('drop', [0.12, 0.42], 6, '#de997e', {
      ...{ n: 2, delays: [5.04, 5.76], counter: true, travel: [3, 36] },
      keys: stops({
        0: 'opacity: 0; transform: translate(0, 0) scale(0.55)',
        2: 'opacity: 0.8; transform: translate(0, 1px) scale(1)',
        10: 'opacity: 0.55; transform: translate(2px, 22px) scale(1)',
        16: 'opacity: 0; transform: translate(3px, 36px) scale(0.9)',
        100: 'opacity: 0; transform: translate(3px, 36px) scale(0.9)',
      }),
    }),
  ],
});

/**
 * The car's shifts are in px and scale with the picture: 6 px become 3.21 hundredths of its width.
 * The pet's are per cent of its own box. The dust drifts right while the car rolls left. Counter
 * keeps it from tilting, yet the shifts still carry it along. A delay of 3.9 s exceeds the loop of
 * 3.8 s, which merely postpones the first puff.
 */
export const toycar = motion({
  dur: 3.8,
  origin: '85% 67%',
  ease: 'cubic-bezier(.36,0,.64,1)',
  hand: [88, 54],
  keys: turns({
    0: [0, 'translateX(0)'],
    18: [1.4, 'translateX(6px)'],
    40: [-1, 'translateX(-12px)'],
    62: [0.4, 'translateX(-8px)'],
    100: [0, 'translateX(0)'],
  }),
  petOrigin: '50% 100%',
  petKeys: turns({
    0: [0, 'translateX(0)'],
    18: [0.6, 'translateX(0.4%)'],
    42: [-0.9, 'translateX(-0.8%)'],
    100: [0, 'translateX(0)'],
  }),
  fx: [
    effect('puff', [0.9, 0.86], 12, '#cfc0b0', {
      n: 3,
      delays: [3.5, 3.7, 3.9],
      counter: true,
      ...goes(34, [26, -8], { peak: 0.5, from: 0.3, to: 1.8 }),
    }),
    effect('puff', [0.62, 0.9], 9, '#cfc0b0', {
      delays: [3.6],
      counter: true,
      ...goes(30, [20, -5], { peak: 0.45, from: 0.3, to: 1.6 }),
    }),
    effect('puff', [0.14, 0.9], 8, '#cfc0b0', {
      delays: [3.7],
      counter: true,
      ...goes(30, [18, -5], { peak: 0.4, from: 0.3, to: 1.6 }),
    }),
  ],
});

/**
 * Hand and turning point are the same, so the hand stays put while the can tips by 15 degrees. The
 * drops have keyframes of their own, which replace the usual motion: a new travel alone would not
 * move them, the px in the stops have to change too. They are gone after 24 % of 4.6 s, or 1.1 s,
 * and wait unseen for the next tipping.
 */
export const wateringcan = motion({
  dur: 4.6,
  origin: '83% 42%',
  ease: 'cubic-bezier(.4,0,.3,1)',
  hand: [83, 42],
  keys: turns({ 0: 0, 12: 1.5, 34: -13, 52: -15, 66: -14.5, 82: -3.5, 92: 0.5, 100: 0 }),
  fx: [
    effect('drop', [0.14, 0.27], 8, '#b7cbf1', {
      ...{ n: 4, delays: [1.75, 2.21, 2.62, 3.04], counter: true, travel: [-8, 48] },
      keys: stops({
        0: 'opacity: 0; transform: translate(0, 0) scaleY(1)',
        3: 'opacity: 0.85; transform: translate(-1px, 4px) scaleY(1.05)',
        16: 'opacity: 0.85; transform: translate(-5px, 30px) scaleY(1.3)',
        24: 'opacity: 0; transform: translate(-8px, 48px) scaleY(1.4)',
        100: 'opacity: 0; transform: translate(-8px, 48px) scaleY(1.4)',
      }),
    }),
  ],
});
