import type { CSSProperties, ReactNode } from 'react';
import { writePercent } from '../../../../shared/locale';
import { fmtDur } from '../../durations';
import { useT } from '../../useT';
import { Tip } from '../kit/Tip';

/** A part of a whole, in minutes; the first stands topmost. */
export interface Share {
  label: string;
  value: number;
  color: string;
  /** Stands before it, in place of a dot of its colour. */
  mark?: ReactNode;
}

const MOST_ROWS = 12;
const MOST_LISTED = 8;

interface RowsProps {
  rows: readonly Share[];
  /** The value of the longest row. */
  most: number;
  /** The figures of each, beside its bar. */
  figures: readonly ((row: Share) => string)[];
}

const Rows = ({ rows, most, figures }: RowsProps) => (
  <ul className="shares num" style={{ '--figures': figures.length } as CSSProperties}>
    {rows.map((row, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two may have the same name.
      <li key={at} style={{ '--c': row.color } as CSSProperties}>
        {row.mark || <i className="dot" />}
        <Tip text={row.label} className="cut">
          {row.label}
        </Tip>
        <span className="share-track" aria-hidden="true">
          <i style={{ width: most > 0 ? `${(row.value / most) * 100}%` : 0, minWidth: row.value > 0 ? 2 : 0 }} />
        </span>
        {figures.map((figure, nth) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a figure is its column.
          <span key={nth} className="share-figure">
            {figure(row)}
          </span>
        ))}
      </li>
    ))}
  </ul>
);

const most = (slices: readonly Share[]): number => Math.max(0, ...slices.map(({ value }) => value));

/** Minutes as bars that lie. The caller has sorted them. */
export function HBars({ rows }: { rows: readonly Share[] }) {
  const t = useT();
  if (rows.length === 0) return <p className="no-data">{t('charts.noData')}</p>;
  return <Rows rows={rows.slice(0, MOST_ROWS)} most={most(rows)} figures={[({ value }) => fmtDur(t, value)]} />;
}

const RADIUS = 42;
const ROUND = 2 * Math.PI * RADIUS;
/** Of the ring, between two slices. */
const CUT = 1.2;

interface DonutProps {
  slices: readonly Share[];
  /** Says the minutes as well, of more slices, and what they are together. */
  detailed?: boolean;
}

/** How a whole is made up: a ring, and beside it what its slices are. */
export function Donut({ slices, detailed = false }: DonutProps) {
  const t = useT();
  const total = slices.reduce((sum, { value }) => sum + value, 0);
  const drawn = slices.filter(({ value }) => value > 0);
  let from = 0;
  const arcs = drawn.map(({ value, color }) => {
    const length = (value / total) * ROUND;
    const start = from;
    from += length;
    return { color, start, length: drawn.length > 1 ? Math.max(0.5, length - CUT) : length };
  });
  const share = ({ value }: Share) => (total > 0 ? writePercent((value / total) * 100, t.lang) : '—');
  return (
    <div className="donut">
      <div className="donut-ring">
        <svg viewBox="0 0 110 110" aria-hidden="true">
          <circle cx={55} cy={55} r={RADIUS} />
          {arcs.map(({ color, start, length }) => (
            <circle
              key={start}
              cx={55}
              cy={55}
              r={RADIUS}
              style={{ stroke: color }}
              strokeDasharray={`${length} ${ROUND}`}
              strokeDashoffset={-start}
            />
          ))}
        </svg>
        {detailed && total > 0 && <b className="num">{fmtDur(t, total)}</b>}
      </div>
      <div className="donut-key">
        {total === 0 && <p className="no-data">{t('charts.noData')}</p>}
        {slices.length > 0 && (
          <Rows
            rows={slices.slice(0, detailed ? MOST_ROWS : MOST_LISTED)}
            most={most(slices)}
            figures={detailed ? [({ value }) => fmtDur(t, value), share] : [share]}
          />
        )}
      </div>
    </div>
  );
}
