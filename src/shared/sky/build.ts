import type { Day } from '../days';
import { type MomentFamily, momentFamily } from '../moments';
import { clamp } from '../read';
import { coopDotColor, STARLIGHT } from './colors';
import { connectorLines, type Neighbours, neighboursAmong } from './lines';
import { dotMetaFrom } from './moments';
import { prng, shuffle } from './random';
import type { Difficulty, SkyDot, SkyLine, SkyMoment, SkyShape } from './sky';

/**
 * How a day's moments light its hidden shape. The core and every page of every device work a day out by themselves and
 * compare what comes of it: the same shape, moments and options give the same sky everywhere.
 */
export interface BuildOptions {
  /** Unsigned, 32 bits: which point is lit next. */
  seed: number;
  date: Day;
  /** Points that starlight lights, in a sky of one's own. */
  rescued?: number;
  /** Skies of two friends and of groups hold all moments alike, and are never perfected. */
  mode?: 'solo' | 'duo' | 'group';
  /** Picks the colours of a shared sky; without it the moments keep their own. */
  paletteKey?: string;
  perfectible?: boolean;
}

export interface Constellation {
  dots: SkyDot[];
  lines: SkyLine[];
  discovered: boolean;
  perfected: boolean;
  perfectible: boolean;
  openKeySlots: number;
  /** Of all moments, also of those that found no point. */
  distinctFamilies: number;
  keyCount: number;
}

/** So many key points each kind of wellbeing nudge may light. */
const NUDGE_KEY_CAP: Readonly<Record<Difficulty, number>> = { gentle: 1, good: 2, great: 3 };

const KEY_ORDER = 0x9e3779b1;
const FILL_ORDER = 0x7f4a7c15;

/** In which moments light a sky. */
export const inOrder = (one: SkyMoment, other: SkyMoment): number =>
  one.ts - other.ts || (one.id < other.id ? -1 : Number(one.id > other.id));

/** From a random point along the lines, with a leap wherever they lead to no dark point. One draw for each point. */
function growthOrder(points: readonly number[], neighbours: Neighbours, seed: number): number[] {
  const draw = prng(seed);
  const dark = new Set(points);
  const beside = new Set<number>();
  return points.map(() => {
    const next = beside.size > 0 ? [...beside] : [...dark];
    const point = next[Math.floor(draw() * next.length)] as number;
    beside.delete(point);
    dark.delete(point);
    for (const neighbour of neighbours.get(point) ?? []) if (dark.has(neighbour)) beside.add(neighbour);
    return point;
  });
}

/** The key points, or all others, in the order in which they are lit. */
function lightingOrder({ points, lines = [] }: SkyShape, keys: boolean, seed: number): number[] {
  const wanted = [...points.keys()].filter((point) => (points[point]?.role === 'key') === keys);
  const neighbours = neighboursAmong(lines, (point) => wanted.includes(point));
  return neighbours.size > 0 ? growthOrder(wanted, neighbours, seed) : shuffle(wanted, seed);
}

export function buildConstellation(
  shape: SkyShape,
  moments: readonly SkyMoment[],
  { seed, date, rescued = 0, mode = 'solo', paletteKey, perfectible: wanted = true }: BuildOptions,
): Constellation {
  const solo = mode === 'solo';
  const nudgeCap = solo ? NUDGE_KEY_CAP[shape.difficulty ?? 'great'] : Number.POSITIVE_INFINITY;
  const keys = lightingOrder(shape, true, seed ^ KEY_ORDER);
  const fills = lightingOrder(shape, false, seed ^ FILL_ORDER);
  const starlight = solo ? clamp(rescued, 0, keys.length) : 0;
  const keyCount = keys.length;

  const families = new Set<MomentFamily>();
  const nudges = new Map<string, number>();
  /** The point that the moment lights, if there is one for it. */
  function take({ type }: SkyMoment): { pointIndex: number; isKey: boolean } | undefined {
    const family = momentFamily(type);
    families.add(family);
    const nudged = nudges.get(type) ?? 0;
    const isKey = keys.length > starlight && nudged < nudgeCap;
    if (isKey && family === 'wellbeing') nudges.set(type, nudged + 1);
    const pointIndex = (isKey ? keys : fills).shift();
    return pointIndex === undefined ? undefined : { pointIndex, isKey };
  }

  const dots: SkyDot[] = [];
  for (const moment of moments.toSorted(inOrder)) {
    const place = take(moment);
    if (!place) continue;
    const { id, ts, type } = moment;
    const seat = moment.seat === 1 ? 1 : 0;
    const meta = dotMetaFrom(moment.meta);
    const color =
      solo || paletteKey === undefined
        ? moment.color
        : coopDotColor(paletteKey, mode === 'duo' ? 'duo' : 'group', place.pointIndex, seat);
    dots.push({ id, ts, type, color, ...place, ...(mode === 'duo' && { seat }), ...(meta && { meta }) });
  }
  // After the last moment that shines, not the last of all: devices that know only the dots must get the same.
  const after = dots.at(-1)?.ts ?? 0;
  for (const [k, pointIndex] of keys.splice(0, starlight).entries()) {
    const id = `rescue:${date}:${k}`;
    dots.push({ id, ts: after + 1 + k, type: 'rescue', color: STARLIGHT, pointIndex, isKey: true, rescued: true });
  }

  const discovered = keyCount > 0 && keys.length === 0;
  const perfectible = solo && wanted;
  return {
    dots,
    lines: connectorLines(shape, dots, discovered),
    discovered,
    perfected: perfectible && discovered && fills.length === 0,
    perfectible,
    openKeySlots: keys.length,
    distinctFamilies: families.size,
    keyCount,
  };
}
