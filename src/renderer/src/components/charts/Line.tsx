import type { CSSProperties } from 'react';
import { writePercent } from '../../../../shared/locale';
import { useT } from '../../useT';
import { Points, point } from './Points';

/** From 0 to 100. */
interface LinePoint {
  label: string;
  value: number;
}

interface LineProps {
  points: readonly LinePoint[];
  /** Names the figures it shows. */
  label: string;
  accent: string;
}

const WIDTH = 300;
const HEIGHT = 90;
const MARGIN = 4;
const FLOOR = HEIGHT - MARGIN;

const linePointText = ({ label, value }: LinePoint, lang: string): string => `${label}: ${writePercent(value, lang)}`;

const xOf = (at: number, count: number): number =>
  count <= 1 ? MARGIN : MARGIN + (at * (WIDTH - 2 * MARGIN)) / (count - 1);
const yOf = (value: number): number => FLOOR - (Math.min(Math.max(value, 0), 100) / 100) * (FLOOR - MARGIN);

/** Percentages as a line. As wide as its place, whatever that does to its proportions. */
export function PercentLine({ points, label, accent }: LineProps) {
  const { lang } = useT();
  const places = points.map(({ value }, at) => ({ x: xOf(at, points.length), y: yOf(value) }));
  const line = places.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L');
  const last = points.at(-1);
  /** Where one point's strip ends and the next one's begins. */
  const border = (at: number) =>
    at <= 0 ? 0 : at >= points.length ? WIDTH : (xOf(at - 1, points.length) + xOf(at, points.length)) / 2;
  return (
    <div className="curve-chart" style={{ '--tone': accent } as CSSProperties}>
      <Points className="curve" label={label}>
        {/* biome-ignore lint/a11y/noSvgWithoutTitle: its points have names, and what holds them. */}
        <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} preserveAspectRatio="none">
          {places.length > 0 && (
            <>
              <path className="curve-area" d={`M${line}L${places.at(-1)?.x} ${FLOOR}L${places[0]?.x} ${FLOOR}Z`} />
              <path className="curve-drawn" d={`M${line}`} />
            </>
          )}
          {points.map((one, at) => {
            // A stroke without length stays round, however the drawing is stretched.
            const dot = `M${places[at]?.x} ${places[at]?.y}h0`;
            return (
              <g key={one.label} {...point(linePointText(one, lang))}>
                <rect x={border(at)} width={border(at + 1) - border(at)} height={HEIGHT} />
                <path className="curve-halo" d={dot} />
                <path className="curve-dot" d={dot} />
              </g>
            );
          })}
        </svg>
      </Points>
      {last && (
        <div className="curve-foot num" aria-hidden="true">
          <span>{points.length > 1 && points[0]?.label}</span>
          <b>{linePointText(last, lang)}</b>
        </div>
      )}
    </div>
  );
}
