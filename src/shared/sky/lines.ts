import type { SkyDot, SkyEdge, SkyLine, SkyShape } from './sky';

export type Neighbours = ReadonlyMap<number, readonly number[]>;

/** The neighbours of each point by the lines that have both ends among these points. */
export function neighboursAmong(lines: readonly SkyEdge[], has: (point: number) => boolean = () => true): Neighbours {
  const neighbours = new Map<number, number[]>();
  const join = (one: number, other: number) => {
    const known = neighbours.get(one);
    if (known) known.push(other);
    else neighbours.set(one, [other]);
  };
  for (const [a, b] of lines) {
    if (a === b || !has(a) || !has(b)) continue;
    join(a, b);
    join(b, a);
  }
  return neighbours;
}

/**
 * The lines of the shape that a day shows. Until it is discovered these are only those between key points; then the other
 * points join in, and a line between key points gives way to a path of them that spans it.
 */
export function connectorLines(
  { points, lines = [] }: Pick<SkyShape, 'points' | 'lines'>,
  dots: readonly SkyDot[],
  discovered: boolean,
): SkyLine[] {
  const lit = new Map(dots.map((dot) => [dot.pointIndex, dot]));
  const neighbours = neighboursAmong(lines);
  const isKey = (point: number) => points[point]?.role === 'key';
  const dotAt = (point: number) => (points[point]?.detached === true ? undefined : lit.get(point));
  const stonesBeside = (point: number) =>
    (neighbours.get(point) ?? []).filter((next) => !isKey(next) && dotAt(next) !== undefined);

  function isBridged(a: number, b: number): boolean {
    // It grows while it is walked through.
    const reached = new Set(stonesBeside(a));
    for (const stone of reached) {
      if (neighbours.get(stone)?.includes(b)) return true;
      for (const next of stonesBeside(stone)) reached.add(next);
    }
    return false;
  }

  return lines.flatMap(([a, b]) => {
    const one = dotAt(a);
    const other = dotAt(b);
    if (a === b || !one || !other) return [];
    const shown = isKey(a) && isKey(b) ? !(discovered && isBridged(a, b)) : discovered;
    return shown ? [{ a, b, color: (other.ts > one.ts ? other : one).color }] : [];
  });
}
