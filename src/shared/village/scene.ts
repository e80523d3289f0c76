import { type ArtId, artSizes, isArt } from './pictures';

/**
 * The village: a hill with twelve spots for pets, and the things between them. All lengths are stage units. A thing
 * stands on its ground point, the middle of its foot; a later thing in the list is drawn over those before it.
 */
export interface Point {
  x: number;
  y: number;
}

interface Shadow {
  /** Twelfths of a stage unit. */
  blur: number;
  dx: number;
  dy: number;
  opacity: number;
}

/** The dark on the ground under a thing; its size as a share of the thing's width. */
interface Contact {
  w: number;
  h: number;
  opacity: number;
  /** Twelfths of a stage unit. */
  blur: number;
  dy: number;
}

export interface Scenery extends Point {
  kind: 'art';
  asset: ArtId;
  w: number;
  /** Degrees, clockwise about the ground point. */
  rot?: number;
  opacity?: number;
  flip?: boolean;
  hidden?: boolean;
  tint?: { color: string; mode: 'overlay' | 'multiply' | 'screen'; amount: number };
  shadow?: Shadow;
  contact?: Contact;
}

interface Place extends Point {
  kind: 'tovrin';
  w: number;
  /** The way there from the entrance. */
  path: Point[];
}

export type VillageObject = Scenery | Place | (Point & { kind: 'spawn' });

/** Where a pet stands, and how it gets there. */
export interface VillageSpot extends Point {
  index: number;
  w: number;
  path: Point[];
  /** How far it is to each point of the path. */
  cum: number[];
  total: number;
}

interface Box extends Point {
  w: number;
  h: number;
}

const stage = { w: 1600, h: 900 };

/** How high a picture of that width stands; one that is not there counts as a square. */
export function artHeight(asset: string, width: number): number {
  const [w, h] = isArt(asset) ? artSizes[asset] : [1, 1];
  return (width * h) / w;
}

function spotOf({ x, y, w, path: way }: Place, index: number, entrance: Point): VillageSpot {
  const path = way.length > 0 ? [...way] : [entrance];
  const last = path.at(-1);
  if (last?.x !== x || last.y !== y) path.push({ x, y });
  let total = 0;
  const cum = path.map((point, at) => {
    const before = path[at - 1] ?? point;
    total += Math.hypot(point.x - before.x, point.y - before.y);
    return total;
  });
  return { index, x, y, w, path, cum, total };
}

/** The layout that follows from a list of objects: the free spots, and how much of the stage is shown. */
export function layOut(objects: readonly VillageObject[]) {
  const found = objects.find(({ kind }) => kind === 'spawn');
  const entrance: Point = found ? { x: found.x, y: found.y } : { x: stage.w / 2, y: stage.h - 60 };
  const spots = objects.filter((one) => one.kind === 'tovrin').map((one, index) => spotOf(one, index, entrance));
  const scenery = objects.filter((one) => one.kind === 'art').filter(({ hidden }) => !hidden);

  const [xs, ys] = [spots.map(({ x }) => x), spots.map(({ y }) => y)];
  const tops = scenery.map(({ asset, w, y }) => y - artHeight(asset, w));
  const left = Math.max(0, Math.min(...xs) - 180);
  const top = Math.max(0, Math.min(...ys.map((y) => y - 120), ...tops) - 8);
  const right = Math.min(stage.w, Math.max(...xs) + 180);
  const bottom = Math.min(stage.h, Math.max(...ys) + 100);
  const viewport: Box = { x: left, y: top, w: right - left, h: bottom - top };
  return { entrance, spots, scenery, viewport };
}

const SHADOW: Shadow = { blur: 14, dx: 0, dy: 8, opacity: 0.35 };
const CONTACT: Contact = { w: 0.9, h: 0.16, opacity: 0.3, blur: 18, dy: 0 };
const ENTRANCE = { x: 811, y: 769 };

