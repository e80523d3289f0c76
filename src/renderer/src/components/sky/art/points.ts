import type { SkyPoint } from '../../../../../shared/sky/sky';

type Place = Readonly<Record<'x' | 'y', number>>;

/** How the points of a shape come into a square box. */
export interface PointFit {
  scale: number;
  minX: number;
  minY: number;
  dx: number;
  dy: number;
}

/**
 * Centres all points in the box, with a free margin of this share on each side. The lit ones play no part: the picture
 * never shifts while the day fills.
 */
export function fitPoints(points: readonly Place[], size = 100, pad = 0.12): PointFit {
  if (points.length === 0) return { scale: size, minX: 0, minY: 0, dx: 0, dy: 0 };
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
  const [minX, minY] = [Math.min(...xs), Math.min(...ys)];
  const width = Math.max(...xs) - minX || 1;
  const height = Math.max(...ys) - minY || 1;
  const scale = (size * (1 - 2 * pad)) / Math.max(width, height);
  return { scale, minX, minY, dx: (size - width * scale) / 2, dy: (size - height * scale) / 2 };
}

export const project = ({ scale, minX, minY, dx, dy }: PointFit, { x, y }: Place): Place => ({
  x: (x - minX) * scale + dx,
  y: (y - minY) * scale + dy,
});

/** Whether there is anything to draw. */
export const hasGeometry = (points: readonly Place[] | undefined): points is readonly Place[] =>
  points !== undefined && points.length > 0;

/** Corners that are never lit. Among the points of a sky they keep the whole unit square as its frame. */
export const UNIT_FRAME: readonly SkyPoint[] = [0, 1].map((at) => ({
  x: at,
  y: at,
  role: 'fill',
  order: -1,
  detached: true,
}));
