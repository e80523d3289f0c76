import { isDay } from '../days';
import { finite, isNumber, isRecord, type Json, list, numeric, positive, string, text, word } from '../read';
import type { Difficulty, SkyDay, SkyDot, SkyEdge, SkyLine, SkyPoint, SkyShape } from './sky';

// A sound part stays exactly as it came: devices compare what they hold with what the service has.

const coordinate = (value: unknown): number => finite(numeric(value), 0);

const point = (value: unknown): SkyPoint | undefined =>
  isRecord(value)
    ? {
        ...value,
        x: coordinate(value.x),
        y: coordinate(value.y),
        role: value.role === 'key' ? 'key' : 'fill',
        order: coordinate(value.order),
      }
    : undefined;

const edge = (value: unknown): SkyEdge | undefined =>
  Array.isArray(value) && value.length >= 2 ? [coordinate(value[0]), coordinate(value[1])] : undefined;

const difficulty = (value: unknown): Difficulty | undefined =>
  value === 'gentle' || value === 'good' || value === 'great' ? value : undefined;

/** A shape as the service sends it; null when there is none in the answer. */
export function parseShape(body: unknown): SkyShape | null {
  if (!isRecord(body)) return null;
  const { shapeId, viewBox, lines } = body;
  const points = list(body.points, point).map(({ x, y, role, order, detached }) => ({
    x,
    y,
    role,
    order,
    ...(detached === true && { detached }),
  }));
  if (!text(shapeId) || !Array.isArray(viewBox) || points.length === 0) return null;
  const level = difficulty(body.difficulty);
  return {
    shapeId: text(shapeId),
    viewBox: viewBox.map(coordinate),
    points,
    colourCount: coordinate(body.colourCount),
    ...(level && { difficulty: level }),
    ...(Array.isArray(lines) && { lines: list(lines, edge) }),
  };
}

function dot(value: unknown): SkyDot | undefined {
  if (!isRecord(value)) return undefined;
  const { id, ts, type, color, pointIndex } = value;
  if (!isNumber(ts) || !isNumber(pointIndex) || typeof type !== 'string' || typeof color !== 'string') return undefined;
  // Without a name it would come again with every merge.
  const named = text(id) ? value : { ...value, id: `${type}:${ts}` };
  return named as unknown as SkyDot;
}

const line = (value: unknown): SkyLine | undefined =>
  isRecord(value) && isNumber(value.a) && isNumber(value.b) && typeof value.color === 'string'
    ? (value as unknown as SkyLine)
    : undefined;

const given = <T>(value: unknown, clean: (entry: unknown) => T | undefined): T[] | undefined =>
  Array.isArray(value) ? list(value, clean) : undefined;

/** The reader of each field; without an answer the day does not have it. */
const FIELDS: { [F in Exclude<keyof SkyDay, 'date'>]-?: (value: unknown) => SkyDay[F] } = {
  shapeId: (value) => (isNumber(value) ? String(value) : text(value)),
  viewBox: (value) => given(value, coordinate),
  points: (value) => given(value, point),
  colourCount: (value) => finite(value, undefined),
  difficulty,
  shapeLines: (value) => given(value, edge),
  seed: (value) => (isNumber(value) ? value >>> 0 : undefined),
  provisional: (value) => value === true || undefined,
  dots: (value) => list(value, dot),
  lines: (value) => list(value, line),
  discovered: (value) => value === true,
  perfected: (value) => value === true,
  rescued: (value) => positive(Math.floor(finite(value, 0))),
  retiredShapeId: word,
  note: string,
  aiNoteAt: positive,
  name: string,
  profileHidden: (value) => (typeof value === 'boolean' ? value : undefined),
};

/** A day as a file, a page or the service holds it; undefined when it is of no day. */
export function readSkyDay(value: unknown): SkyDay | undefined {
  if (!isRecord(value) || !isDay(value.date)) return undefined;
  const day: Json = { ...value };
  for (const [field, read] of Object.entries(FIELDS)) {
    const sound = read(day[field]);
    if (sound === undefined) delete day[field];
    else day[field] = sound;
  }
  return day as unknown as SkyDay;
}
