import type { Point, VillageSpot } from './scene';

/** A number that is the same for the same parts, wherever and whenever it is asked for. */
export function hashOf(...parts: (string | number)[]): number {
  let hash = 2166136261;
  const text = parts.join(':');
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash ^ text.charCodeAt(at), 16777619);
  return hash >>> 0;
}

/** From 0 up to 1. */
export const unit = (seed: number): number => (Math.imul(seed ^ 2654435769, 2654435761) >>> 8) / 16777216;

/** How somebody's pet walks, in stage units: the faster, the longer and higher its hops. */
export interface Gait {
  /** In a second. */
  speed: number;
  /** From hop to hop. */
  stride: number;
  hop: number;
}

const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));

export function gaitFor(userId: number): Gait {
  const t = unit(hashOf('gait', userId));
  const jitter = (salt: string) => 0.92 + 0.16 * unit(hashOf(salt, userId));
  const stride = clamp((30 + 30 * t) * jitter('stride'), 30, 60);
  return { speed: 60 + 60 * t, stride, hop: clamp((10 + ((stride - 30) / 30) * 10) * jitter('hop'), 10, 20) };
}

/** Where somebody is who has walked so far along the path of their spot. */
export function pointAt({ path, cum }: Pick<VillageSpot, 'path' | 'cum'>, dist: number): Point {
  const [first = { x: 0, y: 0 }] = path;
  if (dist <= 0 || path.length < 2) return first;
  const found = cum.findIndex((length, at) => at > 0 && length >= dist);
  const at = found < 0 ? path.length - 1 : found;
  const [from = first, to = first, before = 0, length = 0] = [path[at - 1], path[at], cum[at - 1], cum[at]];
  const share = Math.min(1, (dist - before) / Math.max(0.0001, length - before));
  return { x: from.x + share * (to.x - from.x), y: from.y + share * (to.y - from.y) };
}

/** The effect of a step on the pet: how high it is, how it is squashed, and how far it has left its shadow. */
export interface Step {
  lift: number;
  across: number;
  up: number;
  rise: number;
}

export const STANDING: Step = { lift: 0, across: 1, up: 1, rise: 0 };

export function stepAt({ stride, hop }: Gait, dist: number): Step {
  const phase = (dist % stride) / stride;
  const lift = Math.sin(Math.PI * phase) * hop;
  const land = Math.min(phase, 1 - phase);
  const [across, up] = land < 0.16 ? [1.14 - land, 0.86 + land] : [0.97, 1.04];
  return { lift, across, up, rise: Math.min(1, lift / hop) };
}
