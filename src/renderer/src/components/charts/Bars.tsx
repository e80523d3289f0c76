import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';
import { fmtDur } from '../../durations';
import { useT } from '../../useT';
import { Points, point } from './Points';

/** One bar; the first stands leftmost. */
export interface Bar {
  /** Stands under it. */
  label: string;
  /** Minutes. */
  value: number;
  /** It stands for time off. */
  rest?: boolean;
  /** Its name, where there is no room for a label. */
  name?: string;
  /** Shown over it in place of its label and value. */
  tip?: string;
}

interface BarsProps {
  bars: readonly Bar[];
  /** Names the figures they show. */
  label: string;
  accent: string;
  restColor?: string;
  restLabel?: string;
  /** The last one is the present, and still grows. */
  current?: boolean;
}

/** Minutes as bars. The highest says its value, and so does the present: that makes up for an axis. */
export function Bars({ bars, label, accent, restColor, restLabel, current = false }: BarsProps) {
  const t = useT();
  const most = Math.max(0, ...bars.map(({ value }) => value));
  const top = bars.findLastIndex(({ value, rest }) => !rest && value > 0 && value === most);
  const textOf = ({ label, name = label, value, rest }: Bar) =>
    `${name}: ${rest && restLabel ? restLabel : fmtDur(t, value)}`;
  const heightOf = ({ value, rest }: Bar) => (most > 0 ? value / most : rest ? 1 : 0);
  return (
    <div className="plot-chart" style={{ '--tone': accent, '--rest': restColor } as CSSProperties}>
      <Points className="plot num" label={label}>
        {bars.map((bar, at) => {
          const { value, rest = false } = bar;
          const told = at === top || (current && at === bars.length - 1 && value > 0 && !rest);
          const height = `${heightOf(bar) * 100}%`;
          return (
            <div
              // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place, and grows there.
              key={at}
              className={rest && restColor ? 'is-rest' : told ? 'is-told' : undefined}
              {...point(textOf(bar), bar.tip)}
            >
              {told && <b style={{ bottom: height }}>{fmtDur(t, value)}</b>}
              <i className="plot-bar" style={{ height, minHeight: rest ? 3 : value > 0 ? 2 : 0 }} />
            </div>
          );
        })}
      </Points>
      <Foot labels={bars.map((bar) => bar.label)} current={current} />
    </div>
  );
}

interface StackedBar {
  label: string;
  /** One for each segment, in their order. */
  values: readonly number[];
  tooltips?: readonly string[];
}

interface BarSegment {
  color: string;
  label: string;
}

interface StackedBarsProps {
  bars: readonly StackedBar[];
  segments: readonly BarSegment[];
  label: string;
  /** Every so many bars there is a label. */
  labelEvery?: number;
}

const sum = (values: readonly number[]): number => values.reduce((all, value) => all + value, 0);

/** Counts of several kinds, one on the other. */
export function StackedBars({ bars, segments, label, labelEvery = 1 }: StackedBarsProps) {
  const most = Math.max(1, ...bars.map(({ values }) => sum(values)));
  return (
    <div className="plot-chart">
      <Points className="plot is-stacked" label={label}>
        {bars.map(({ values, tooltips }, at) => {
          const total = sum(values);
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: as above.
            <div key={at}>
              <span className="plot-stack" style={{ height: `${(total / most) * 100}%`, minHeight: total > 0 ? 2 : 0 }}>
                {segments.map(({ color, label }, nth) => {
                  const value = values[nth] ?? 0;
                  if (value <= 0) return null;
                  const text = tooltips?.[nth] ?? `${label}: ${value}`;
                  return <i key={label} style={{ flexGrow: value, background: color }} {...point(text)} />;
                })}
              </span>
            </div>
          );
        })}
      </Points>
      <Foot labels={bars.map(({ label }, at) => (at % labelEvery ? '' : label))} />
    </div>
  );
}

/** Room between two labels. */
const GAP_PX = 8;

/** The labels lie flat. Where not all find room, every second or third stands, counted back from the last. */
function Foot({ labels, current = false }: { labels: readonly string[]; current?: boolean }) {
  const foot = useRef<HTMLDivElement>(null);
  const [every, setEvery] = useState(1);
  const named = labels.flatMap((label, at) => (label ? at : []));
  const text = labels.join('\n');
  // biome-ignore lint/correctness/useExhaustiveDependencies: other labels take another room.
  useLayoutEffect(() => {
    const { current: row } = foot;
    if (!row) return;
    const measure = () => {
      const words = [...row.querySelectorAll<HTMLElement>('span > span')];
      const widest = Math.max(0, ...words.map(({ offsetWidth }) => offsetWidth));
      const apart = Math.min(...named.slice(1).map((at, nth) => at - (named[nth] ?? 0)));
      const room = (row.offsetWidth / labels.length) * apart;
      setEvery(Number.isFinite(room) && room > 0 ? Math.ceil((widest + GAP_PX) / room) : 1);
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(row);
    return () => observer.disconnect();
  }, [text]);
  const shown = new Set(named.filter((_, nth) => (named.length - 1 - nth) % every === 0));
  return (
    // The bars say it themselves.
    <div ref={foot} className="plot-foot num" aria-hidden="true">
      {labels.map((label, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: as above.
        <span key={at} className={current && at === labels.length - 1 ? 'is-now' : undefined}>
          <span className={shown.has(at) ? undefined : 'invisible'}>{label}</span>
        </span>
      ))}
    </div>
  );
}
