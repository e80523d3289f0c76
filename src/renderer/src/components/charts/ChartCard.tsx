import { type ReactNode, useId } from 'react';
import { Segment, type SegmentOption } from '../kit/Segment';

interface ChartCardProps {
  title: string;
  hint?: string;
  /** The switch between its views. */
  views?: ReactNode;
  children: ReactNode;
}

/** The frame of one chart. On a page it has a ground of its own, in a dialog it lies on that. */
export function ChartCard({ title, hint, views, children }: ChartCardProps) {
  const id = useId();
  return (
    <section className="chart" aria-labelledby={id}>
      <header>
        <div className="chart-title">
          <h2 id={id}>{title}</h2>
          {hint && <p>{hint}</p>}
        </div>
        {views}
      </header>
      {children}
    </section>
  );
}

interface ViewsProps<Value extends string> {
  value: Value;
  options: readonly Value[];
  onChange: (value: Value) => void;
  name: (value: Value) => string;
  label: string;
}

export const Views = <Value extends string>({ options, name, ...rest }: ViewsProps<Value>) => (
  <Segment options={options.map((value): SegmentOption<Value> => ({ value, label: name(value) }))} {...rest} />
);

/** The meaning of a chart's colours. */
export const Key = ({ entries }: { entries: readonly { color: string; label: string; rest?: boolean }[] }) => (
  <ul className="chart-key">
    {entries.map(({ color, label, rest }) => (
      <li key={label}>
        <i
          className={rest ? 'is-rest' : undefined}
          style={rest ? ({ '--rest': color } as React.CSSProperties) : { background: color }}
        />
        {label}
      </li>
    ))}
  </ul>
);
