import { clamp } from '../../../../../shared/read';
import type { BackdropPalette } from './palettes';

/**
 * The stars that drift behind the pet. Their movement is counted in frames of a sixtieth of a second, however many are
 * drawn.
 */
export interface BackdropParticle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** 0 without a bubble, else how far it is through its life. */
  bubblePhase: number;
  bubbleAngle: number;
}

export interface Size {
  w: number;
  h: number;
}

type Random = () => number;

const AREA_EACH = 3500;
const FEWEST = 24;
const MOST = 80;
/** So far beyond an edge they come back at the other. */
const EDGE = 8;
const NEAREST = 3;

export const particleTarget = ({ w, h }: Size): number => clamp(Math.round((w * h) / AREA_EACH), FEWEST, MOST);

function makeParticle({ w, h }: Size, random: Random): BackdropParticle {
  const way = random() * 2 * Math.PI;
  return {
    vx: Math.cos(way) * 0.5,
    vy: Math.sin(way) * 0.5,
    x: random() * w,
    y: random() * h,
    bubblePhase: 0,
    bubbleAngle: 0,
  };
}

/** Those that are there keep their place in the new box, as far as it has room for so many. */
export function layoutParticles(
  current: readonly BackdropParticle[],
  from: Size | null,
  to: Size,
  random: Random = Math.random,
): BackdropParticle[] {
  const [wider, higher] = from && from.w > 0 && from.h > 0 ? [to.w / from.w, to.h / from.h] : [1, 1];
  const kept = current.map((one) => ({ ...one, x: one.x * wider, y: one.y * higher })).slice(0, particleTarget(to));
  while (kept.length < particleTarget(to)) kept.push(makeParticle(to, random));
  return kept;
}

const chance = (each: number, frames: number) => 1 - (1 - each) ** frames;

const wrap = (at: number, side: number): number => (at < -EDGE ? side + EDGE : at > side + EDGE ? -EDGE : at);

/** Moves them by so many frames. */
export function drift(
  particles: readonly BackdropParticle[],
  { w, h }: Size,
  { speedMin, speedMax, bubble }: BackdropPalette,
  frames: number,
  random: Random = Math.random,
): void {
  const speed = (speedMin + speedMax) / 2;
  for (const one of particles) {
    const now = Math.hypot(one.vx, one.vy) || 1;
    const next = (now + (speed - now) * chance(0.04, frames)) / now;
    one.vx *= next;
    one.vy *= next;
    one.x = wrap(one.x + one.vx * frames, w);
    one.y = wrap(one.y + one.vy * frames, h);
    if (random() < chance(0.04, frames)) {
      const way = random() * 2 * Math.PI;
      one.vx += Math.cos(way) * 0.06;
      one.vy += Math.sin(way) * 0.06;
    }
    if (one.bubblePhase > 0) one.bubblePhase += frames / 180;
    else if (bubble > 0.05 && random() < chance(0.002, frames)) {
      one.bubblePhase = 0.001;
      one.bubbleAngle = random() * 2 * Math.PI;
    }
    if (one.bubblePhase >= 1 || bubble <= 0.05) one.bubblePhase = 0;
  }
}

export interface Link {
  from: BackdropParticle;
  to: BackdropParticle;
  length: number;
}

/** Joins each to its nearest neighbours within reach, the nearest pairs first. */
export function links(particles: readonly BackdropParticle[], reach: number): Link[] {
  const pairs: (Link & { a: number; b: number })[] = [];
  for (const [a, from] of particles.entries()) {
    for (let b = a + 1; b < particles.length; b++) {
      const to = particles[b] as BackdropParticle;
      const length = Math.hypot(from.x - to.x, from.y - to.y);
      if (length < reach) pairs.push({ a, b, from, to, length });
    }
  }
  const joined = particles.map(() => 0);
  return pairs
    .sort((one, other) => one.length - other.length)
    .filter(({ a, b }) => {
      if ((joined[a] ?? 0) >= NEAREST && (joined[b] ?? 0) >= NEAREST) return false;
      joined[a] = (joined[a] ?? 0) + 1;
      joined[b] = (joined[b] ?? 0) + 1;
      return true;
    });
}
