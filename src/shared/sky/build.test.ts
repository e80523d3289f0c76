/*
 * Tests how a day's moments light the points of a shape, and when starlight may finish a sky.
 * Small helpers build shapes from letters and moments from defaults, so that each case names only
 * what matters to it. The exact orders and colours are fixed on purpose: devices work a sky out
 * separately and have to agree, so a change in these numbers means that they would show different
 * skies.
 */
import { expect, test } from 'vitest';
import { type BuildOptions, buildConstellation } from './build';
import { finishOfferOpen, hourIn, rescueAvailability } from './finish';
import type { SkyMoment, SkyPoint, SkyShape } from './sky';

/** Points told by letters: a key, a fill, or a lone star. */
const points = (roles: string): SkyPoint[] =>
  [...roles].map((role, order) => ({
    x: order,
    y: 0,
    role: role === 'k' ? 'key' : 'fill',
    order,
    detached: role === '*',
  }));

const shape = (roles: string, lines?: SkyShape['lines'], difficulty?: SkyShape['difficulty']): SkyShape => ({
  shapeId: roles,
  viewBox: [0, 0, 9, 9],
  points: points(roles),
  colourCount: 1,
  lines,
  difficulty,
});

const moment = (id: string, change: Partial<SkyMoment> = {}): SkyMoment => ({
  id,
  ts: 5,
  type: 'focusFree',
  color: '#7c83ff',
  ...change,
});
/**
 * Their times rise from 0, so they light points in the order of the list.
 */
const moments = (count: number) => Array.from({ length: count }, (_, at) => moment(`m${at}`, { ts: at }));

const build = (figure: SkyShape, lit: readonly SkyMoment[], options: Partial<BuildOptions> = {}) =>
  buildConstellation(figure, lit, { seed: 7, date: '2026-03-04', ...options });
const keysOf = ({ dots }: ReturnType<typeof build>) => dots.filter(({ isKey }) => isKey).map(({ id }) => id);
const linesOf = ({ lines }: ReturnType<typeof build>) => lines.map(({ a, b }) => `${a}-${b}`);

// Two of the seeds lie above 2^31, where the bit operations on them pass through signed numbers.
test.each([
  [7, [3, 2, 1, 0, 4, 5, 8, 7, 6, 9, 11, 10]],
  [3_000_000_000, [4, 5, 1, 2, 3, 0, 7, 8, 6, 9, 10, 11]],
  [4_294_967_295, [5, 4, 2, 1, 3, 0, 6, 7, 8, 9, 10, 11]],
])('every device lights the same points in the same order, seed %i', (seed, order) => {
  // Points 0 to 5 are keys and the others fills. The line from 2 to 7 joins the two kinds, which
  // are ordered separately, and the one from 1 to 1 leads nowhere new; 10 and 11 have no line and
  // can only be reached by a leap.
  const lines = [
    [0, 1],
    [1, 2],
    [2, 3],
    [3, 0],
    [4, 5],
    [6, 7],
    [7, 8],
    [6, 9],
    [1, 1],
    [2, 7],
  ] as const;
  // Moments of the same time go by the 16-bit units of its id, in which the picture comes before the last.
  const ids = ['1', 'B', '_', 'a', 'a1', 'a10', 'a2', 'b', 'z', 'é', '😀', '\uffee'];
  // All moments share one time and are passed in reverse, so only the ids can put them in order.
  const { dots } = build(
    shape('kkkkkkffffff', lines),
    ids.toReversed().map((id) => moment(id)),
    { seed },
  );
  expect(dots.map(({ id }) => id)).toEqual(ids);
  // Seed 7 walks 3, 2, 1, 0 along the lines, leaps to 4 and goes on to 5. The fills follow once
  // the keys are used up.
  expect(dots.map(({ pointIndex }) => pointIndex)).toEqual(order);
});

test.each([
  ['gentle', undefined, ['water', 'eyes', 'focus']],
  ['good', undefined, ['water', 'water again', 'eyes', 'focus']],
  [undefined, undefined, ['water', 'water again', 'water once more', 'eyes', 'focus']],
  ['gentle', 'duo', ['water', 'water again', 'water once more', 'eyes', 'focus']],
] as const)('nudges of one kind light only a few key points: %s, %s', (difficulty, mode, keys) => {
  // The cap counts each type of nudge by itself, so the eye rest still gets a key point after the
  // water has used up its share. What exceeds the cap lights a fill instead, and all five moments
  // shine in every row.
  const day = [
    moment('water', { ts: 1, type: 'nudgeWater' }),
    moment('water again', { ts: 2, type: 'nudgeWater' }),
    moment('water once more', { ts: 3, type: 'nudgeWater' }),
    moment('eyes', { ts: 4, type: 'nudgeEyeRest' }),
    moment('focus'),
  ];
  const sky = build(shape('kkkkkkfff', undefined, difficulty), day, { mode });
  expect(keysOf(sky)).toEqual(keys);
  // Both kinds of nudge are one family, and focus is the second.
  expect(sky).toMatchObject({ dots: { length: 5 }, distinctFamilies: 2, keyCount: 6, openKeySlots: 6 - keys.length });
});

