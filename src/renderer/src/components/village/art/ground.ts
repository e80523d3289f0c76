import { type Point, scenery, spots } from '../../../../../shared/village/scene';
import { hashOf, pointAt, unit } from '../../../../../shared/village/walks';
import { line, oval } from './brush';

/** The hill, drawn where it stands: in stage units. Five folds, each lit along its crest, down into the ground of the page. */
const FOLDS = [
  ['M660 430C688 262 744 206 815 204C892 203 946 268 984 430z', 100, 204, 330],
  ['M530 510C560 348 636 302 720 298C800 294 870 290 930 293C1014 298 1076 360 1116 510z', 84, 292, 430],
  [
    'M440 640C462 458 540 394 610 386C700 377 800 382 880 386C960 390 1036 380 1088 404C1138 428 1152 500 1156 640z',
    70,
    382,
    580,
  ],
  [
    'M418 790C412 610 430 516 500 505C600 490 760 498 850 502C930 506 1000 521 1062 529C1140 541 1170 630 1172 790z',
    54,
    500,
    736,
  ],
  [
    'M416 980C414 706 446 656 520 642C620 622 760 622 873 614C980 610 1060 618 1100 634C1158 656 1174 716 1174 980z',
    38,
    612,
    736,
  ],
] as const;

const mixed = (hill: number, snow = 0) =>
  `color-mix(in oklab, #fff ${snow}%, color-mix(in oklab, var(--hill) ${Math.max(0, hill)}%, var(--color-canvas)))`;

/** Where light falls on the grass, by what stands there, and how far. */
const LIT: Record<string, number> = {
  'lamp-a-6': 112,
  'lamp-a-3': 72,
  'lamp-a-4': 78,
  'lamp-a-8': 58,
  'lamp-b-2': 58,
  'lamp-b-5': 48,
  'tree-b-1': 86,
};

const far = (a: Point, b: Point) => Math.hypot(a.x - b.x, (a.y - b.y) * 1.4);

/** Stepping stones along the ways that pets walk; where ways meet, each stone lies once. */
function steppingStones(): Point[] {
  const stones: Point[] = [];
  for (const spot of [...spots].sort((a, b) => b.total - a.total)) {
    for (let dist = 14; dist < spot.total - 30; dist += 28) {
      const { x, y } = pointAt(spot, dist);
      const stone = { x: Math.round(x + (stones.length % 2 ? 3 : -3)), y: Math.round(y) };
      if (stones.every((other) => far(other, stone) > 21)) stones.push(stone);
    }
  }
  return stones;
}

/** Tufts of grass where nobody walks or sits. */
function tufts(taken: readonly Point[]): Point[] {
  const found: Point[] = [];
  for (let n = 0; n < 260 && found.length < 70; n++) {
    const y = 250 + 500 * unit(hashOf('down', n));
    const reach = 365 * Math.sqrt((y - 200) / 540);
    const tuft = { x: Math.round(795 + reach * (2 * unit(hashOf('across', n)) - 1)), y: Math.round(y) };
    if (taken.every((other) => far(other, tuft) > 24) && found.every((other) => far(other, tuft) > 30))
      found.push(tuft);
  }
  return found;
}

export function ground(): string {
  const folds = FOLDS.map(([d, hill, from, to], at) => {
    const stops = [mixed(hill, 12), mixed(hill, 4), mixed(at > 2 ? 0 : hill - 30)];
    const [lit, near, deep] = stops.map((color) => `style="stop-color:${color}"`);
    return (
      `<linearGradient id="village-fold${at}" gradientUnits="userSpaceOnUse" x1="780" y1="${from}" x2="${780 + (to - from) * 0.16}" y2="${to}">` +
      `<stop ${lit}/><stop offset=".2" ${near}/><stop offset="1" ${deep}/></linearGradient>` +
      `<path d="${d}" fill="url(#village-fold${at})"/>`
    );
  });
  const stones = steppingStones();
  const things = scenery.filter(({ asset }) => asset !== 'plat-t4');
  const lights = things.map(({ asset, x, y }) => {
    const reach = LIT[asset];
    return reach ? `<ellipse cx="${x}" cy="${y}" rx="${reach}" ry="${reach * 0.42}" fill="url(#village-pool)"/>` : '';
  });
  const grass = tufts([...stones, ...spots, ...things]).map(
    ({ x, y }) => `M${x} ${y}q-2-5-6-7M${x} ${y}q0-6 1-10M${x} ${y}q2-5 6-6`,
  );
  return [
    ...folds,
    line(grass.join(''), 'grass', 1.8),
    ...stones.map(({ x, y }) => oval(x, y + 1.2, 8.8, 4.7, 'shade') + oval(x, y, 8.6, 4.5, 'path')),
    ...lights,
  ].join('');
}
