import type { DrawnSky } from './ConstellationArt';
import { fitPoints, hasGeometry, project, UNIT_FRAME } from './points';

/** A sky in small, in a box of 100 units. */
export interface ThumbDrawing {
  stars: readonly {
    key: string;
    x: number;
    y: number;
    color: string;
    isKey: boolean;
    /** Staggers their twinkle. */
    phase: number;
  }[];
  lines: readonly {
    key: string;
    x1: number;
    y1: number;
    x2: number;
    y2: number;
    stroke: string;
    strokeWidth: number;
    opacity: number;
  }[];
}

const THUMB_GREY = 'rgba(226, 232, 240, 0.45)';
const NO_COLOR = '#e2e8f0';
/** A page shows many skies at once, and others can save any number of stars. */
const MOST = 1_000;

/** A drawing from others may lack anything. */
export type ThumbArt = Omit<Partial<DrawnSky>, 'dots' | 'lines'> & {
  dots?: readonly Partial<DrawnSky['dots'][number]>[];
  lines?: readonly { a: number; b: number; color?: string }[];
};

/** Its frame is the whole unit square, whatever part of it the shape fills. */
export function thumbDrawing({ points, dots = [], lines = [], discovered = false }: ThumbArt): ThumbDrawing {
  if (!hasGeometry(points) || dots.length === 0) return { stars: [], lines: [] };
  const fit = fitPoints([...points, ...UNIT_FRAME]);
  const lit = new Set(dots.map(({ pointIndex }) => pointIndex));
  const placeOf = (index: number | undefined) => {
    const point = index === undefined || !lit.has(index) ? undefined : points[index];
    return point && project(fit, point);
  };
  return {
    stars: dots.slice(0, MOST).flatMap(({ id, pointIndex, color = NO_COLOR, isKey = false }, at) => {
      const place = placeOf(pointIndex);
      return place ? [{ key: id ?? `d-${at}`, ...place, color, isKey, phase: pointIndex ?? at }] : [];
    }),
    lines: lines.slice(0, MOST).flatMap(({ a, b, color = THUMB_GREY }, at) => {
      const [from, to] = [placeOf(a), placeOf(b)];
      if (!from || !to) return [];
      const ends = { x1: from.x, y1: from.y, x2: to.x, y2: to.y };
      const look = discovered
        ? { stroke: color, strokeWidth: 0.5, opacity: 0.8 }
        : { stroke: THUMB_GREY, strokeWidth: 0.45, opacity: 1 };
      return [{ key: `l-${a}-${b}-${at}`, ...ends, ...look }];
    }),
  };
}
