import { type Point, scenery, spots } from '../../../../../shared/village/scene';
import { hashOf, pointAt, unit } from '../../../../../shared/village/walks';
import { line, oval } from './brush';

/**
 * The hill, in stage units: five folds, each lit along its crest, down into the ground of the page. It reaches under all
 * that stands on it, and its foot beyond what is shown.
 */
const FOLDS = [
  ['M640 430C662 300 706 197 800 197H846C946 197 972 290 996 430z', 100, 200, 330],
  ['M520 520C532 380 572 288 690 288C790 288 870 290 930 293C1014 298 1084 350 1120 510z', 86, 290, 430],
  [
    'M426 660C436 440 478 384 590 378C700 376 800 382 880 386C960 390 1036 380 1088 404C1146 430 1162 505 1166 660z',
    72,
    380,
    580,
  ],
  [
    'M416 980V672C416 588 420 508 490 500C600 490 760 498 850 502C930 506 1000 521 1062 529C1138 541 1172 590 1174 672V980z',
    56,
    498,
    730,
  ],
  [
    'M310 980V812C386 800 416 744 416 672C444 654 480 648 520 642C620 622 760 622 873 614C980 610 1060 618 1100 634C1130 644 1156 656 1174 672C1174 744 1204 800 1280 812V980z',
    40,
    612,
    730,
  ],
] as const;

/** `hill` and `snow` in percent. */
const mixed = (hill: number, snow = 0) =>
  `color-mix(in oklab, var(--crest) ${snow}%, color-mix(in oklab, var(--hill) ${Math.max(0, hill)}%, var(--floor)))`;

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
  for (let n = 0; n < 260 && found.length < 46; n++) {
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
    const stops = [mixed(hill, 30), mixed(hill, 8), mixed(at > 2 ? 10 : hill - 30)];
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
  const green = tufts([...stones, ...spots, ...things]);
  return [
    ...folds,
    `<clipPath id="village-land">${FOLDS.map(([d]) => `<path d="${d}"/>`).join('')}</clipPath>`,
    line(green.map(({ x, y }) => `M${x} ${y}q-2-4-5-6M${x} ${y}q0-5 1-9M${x} ${y}q2-4 5-5`).join(''), 'grass', 1.8),
    // Here and there one is in flower, and at night a firefly is about.
    ...green.filter((_, at) => at % 3 === 0).map(({ x, y }) => oval(x + 1, y - 10, 2.2, 2.2, 'bloom-1')),
    ...green
      .filter((_, at) => at % 4 === 1)
      .map(({ x, y }) => oval(x + 9, y - 22, 7, 7, 'fly-glow') + oval(x + 9, y - 22, 1.4, 1.4, 'fly')),
    ...stones.map(({ x, y }) => oval(x, y + 1.2, 8.8, 4.7, 'shade') + oval(x, y, 8.6, 4.5, 'path')),
    `<g clip-path="url(#village-land)">${lights.join('')}</g>`,
  ].join('');
}
