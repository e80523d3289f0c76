import { clamp } from '../../../../../shared/read';

/** The shape of a pet that is touched, as one transform of the element around it. */
export interface PetPose {
  sx: number;
  sy: number;
  /** Pixels to the right and down. */
  tx: number;
  ty: number;
  /** Degrees, as are the next two. */
  rot: number;
  skewX: number;
  skewY: number;
}

export const REST: PetPose = { sx: 1, sy: 1, tx: 0, ty: 0, rot: 0, skewX: 0, skewY: 0 };

const pose = (change: Partial<PetPose>): PetPose => ({ ...REST, ...change });

/** Below 0 it is the mirror image of `to`, above 1 more than that. */
function lerpPose(from: PetPose, to: PetPose, share: number): PetPose {
  const blend = (field: keyof PetPose) => [field, from[field] + (to[field] - from[field]) * share];
  return Object.fromEntries((Object.keys(REST) as (keyof PetPose)[]).map(blend)) as unknown as PetPose;
}

export const scalePose = (peak: PetPose, strength: number): PetPose => lerpPose(REST, peak, strength);

export const poseToTransform = ({ sx, sy, tx, ty, rot, skewX, skewY }: PetPose): string =>
  `translate(${tx.toFixed(2)}px, ${ty.toFixed(2)}px) rotate(${rot.toFixed(3)}deg) skewX(${skewX.toFixed(3)}deg) skewY(${skewY.toFixed(3)}deg) scale(${sx.toFixed(4)}, ${sy.toFixed(4)})`;

/** Where a press lies in the pet's box: 0 to 1 from its left and its upper edge. */
export interface Spot {
  nx: number;
  ny: number;
}

/** The corners of the box are not the pet. */
export const onBody = ({ nx, ny }: Spot): boolean => ((nx - 0.5) / 0.36) ** 2 + ((ny - 0.49) / 0.42) ** 2 <= 1;

const within = (value: number, from: number, to: number): boolean => value >= from && value <= to;
export const onCheek = ({ nx, ny }: Spot): boolean =>
  within(ny, 0.42, 0.72) && (within(nx, 0.2, 0.46) || within(nx, 0.54, 0.8));

/** The side that is pressed gives way: the other one stays. */
export const farOrigin = ({ nx, ny }: Spot): string =>
  `${clamp((1 - nx) * 100, 12, 88)}% ${clamp((1 - ny) * 100, 12, 88)}%`;

export const TAP_PEAKS: readonly PetPose[] = [
  pose({ sx: 1.14, sy: 0.86, ty: 4 }),
  pose({ sx: 1.12, sy: 0.88, ty: 4, rot: 5, skewX: 2 }),
  pose({ sx: 1.16, sy: 0.84, ty: 5, rot: -5, skewX: -2 }),
  pose({ sx: 1.1, sy: 0.9, ty: 3, rot: 2, skewX: 3 }),
];
export const TICKLE_PEAK = pose({ sx: 1.05, sy: 0.96, rot: 4, skewX: 7.2, skewY: 0.8 });

/** Squeezed along the way that the finger presses. */
export function pokePeak({ nx, ny }: Spot): PetPose {
  const [dx, dy] = [nx - 0.5, ny - 0.5];
  return Math.abs(dx) >= Math.abs(dy)
    ? pose({ sx: 0.9, sy: 1.05, tx: 6 * Math.sign(dx), rot: 2 * Math.sign(dx) })
    : pose({ sx: 1.05, sy: 0.9, ty: 6 * Math.sign(dy) });
}

/** Follows the pointer closely at first, and never as far as `reach`. */
export const elasticBound = (way: number, reach: number): number => (reach > 0 ? reach * Math.tanh(way / reach) : 0);

/** Stretched after the pointer, which has pulled it so far. */
export function dragPose(x: number, y: number, reach: number, weight: number): PetPose {
  const pulled = reach > 0 ? Math.min(1, Math.hypot(x, y) / reach) : 0;
  const stretch = 1 + 0.22 * pulled * weight;
  const thin = 1 - 0.11 * pulled * weight;
  const [sx, sy] = Math.abs(x) >= Math.abs(y) ? [stretch, thin] : [thin, stretch];
  const [right, down] = [x / (reach || 1), y / (reach || 1)];
  return {
    ...{ sx, sy, tx: x * weight, ty: y * weight },
    ...{ rot: 3 * weight * right, skewX: 7 * weight * right, skewY: 5 * weight * down },
  };
}

/** How strong the pose is at a share of the time, and how it goes on from there. */
type Curve = readonly (readonly [offset: number, strength: number, easing?: string])[];

const SQUISH_CURVE: Curve = [
  [0, 0, 'cubic-bezier(.22,.9,.3,1.1)'],
  [0.18, 1, 'ease-out'],
  [0.44, -0.34, 'ease-in-out'],
  [0.66, 0.14, 'ease-in-out'],
  [0.84, -0.05, 'ease-out'],
  [1, 0],
];
const TICKLE_CURVE: Curve = [
  [0, 0, 'ease-out'],
  [0.14, 1, 'ease-in-out'],
  [0.32, -0.82, 'ease-in-out'],
  [0.5, 0.66, 'ease-in-out'],
  [0.68, -0.45, 'ease-in-out'],
  [0.84, 0.24, 'ease-in-out'],
  [1, 0],
];
/** During a focus. */
const CALM_CURVE: Curve = [
  [0, 0, 'ease-out'],
  [0.32, 1, 'ease-out'],
  [0.7, -0.1, 'ease-in-out'],
  [1, 0],
];
const settleCurve = (calm: boolean): Curve => [
  [0, 1, 'cubic-bezier(.34,1.4,.64,1)'],
  [0.5, calm ? -0.08 : -0.22, 'ease-in-out'],
  [0.78, calm ? 0 : 0.07, 'ease-out'],
  [1, 0],
];

const framesFromCurve = (peak: PetPose, curve: Curve): Keyframe[] =>
  curve.map(([offset, strength, easing]) => ({
    ...{ offset, transform: poseToTransform(scalePose(peak, strength)) },
    ...(easing && { easing }),
  }));

export const tapKeyframes = (peak: PetPose, calm: boolean) => framesFromCurve(peak, calm ? CALM_CURVE : SQUISH_CURVE);
export const tickleKeyframes = (peak: PetPose, calm: boolean) =>
  framesFromCurve(peak, calm ? CALM_CURVE : TICKLE_CURVE);
/** Back to rest from a pose in which it was held. */
export const settleKeyframes = (from: PetPose, calm: boolean) => framesFromCurve(from, settleCurve(calm));

/** In place of all motion, for those who want none. */
export const REDUCED_HINT: Keyframe[] = [
  { offset: 0, transform: 'scale(1,1)', easing: 'ease-out' },
  { offset: 0.5, transform: 'scale(1.02,0.985)', easing: 'ease-in-out' },
  { offset: 1, transform: 'scale(1,1)' },
];