// Keys are lit before fills, and moments beyond the last point are dropped: nine moments on four
// points give four dots. Starlight is limited to the number of keys, so 9 becomes 2, and it counts
// only in a solo sky. A shape without keys is never discovered.
test.each([
  ['kkff', 1, {}, { discovered: false, perfected: false, openKeySlots: 1 }],
  ['kkff', 3, {}, { discovered: true, perfected: false }],
  ['kkff', 9, {}, { discovered: true, perfected: true, dots: { length: 4 } }],
  ['kkff', 9, { perfectible: false }, { discovered: true, perfected: false, perfectible: false }],
  ['kkff', 9, { mode: 'group', rescued: 2 }, { discovered: true, perfected: false, dots: { length: 4 } }],
  ['kk', 2, {}, { discovered: true, perfected: true }],
  ['ff', 2, {}, { discovered: false, perfected: false }],
  ['kkff', 0, { rescued: 9 }, { discovered: true, dots: [{ ts: 1 }, { ts: 2, id: 'rescue:2026-03-04:1' }] }],
  // Starlight keeps its points: the moments go to the others.
  ['kkff', 3, { rescued: 1 }, { discovered: true, perfected: true, dots: { length: 4 } }],
] as const)('%s with %i moments and %o', (roles, count, options, sky) => {
  expect(build(shape(roles), moments(count), options)).toMatchObject(sky);
});

test('lines join key points, until the whole shape shows the paths between them', () => {
  // A line from 0 to 1, spanned by 2 and 3; the lone star 4 spans 1 and 5.
  const figure = shape('kkff*k', [
    [0, 1],
    [0, 2],
    [2, 3],
    [3, 1],
    [1, 4],
    [4, 5],
    [1, 5],
    [5, 5],
  ]);
  // The second key point lit is a neighbour of the first, so one line joins them.
  expect(linesOf(build(figure, moments(2)))).toHaveLength(1);
  const found = build(figure, moments(6));
  // The path over 2 and 3 replaces the direct line from 0 to 1. The lone star carries no path, so
  // 1 and 5 stay joined directly.
  expect(linesOf(found)).toEqual(['0-2', '2-3', '3-1', '1-5']);
  // Without 2 or 3 the path is broken.
  expect(linesOf(build(figure, moments(4)))).toContain('0-1');
  // Two lit keys get no line where the shape has none.
  expect(linesOf(build(shape('kk'), moments(2)))).toEqual([]);
});

test('a shared sky has colours of its own, the same for everybody', () => {
  const colors = (options: Partial<BuildOptions>) =>
    build(shape('kkk'), [moment('a'), moment('b', { seat: 1 }), moment('c', { seat: 7 })], options).dots.map(
      ({ color, seat }) => [color, seat],
    );
  // In a duo the colour goes by seat, and any seat other than 1 counts as 0.
  expect(colors({ mode: 'duo', paletteKey: '12' })).toEqual([
    ['#38bdf8', 0],
    ['#fb7185', 1],
    ['#38bdf8', 0],
  ]);
  // In a group the colour goes by point. The order of the points depends on the seed, so the
  // colours are sorted before they are compared.
  expect(
    colors({ mode: 'group', paletteKey: '12' })
      .map(([color]) => color)
      .sort(),
  ).toEqual(['#7c83ff', '#fca5a5', '#ff9f43']);
  expect(colors({ mode: 'group' })).toEqual([
    ['#7c83ff', undefined],
    ['#7c83ff', undefined],
    ['#7c83ff', undefined],
  ]);
});

test.each([
  [40, 3, {}, { eligible: true, available: 4, openKeySlots: 4, focusMinutes: 40, taken: false }],
  [35, 3, {}, { eligible: false, available: 0 }],
  [40, 2, {}, { eligible: false, distinctFamilies: 2 }],
  [40, 3, { rescued: 4 }, { eligible: false, taken: true }],
  [40, 3, { mode: 'duo' }, { eligible: false, distinctFamilies: 0, focusMinutes: 0, openKeySlots: 0 }],
] as const)('%i minutes of focus and %i kinds of moments may finish a sky: %o', (minutes, kinds, options, offer) => {
  // Only the 40 minutes of the first moment may count: a negative number must not lower the sum,
  // and a break is no focus.
  const day = [
    moment('focus', { type: 'coFocus', meta: { minutes } }),
    moment('odd', { type: 'focusTask', meta: { minutes: -9 } }),
    moment('tea', { type: 'breakTaken', meta: { minutes: 99 } }),
  ];
  // For two kinds the middle moment becomes a second `coFocus`, which leaves the number of moments
  // and of open key points as it was.
  const lit = kinds === 3 ? day : [...day.slice(0, 1), moment('more', { type: 'coFocus' }), ...day.slice(2)];
  expect(rescueAvailability(shape('kkkkkkk'), lit, { seed: 7, date: '2026-03-04', ...options })).toMatchObject(offer);
});

test('the evening begins at six where the user is', () => {
  // Berlin is two hours ahead of UTC in July, so this is 18:00 there, and one millisecond earlier
  // is still before the evening.
  const at = Date.parse('2026-07-01T16:00:00Z');
  expect([finishOfferOpen(at - 1, 'Europe/Berlin'), finishOfferOpen(at, 'Europe/Berlin')]).toEqual([false, true]);
  // In Tokyo it is already one o'clock on the next day, and midnight has to read as 0, not 24.
  expect([hourIn(at, 'Asia/Tokyo'), hourIn(Date.parse('2026-07-01T22:00:00Z'), 'Europe/Berlin')]).toEqual([1, 0]);
  // An unknown time zone falls back to the device's own hour.
  expect(hourIn(at, 'Mars/Base')).toBe(new Date(at).getHours());
});
