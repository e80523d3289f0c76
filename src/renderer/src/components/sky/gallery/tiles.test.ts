/*
 * Checks the rules of the gallery without rendering it: order, search, filters and ranks of the
 * tiles, the count in the banner, and the geometry of points and thumbnails. The filter cases
 * share one wall of three own nights and three shared skies, which works because applyTileFilter
 * sorts a filtered copy and leaves the wall as it was.
 */
import { expect, test } from 'vitest';
import type { SkyDay } from '../../../../../shared/sky/sky';
import type { SharedSky } from '../../../store/others/sharedSky';
import { fitPoints, project } from '../art/points';
import { thumbDrawing } from '../art/thumb';
import { applyTileFilter, bannerDiscovered, buildTiles, type GalleryFilter, NO_FILTER } from './tiles';

const aNight = (date: string, dots: number, more: Partial<SkyDay> = {}): SkyDay => ({
  date,
  shapeId: 'fox',
  dots: Array.from({ length: dots }, (_, at) => ({
    id: `${at}`,
    ts: at,
    type: 'showUp',
    color: '#fff',
    pointIndex: at,
    isKey: true,
  })),
  lines: [],
  discovered: false,
  perfected: false,
  ...more,
});
const aShared = (id: number, more: Partial<SharedSky> = {}): SharedSky => ({ id, category: 'duo', ...more });

/**
 * Three tiles share 7 March, so their keys decide, backwards: 's:', then 'group:', then 'duo:'.
 * Sky 41 has no end, so its date is empty and it comes last. The zone is fixed to keep the ends at
 * noon on the same day everywhere.
 */
const WALL = buildTiles(
  [
    aNight('2026-03-07', 40, { discovered: true, note: 'Three chapters' }),
    aNight('2026-03-05', 6, { discovered: true, perfected: true, name: 'Exam week' }),
    aNight('2026-03-04', 90),
  ],
  [
    aShared(40, { finishedAt: '2026-03-07T12:00:00Z', state: 'discovered', shapeName: 'The Kite', dotCount: 7 }),
    aShared(12, { category: 'group', finishedAt: '2026-03-07T12:00:00Z', state: 'failed', shapeName: 'The Moth' }),
    aShared(41, { showOnProfile: true }),
  ],
  'UTC',
);

/**
 * The quote names 'The Unseen' for the undiscovered night too, so the search for it proves that
 * such a name does not leak.
 */
const keys = (filter: Partial<GalleryFilter>) =>
  applyTileFilter(WALL, { ...NO_FILTER, ...filter }, (date) =>
    date === '2026-03-07' ? 'The Whale' : 'The Unseen',
  ).map(({ key }) => key);

// Ranks for the last two cases: the perfected night has 200,006, the discovered one 100,040, the
// Kite 100,007, and the unfound night 90 in spite of its many stars. The Moth and sky 41 both have
// 0, so the newer date puts the Moth first in either direction.
test.each<[string, Partial<GalleryFilter>, string[]]>([
  ['all', {}, ['s:2026-03-07', 'group:12', 'duo:40', 's:2026-03-05', 's:2026-03-04', 'duo:41']],
  ['a note', { q: ' CHAPTERS ' }, ['s:2026-03-07']],
  ['a name that was told', { q: 'whale' }, ['s:2026-03-07']],
  ['one that is still a secret', { q: 'unseen' }, []],
  ['a shared shape', { q: 'the kite' }, ['duo:40']],
  ['a shared shape that was not found', { q: 'moth' }, []],
  ['dates', { from: '2026-03-05', to: '2026-03-05' }, ['s:2026-03-05']],
  ['a kind', { kind: 'group' }, ['group:12']],
  ['on the profile', { profile: 'shown' }, ['s:2026-03-07', 's:2026-03-05', 'duo:41']],
  [
    'the fullest',
    { sort: 'rankDesc' },
    ['s:2026-03-05', 's:2026-03-07', 'duo:40', 's:2026-03-04', 'group:12', 'duo:41'],
  ],
  [
    'the quietest',
    { sort: 'rankAsc' },
    ['group:12', 'duo:41', 's:2026-03-04', 'duo:40', 's:2026-03-07', 's:2026-03-05'],
  ],
])('the wall shows %s', (_, filter, expected) => expect(keys(filter)).toEqual(expected));

test('the count of found shapes is never behind the wall, nor beyond what there is', () => {
  // With 5 on the wall against a count of 3, the wall wins. Then 4 unlocked caps it at 4, and an
  // endless catalogue lifts that cap.
  const counts = { discovered: 3, unlocked: 40, total: 40, endless: false };
  expect(bannerDiscovered(counts, 5)).toBe(5);
  expect(bannerDiscovered({ ...counts, unlocked: 4 }, 5)).toBe(4);
  expect(bannerDiscovered({ ...counts, unlocked: 4, endless: true }, 5)).toBe(5);
});

test('points are centred by the longer side of their shape', () => {
  const at = (points: { x: number; y: number }[]) => points.map((point) => project(fitPoints(points), point));
  const wide = at([
    { x: 0, y: 0 },
    { x: 2, y: 1 },
  ]);
  // The longer side, 2 wide, fills 12 to 88, which makes 38 a unit. The height of 1 takes 38 as
  // well and is centred on 50, from 31 to 69.
  expect(wide).toEqual([
    { x: 12, y: 31 },
    { x: 88, y: 69 },
  ]);
  // A single point has no extent, so this also guards against a division by zero.
  expect(at([{ x: 7, y: 7 }])).toEqual([{ x: 12, y: 12 }]);
});

test('a thumbnail keeps the place of its stars in the square, and joins only lit ones', () => {
  const point = (x: number, y: number) => ({ x, y, role: 'key' as const, order: 0 });
  const sky = {
    points: [point(0, 0.5), point(0.5, 0.5), point(0.25, 0)],
    dots: [{ pointIndex: 0 }, { pointIndex: 1, color: '#7c83ff' }, { pointIndex: 9 }, {}],
    lines: [
      { a: 0, b: 1, color: '#7c83ff' },
      { a: 1, b: 2 },
    ],
  };
  // Point 2 has no dot and is left out, and so is the line to it. The dot for point 9 and the one
  // without an index match no point. The stars keep their place: 0.5 becomes 50, not the edge of a
  // fitted shape.
  const { stars, lines } = thumbDrawing(sky);
  expect(stars.map(({ x, y }) => [x, y])).toEqual([
    [12, 50],
    [50, 50],
  ]);
  // Before the shape is found the line is pale, even though it has a colour of its own; that
  // colour shows once the sky is discovered.
  expect(lines).toMatchObject([{ stroke: 'rgba(226, 232, 240, 0.45)' }]);
  expect(thumbDrawing({ ...sky, discovered: true }).lines).toMatchObject([{ stroke: '#7c83ff', opacity: 0.8 }]);
});
