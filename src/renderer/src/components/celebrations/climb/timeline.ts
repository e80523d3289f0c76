import { inSteps } from '../../pet/inSteps';

/**
 * The climb of a streak, in a scene of 600 by 340: a pebble drops onto two others, and the pet hops up to it. Its times are
 * written as they were drawn, and played a little slower.
 */

export type Target = 'peb3' | 'dust' | 'star' | 'shadow' | 'pos' | 'lean' | 'squash' | 'caption';

export interface Step {
  target: Target;
  frames: Keyframe[];
  options: KeyframeAnimationOptions;
}

const SPEED = 0.8;
const ms = (drawn: number): number => Math.round(drawn / SPEED);

/** The pet laughs; a moment later it rests. */
export const FACE_AT = ms(2400);
export const REST_AT = ms(2900);

const START = { x: 130, y: 292 };
/** The shoulder of the middle pebble. */
const LEDGE = { x: 330, y: 232 };
const TOP = { x: 370, y: 201 };
type Place = typeof START;

/** The point of the pet's box that stands on the ground. */
const FEET = { x: 60, y: 104 };
const feetOn = (x: number, y: number) => `translate(${(x - FEET.x).toFixed(1)}px, ${(y - FEET.y).toFixed(1)}px)`;
const shadowOn = ({ x, y }: Place, scale = 1) => `translate(${x}px, ${y}px) scale(${scale})`;
const SHADE = 0.28;

type Pose = { transform?: string; opacity?: number };
export const START_POSE: Partial<Record<Target, Pose>> = {
  peb3: { transform: 'translateY(-260px)', opacity: 0 },
  dust: { opacity: 0 },
  star: { transform: 'scale(0.6)', opacity: 0 },
  shadow: { transform: shadowOn(START), opacity: SHADE },
  pos: { transform: feetOn(START.x, START.y) },
  caption: { opacity: 0 },
};
export const END_POSE: typeof START_POSE = {
  dust: { opacity: 0 },
  shadow: { transform: shadowOn(TOP), opacity: SHADE },
  pos: { transform: feetOn(TOP.x, TOP.y) },
};

const ARC_SAMPLES = 40;

/** One parabola through both points, so that up and down are the same flight; its top lies above the higher of them. */
function arcFrames(x0: number, y0: number, x1: number, y1: number, height: number): Keyframe[] {
  const top = Math.min(y0, y1) - 60 * height;
  const [up, down] = [Math.sqrt(y0 - top), Math.sqrt(y1 - top)];
  const apex = up / (up + down);
  const yAt = (t: number) =>
    t < apex ? top + (y0 - top) * ((apex - t) / apex) ** 2 : top + (y1 - top) * ((t - apex) / (1 - apex)) ** 2;
  return Array.from({ length: ARC_SAMPLES + 1 }, (_, sample) => {
    const offset = sample / ARC_SAMPLES;
    return { offset, transform: feetOn(x0 + (x1 - x0) * offset, yAt(offset)) };
  });
}

const step = (target: Target, start: number, length: number, frames: Keyframe[], more = {}): Step => ({
  target,
  frames,
  options: { delay: ms(start), duration: ms(length), fill: 'forwards', ...more },
});

/** How long it crouches before it leaves the ground. */
const SQUAT = 110;

interface Hop {
  from: Place;
  to: Place;
  height: number;
  start: number;
  length: number;
  /** The next pose begins then, before this one has ended. */
  until?: number;
}

