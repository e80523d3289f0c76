import type { CSSProperties, ReactNode } from 'react';
import type { Day } from '../../../../shared/days';
import { writeDay } from '../../../../shared/months';
import { useTovrin } from '../../store/index';
import { HEAT_CFG, type HeatRange } from './heat';
import { Points } from './Points';

/** A month's name is about so many columns wide. */
const NAME_COLUMNS = { month: 2, year: 3 } as const;

interface HeatProps {
  range: HeatRange;
  /** Names the figures it shows. */
  label: string;
  /** One after the other; a column is a week. */
  dates: readonly Day[];
  /** So many places of the first column stay free. */
  skips?: number;
  /** How wide a week may get. */
  column?: number;
  /** One for each date. */
  children: ReactNode;
}

/** Days as a calendar, each a cell, with the names of their months. */
export function Heat({ range, label, dates, skips = 0, column = HEAT_CFG[range].column, children }: HeatProps) {
  const lang = useTovrin((state) => state.lang);
  const columns = Math.ceil((skips + dates.length) / 7);
  return (
    <div
      className={`heat is-${range}`}
      style={{ '--columns': columns, '--skips': skips, maxWidth: columns * column } as CSSProperties}
    >
      <Points key={range} className="heat-days" label={label} rows={7}>
        {children}
      </Points>
      <div className="heat-months" aria-hidden="true">
        {monthsOf(range, dates, skips, lang).map(({ column, name }) => (
          <span key={column} style={{ gridColumnStart: column + 1 }}>
            {name}
          </span>
        ))}
      </div>
    </div>
  );
}

interface HeatKeyProps {
  less: string;
  more: string;
  /** From the palest on. */
  colors: readonly string[];
  children?: ReactNode;
}

/** The meaning of the shades. */
export const HeatKey = ({ less, more, colors, children }: HeatKeyProps) => (
  <div className="heat-key num">
    <span>{less}</span>
    <span className="heat-ramp" aria-hidden="true">
      {colors.map((color) => (
        <i key={color} style={{ background: color }} />
      ))}
    </span>
    <span>{more}</span>
    {children}
  </div>
);

/** The months that begin in these weeks, each over its first column. */
function monthsOf(range: HeatRange, dates: readonly Day[], skips: number, lang: string) {
  const starts = dates.flatMap((date, at) =>
    at === 0 || date.endsWith('-01') ? { date, column: Math.floor((at + skips) / 7) } : [],
  );
  const columns = Math.ceil((skips + dates.length) / 7);
  return starts
    .filter(({ column }, at) => (starts[at + 1]?.column ?? columns) - column >= NAME_COLUMNS[range])
    .map(({ date, column }) => ({ column, name: writeDay(date, lang, { month: 'short' }) }));
}
