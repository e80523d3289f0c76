import type { CSSProperties } from 'react';
import { Points, point } from './Points';

/** Plan and work, or the work of all and that of one, on a day or in a week. */
interface Pair {
  /** In minutes. The first one is paler. */
  values: readonly [number, number];
  /** Describes the pair. */
  text: string;
  /** Stands under it. */
  label?: string;
}

interface PairBarsProps {
  pairs: readonly Pair[];
  /** Names the figures they show. */
  label: string;
  /** Of the highest bar, in pixels. */
  height: number;
  /** Nothing at all leaves a trace too. */
  traces?: boolean;
}

/** Two bars for each day or week, side by side. */
export function PairBars({ pairs, label, height, traces = false }: PairBarsProps) {
  const most = Math.max(1, ...pairs.flatMap(({ values }) => values));
  const heightOf = (value: number) => {
    if (traces) return Math.max(2, (value / most) * height);
    return value > 0 ? Math.max(1, Math.round((value / most) * height)) : 0;
  };
  return (
    <div className="pairs" style={{ '--height': `${height}px` } as CSSProperties}>
      <Points className="pairs-plot" label={label}>
        {pairs.map(({ values, text }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a pair is its place.
          <div key={at} {...point(text)}>
            <i className="pairs-bar pairs-pale" style={{ height: heightOf(values[0]) }} />
            <i className="pairs-bar" style={{ height: heightOf(values[1]) }} />
          </div>
        ))}
      </Points>
      {pairs.some((pair) => pair.label) && (
        // The bars say it themselves.
        <div className="pairs-foot" aria-hidden="true">
          {pairs.map((pair, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: as above.
            <span key={at}>{pair.label}</span>
          ))}
        </div>
      )}
    </div>
  );
}

/** The colours of the two, for the text that says what they are. */
export const PAIR_COLORS = ['var(--pair-pale)', 'var(--color-teal-400)'] as const;
