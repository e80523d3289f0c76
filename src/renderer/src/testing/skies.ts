/*
 * Makes one fixed shape, the fox, and days of sky grown from it. The shape is worked out once at
 * load from the corners and the order in which a stroke visits them; `aSky` then gives it to
 * `growDay` with a constant seed and made-up moments, so the same date and count give the same
 * input.
 */
import { MOMENT_PALETTE, type MomentType } from '../../../shared/moments';
import { growDay } from '../../../shared/sky/day';
import type { SkyDay, SkyEdge, SkyMoment, SkyShape } from '../../../shared/sky/sky';

/**
 * In hundredths of the view box: "8,38" becomes x 0.08, y 0.38.
 */
const CORNERS = '8,38 20,13 28,25 39,10 43,32 57,49 66,73 83,76 95,50 76,56 59,91 34,91 31,62 24,47';
/**
 * Indexes into the corners. 6 comes twice because the tail leaves and rejoins there, and the
 * closing 0 ends the outline where it began.
 */
const STROKE = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 6, 10, 11, 12, 13, 0];

/** A fox: its corners are the key points, and between two that lie far apart stands another. */
export const FOX: SkyShape = (() => {
  const corners = CORNERS.split(' ').map((place) => {
    const [x = 0, y = 0] = place.split(',').map((part) => Number(part) / 100);
    return { x, y };
  });
  const stones: { x: number; y: number }[] = [];
  const lines = STROKE.slice(1).flatMap((b, nth): SkyEdge[] => {
    const a = STROKE[nth] as number;
    const [from, to] = [corners[a], corners[b]];
    // Corners 1 and 2 are about 0.14 apart and get one line; 0 and 1 are about 0.28 apart and get
    // a stone halfway, at 0.14, 0.255.
    if (!from || !to || Math.hypot(from.x - to.x, from.y - to.y) < 0.22) return [[a, b]];
    // Taken before the push, so it is the place the stone will have after the corners: 14 for the
    // first.
    const stone = corners.length + stones.length;
    stones.push({ x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 });
    return [
      [a, b],
      [a, stone],
      [stone, b],
    ];
  });
  // Corners must stay in front, since the lines refer to points by their place here. Seven stones
  // make 21 points.
  const points = [...corners, ...stones].map((place, order) => ({
    ...place,
    role: order < corners.length ? ('key' as const) : ('fill' as const),
    order,
  }));
  return { shapeId: 'fox', viewBox: [0, 0, 1, 1], points, colourCount: 5, difficulty: 'great', lines };
})();

/**
 * Dealt out in turn, so the eighth moment of a day is a "showUp" again.
 */
const TYPES: MomentType[] = ['showUp', 'focusTask', 'breakTaken', 'subtaskDone', 'coFocus', 'taskDone', 'cheerSent'];

/** Moments an hour apart, from eight in the morning (UTC). */
export const someMoments = (date: string, count: number): SkyMoment[] =>
  Array.from({ length: count }, (_, nth) => ({
    id: `${date}:${nth}`,
    ts: Date.parse(`${date}T08:00:00Z`) + nth * 1_800_000,
    type: TYPES[nth % TYPES.length] as string,
    color: MOMENT_PALETTE[(nth * 7) % MOMENT_PALETTE.length] as string,
    meta: { taskTitle: 'Essay', friendName: 'Noa', minutes: 25 },
  }));

/** A day whose moments have lit so many points of the fox. */
export const aSky = (date: string, lit: number, more: Partial<SkyDay> = {}): SkyDay => ({
  ...growDay(date, { shape: FOX, seed: 7 }, someMoments(date, lit), {}),
  ...more,
});