function hop({ from, to, height, start, length, until = Number.POSITIVE_INFINITY }: Hop): Step[] {
  const flight = length - SQUAT;
  const tilt = to.x >= from.x ? 9 : -9;
  const [begins, ends] = [ms(start), ms(Math.min(start + length + 140, until))];
  const pose = (at: number, x: number, y: number, turn = 0, easing = 'linear'): Keyframe => ({
    offset: Math.min(1, at / SPEED / (ends - begins)),
    transform: `rotate(${turn}deg) scale(${x}, ${y})`,
    easing,
  });
  return [
    step('pos', start + SQUAT, flight, arcFrames(from.x, from.y, to.x, to.y, height)),
    // It lies on what the pet stands on, and does not fly along.
    step('shadow', start + SQUAT, flight, [
      { transform: shadowOn(from), opacity: SHADE },
      { transform: shadowOn(from, 0.7), opacity: 0, offset: 0.3 },
      { transform: shadowOn(to, 0.7), opacity: 0, offset: 0.72 },
      { transform: shadowOn(to), opacity: SHADE },
    ]),
    {
      target: 'squash',
      options: { delay: begins, duration: ends - begins, fill: 'forwards' },
      frames: [
        pose(0, 1, 1, 0, 'ease-in'),
        pose(SQUAT, 1.14, 0.82, 0, 'ease-out'),
        pose(SQUAT + 0.4 * flight, 0.9, 1.16, tilt),
        pose(SQUAT + 0.85 * flight, 0.94, 1.1, 0.4 * tilt),
        pose(length + 70, 1.2, 0.76, 0, 'ease-out'),
        { offset: 1, transform: 'rotate(0deg) scale(1, 1)' },
      ],
    },
  ];
}

export const climbTimeline = (): Step[] => [
  step('peb3', 0, 760, [
    { transform: 'translateY(-260px)', opacity: 0 },
    { transform: 'translateY(-200px)', opacity: 1, offset: 0.15, easing: 'cubic-bezier(0.5, 0, 1, 1)' },
    { transform: 'translateY(0)', opacity: 1, offset: 0.78 },
    { transform: 'scale(1.08, 0.86)', opacity: 1, offset: 0.84 },
    { transform: 'scale(0.98, 1.03)', opacity: 1, offset: 0.93 },
    { transform: 'scale(1, 1)', opacity: 1 },
  ]),
  step('dust', 590, 560, [
    { opacity: 0, transform: 'scale(0.6)' },
    { opacity: 1, transform: 'scale(1)', offset: 0.3 },
    { opacity: 0, transform: 'scale(1.5)' },
  ]),
  step('lean', 840, 320, [
    { transform: 'rotate(0deg)', easing: 'ease-out' },
    { transform: 'rotate(4deg)', offset: 0.6875, easing: 'ease-in-out' },
    { transform: 'rotate(0deg)' },
  ]),
  ...hop({ from: START, to: LEDGE, height: 0.85, start: 1050, length: 600, until: 1760 }),
  ...hop({ from: LEDGE, to: TOP, height: 0.75, start: 1760, length: 540 }),
  step(
    'squash',
    2310,
    520,
    [
      // The pose that the second hop has reached by then: a change of its times needs a new one here.
      { transform: 'rotate(1.5952deg) scale(1.0848, 0.9107)' },
      { transform: 'rotate(0deg) scale(1.08, 0.92)' },
      { transform: 'rotate(0deg) scale(0.95, 1.05)' },
      { transform: 'rotate(0deg) scale(1.03, 0.97)' },
      { transform: 'rotate(0deg) scale(1, 1)' },
    ],
    { easing: 'ease-out' },
  ),
  step(
    'star',
    2420,
    520,
    [
      { opacity: 0, transform: 'scale(0.6)' },
      { opacity: 1, transform: 'scale(1.15)', offset: 0.5 },
      { opacity: 1, transform: 'scale(1)' },
    ],
    { easing: 'ease-out' },
  ),
  step(
    'star',
    2940,
    1800,
    [{ transform: 'scale(1) rotate(0deg)', easing: inSteps(12) }, { transform: 'scale(1.06) rotate(6deg)' }],
    { fill: 'none', iterations: Number.POSITIVE_INFINITY, direction: 'alternate' },
  ),
  step(
    'caption',
    2540,
    400,
    [
      { opacity: 0, transform: 'translateY(6px)' },
      { opacity: 1, transform: 'translateY(0)' },
    ],
    { easing: 'ease-out' },
  ),
];