const art = (asset: ArtId, x: number, y: number, w: number, rot = 0): Scenery => ({
  ...{ kind: 'art', asset, x, y, w, rot },
  ...{ shadow: SHADOW, contact: CONTACT },
});
/** `way` are the points between the entrance and the spot. */
const spot = (x: number, y: number, way = ''): Place => {
  const between = [...way.matchAll(/(\d+),(\d+)/g)].map(([, x, y]) => ({ x: Number(x), y: Number(y) }));
  return { kind: 'tovrin', x, y, w: 90, path: [ENTRANCE, ...between] };
};

export const objects: readonly VillageObject[] = [
  {
    ...art('plat-t4', 795, 980, 760),
    tint: { color: '#1c2352', mode: 'overlay', amount: 0.5 },
    contact: { w: 0.8, h: 0.1, opacity: 0.42, blur: 44, dy: -12 },
  },
  { kind: 'spawn', ...ENTRANCE },
  art('tree-a-3', 950, 432, 70),
  art('bench-a-2', 577, 469, 60),
  art('tool-a-6', 793, 521, 40),
  art('tool-a-1', 793, 501, 20),
  art('ang-a4-6', 1120, 488, 50),
  art('ang-a1-8', 1124, 507, 50),
  art('tool-a-5', 1129, 473, 30),
  art('ang-a5-2', 683, 535, 50),
  art('tool-b-3', 891, 250, 50),
  art('ang-a6-6', 454, 556, 50),
  art('ang-a6-2', 500, 524, 50),
  art('lamp-a-6', 805, 731, 70),
  art('lamp-a-3', 728, 314, 40),
  art('ang-a3-3', 749, 329, 50),
  art('bench-b-8', 733, 642, 50),
  art('tree-a-9', 577, 677, 40),
  art('tree-b-3', 1091, 596, 50),
  art('tool-b-7', 930, 537, 30),
  art('lamp-b-2', 862, 331, 30),
  art('lamp-b-5', 931, 498, 20),
  art('tree-b-1', 825, 215, 100),
  art('lamp-a-4', 822, 525, 30),
  art('ang-a2-7', 1009, 703, 50),
  art('tool-a-8', 1010, 674, 20),
  art('ang-a6-5', 933, 309, 40),
  art('tree-b-4', 772, 334, 30),
  art('tree-b-4', 795, 341, 30),
  art('tree-b-7', 581, 400, 100),
  art('lamp-a-8', 562, 405, 30),
  art('tree-a-1', 660, 314, 100),
  art('tree-a-7', 1052, 441, 100),
  art('tool-a-4', 499, 476, 20, 10),
  art('tool-b-6', 733, 597, 20),
  spot(949, 727),
  spot(786, 662),
  spot(623, 696),
  spot(550, 557, '692,652 646,591'),
  spot(873, 557, '865,663 910,600'),
  spot(1038, 606, '864,660 905,599'),
  spot(644, 428, '688,650 647,590 655,554 681,542 759,523 701,461'),
  spot(1043, 482, '865,664 907,598 959,553 1002,507'),
  spot(790, 428, '866,660 909,598 959,553 1000,507 977,477 938,444'),
  spot(980, 330, '865,661 906,597 963,549 1002,507 977,476 936,448 859,410 901,355'),
  spot(682, 348, '863,662 910,598 755,521 700,456 693,419 702,356'),
  spot(781, 253, '865,661 905,602 1000,507 980,476 941,444 858,410 902,353 906,317 868,267'),
  art('tree-a-5', 621, 479, 50),
  art('tree-a-4', 981, 630, 50),
  art('tree-b-4', 564, 614, 50),
  art('bench-b-3', 827, 283, 50),
  art('bench-b-2', 642, 726, 50),
  art('tool-a-7', 831, 249, 20),
  art('tool-a-1', 847, 466, 30),
  art('tool-b-1', 871, 471, 30),
  art('tool-a-3', 510, 602, 50),
  art('tree-b-4', 1028, 346, 30),
  art('tool-b-8', 1015, 356, 20),
];

export const { entrance, spots, scenery, viewport } = layOut(objects);
export const capacity = spots.length;
