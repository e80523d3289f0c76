import { type CSSProperties, memo, useMemo, useState } from 'react';
import type { SkyDay, SkyDot } from '../../../../../shared/sky/sky';
import { breath } from './breath';
import { paint } from './paints';
import { fitPoints, hasGeometry, project } from './points';

/** The part of a day that a drawing reads: shared skies have no more. */
export type DrawnSky = Pick<SkyDay, 'points' | 'dots' | 'lines' | 'discovered'>;

/** Sizes in a box of 100 units. */
const KEY = { r: 1.5, body: 1, glow: 3, rest: 0.16, core: 0.75 };
const FILL = { r: 1.15, body: 0.7, glow: 1.84, rest: 0.09, core: 0.45 };
const CORE = 0.45;

const PULSE_SECONDS = 4.5;
const UNLIT = 'rgba(226, 232, 240, 0.16)';

export interface PlacedDot extends SkyDot {
  x: number;
  y: number;
}

/** The lit points of a sky, where they stand in its picture. A dot without a point has no place there. */
export function usePlacedDots({ points, dots }: Pick<DrawnSky, 'points' | 'dots'>): PlacedDot[] {
  const fit = useMemo(() => fitPoints(points ?? []), [points]);
  return useMemo(
    () =>
      dots.flatMap((dot) => {
        const point = points?.[dot.pointIndex];
        return point ? [{ ...dot, ...project(fit, point) }] : [];
      }),
    [fit, points, dots],
  );
}

interface ConstellationArtProps {
  day: DrawnSky;
  /** Its name for screen readers. Without one it is decoration. */
  label?: string;
  /** The dot that was lit last wears a cross of light. */
  newest?: string;
}

/** A day's sky, from back to front: the air that its stars light up, the lines, the glows, the stars. */
export const ConstellationArt = memo(function ConstellationArt(props: ConstellationArtProps) {
  const { day, label, newest } = props;
  const { points, lines, discovered } = day;
  const dots = usePlacedDots(day);
  /** Of those that come later everybody sees how they open. */
  const [first] = useState(() => new Set(dots.map(({ id }) => id)));
  if (!hasGeometry(points)) return null;
  const at = new Map(dots.map((dot) => [dot.pointIndex, dot]));
  const joined = new Map(lines.map((line) => [`${line.a} ${line.b}`, line]));
  return (
    <span className="night-art" {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}>
      <svg viewBox="0 0 100 100" aria-hidden="true">
        <Air dots={dots} strong={discovered} />
        {dots.map(
          ({ id, isKey, color, x, y }) => isKey && <circle key={id} cx={x} cy={y} r={7} fill={paint('halo', color)} />,
        )}
        {[...joined].map(([key, { a, b, color }]) => {
          const [from, to] = [at.get(a), at.get(b)];
          const style = discovered
            ? { stroke: color, strokeWidth: 0.5, opacity: 0.8 }
            : { stroke: UNLIT, strokeWidth: 0.4, opacity: 1 };
          return (
            from &&
            to && <path key={key} className="night-line" d={`M${from.x} ${from.y}L${to.x} ${to.y}`} style={style} />
          );
        })}
      </svg>
      {dots.map(({ id, isKey, color, x, y, pointIndex }) => {
        const { glow, rest } = isKey ? KEY : FILL;
        const into = ((pointIndex * 0.734) % PULSE_SECONDS).toFixed(1);
        const style = {
          left: `${x}%`,
          top: `${y}%`,
          '--c': color,
          '--r': glow,
          '--rest': rest,
          animationDelay: `-${into}s`,
          animationTimingFunction: breath(PULSE_SECONDS),
        };
        return <i key={id} className="night-glow" style={style as CSSProperties} />;
      })}
      <svg viewBox="0 0 100 100" aria-hidden="true">
        {dots.map(({ id, isKey, color, x, y }) => {
          const { r, body, core } = isKey ? KEY : FILL;
          return (
            <g key={id} className={first.has(id) ? undefined : 'night-opens'}>
              <circle cx={x} cy={y} r={r} fill={paint('star', color)} opacity={body} />
              <circle cx={x} cy={y} r={r * CORE} fill={paint('star', '#ffffff')} opacity={core} />
              {id === newest && <path d={cross(x, y)} fill={paint('star', '#ffffff')} opacity={0.8} />}
            </g>
          );
        })}
      </svg>
    </span>
  );
});

function cross(x: number, y: number, long = 4.6, thin = 0.34): string {
  const [left, right, top, bottom] = [x - thin, x + thin, y - thin, y + thin];
  return `M${x} ${y - long}L${right} ${top}L${x + long} ${y}L${right} ${bottom}L${x} ${y + long}L${left} ${bottom}L${x - long} ${y}L${left} ${top}z`;
}

/** One large light for each part of the sky that holds stars, however many: nine at most. */
function Air({ dots, strong }: { dots: readonly PlacedDot[]; strong: boolean }) {
  const parts = new Map<number, PlacedDot[]>();
  for (const dot of dots) {
    const part = Math.floor(dot.x / 33.4) + 3 * Math.floor(dot.y / 33.4);
    const known = parts.get(part);
    if (known) known.push(dot);
    else parts.set(part, [dot]);
  }
  const middle = (among: readonly PlacedDot[], axis: 'x' | 'y') =>
    among.reduce((sum, dot) => sum + dot[axis], 0) / among.length;
  return [...parts].map(([part, among]) => (
    <circle
      key={part}
      cx={middle(among, 'x')}
      cy={middle(among, 'y')}
      r={20 + Math.min(among.length, 5) * 3}
      fill={paint('air', among.at(-1)?.color ?? '')}
      opacity={strong ? 0.9 : 0.6}
    />
  ));
}
