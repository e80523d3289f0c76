import type { Day } from '../../../../../shared/days';
import { isNumber, isRecord, type Json } from '../../../../../shared/read';
import { buildConstellation } from '../../../../../shared/sky/build';
import { coopPalette } from '../../../../../shared/sky/colors';
import { connectorLines } from '../../../../../shared/sky/lines';
import type { SkyDay, SkyDot, SkyEdge, SkyPoint } from '../../../../../shared/sky/sky';
import type { SharedSky } from '../../../store/others/sharedSky';
import { hasGeometry, UNIT_FRAME } from '../art/points';

/** The facts that the drawing of a shared sky needs; nobody can tell from it who lit a star. */
type Art = Pick<SharedSky, 'id' | 'geometry' | 'dotCount' | 'seed' | 'paletteKey' | 'state'>;

/** Points lie in the unit square; one that is far away would shrink all others to a spot. */
const isPlace = (value: unknown): value is number => isNumber(value) && Math.abs(value - 0.5) <= 1;

interface SoundPoint extends Json {
  x: number;
  y: number;
  /** Its place in the list that was sent. */
  nth: number;
}

/** The points that are sound, and where in the list of these each place of the other is. */
export function soundPoints(value: unknown): { points: SoundPoint[]; places: ReadonlyMap<unknown, number> } {
  const points: SoundPoint[] = [];
  const places = new Map<unknown, number>();
  for (const [nth, point] of (Array.isArray(value) ? value : []).entries()) {
    if (!isRecord(point) || !isPlace(point.x) || !isPlace(point.y)) continue;
    places.set(nth, points.length);
    points.push({ ...point, x: point.x, y: point.y, nth });
  }
  return { points, places };
}

/** The same with the lines among them: those name points by their place. */
function soundShape({ points: sent, lines }: Json): { points: SoundPoint[]; lines: SkyEdge[] } {
  const { points, places } = soundPoints(sent);
  const edges = (Array.isArray(lines) ? lines : []).flatMap((line): SkyEdge[] => {
    if (!Array.isArray(line) || line.length !== 2) return [];
    const [a, b] = [places.get(line[0]), places.get(line[1])];
    return a === undefined || b === undefined || a === b ? [] : [[a, b]];
  });
  return { points, lines: edges };
}

const starOf = (id: number, nth: number) => ({ id: `coop-${id}-${nth}`, ts: nth, type: 'focusGroup' as const });

const bare = (id: number, date: Day) =>
  ({ date, shapeId: String(id), viewBox: [0, 0, 1, 1], colourCount: 1, perfected: false }) as const;

/** A shared sky as a day that can be drawn; null where there is nothing to draw. */
export function coopSkyDay(sky: Art, today: Day): SkyDay | null {
  if (!isRecord(sky.geometry)) return null;
  const isLit = sky.geometry.v === 2 && Array.isArray(sky.geometry.points);
  return isLit ? litDay(sky, sky.geometry, today) : liveGroupDay(sky, sky.geometry, today);
}

/** Only its lit stars were sent, in the colours of its palette. */
function litDay({ id, paletteKey = '', state }: Art, geometry: Json, today: Day): SkyDay {
  const shape = soundShape(geometry);
  const hues = Array.isArray(geometry.hues) ? geometry.hues : [];
  const palette = coopPalette(paletteKey);
  const dots = shape.points.map(({ nth }, pointIndex): SkyDot => {
    const hue = Number.isInteger(hues[nth]) ? (hues[nth] as number) : 0;
    const color = palette[((hue % palette.length) + palette.length) % palette.length] as string;
    return { ...starOf(id, nth), color, pointIndex, isKey: true };
  });
  const stars = shape.points.map(({ x, y }, order): SkyPoint => ({ x, y, role: 'key', order }));
  return {
    ...bare(id, today),
    // Stars keep their places, however few there are.
    points: [...stars, ...UNIT_FRAME],
    dots,
    lines: shape.lines.map(([a, b]) => ({ a, b, color: dots[Math.max(a, b)]?.color ?? '' })),
    discovered: state === 'discovered',
  };
}

/** The whole shape was sent, with the number of its stars: which they are follows from the seed. */
function liveGroupDay(sky: Art, geometry: Json, date: Day): SkyDay | null {
  const { id, dotCount = 0, seed = 0, paletteKey, state } = sky;
  const sound = soundShape(geometry);
  const points = sound.points.map(
    ({ x, y, role, detached }, order): SkyPoint => ({
      x,
      y,
      role: role === 'key' ? 'key' : 'fill',
      order,
      ...(detached === true && { detached }),
    }),
  );
  if (!hasGeometry(points)) return null;
  const shape = { ...bare(id, date), points, lines: sound.lines };
  const moments = Array.from({ length: Math.min(dotCount, points.length) }, (_, nth) => ({
    ...starOf(id, nth),
    color: '#ffffff',
  }));
  const options = { seed, date, mode: 'group', perfectible: false, paletteKey } as const;
  const { dots, discovered: full } = buildConstellation(shape, moments, options);
  // While it runs, not even a full one gives itself away.
  const discovered = full && (state === 'discovered' || state === 'failed');
  return {
    ...bare(id, date),
    points,
    shapeLines: sound.lines,
    seed,
    dots,
    lines: connectorLines(shape, dots, discovered),
    discovered,
  };
}
