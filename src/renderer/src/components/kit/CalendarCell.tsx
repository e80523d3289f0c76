import { Press } from './Press';

export interface CellProps {
  id: string;
  text: string | number;
  /** Where the text alone does not say it. */
  label?: string;
  chosen: boolean;
  /** Between the ends of the span. */
  within?: boolean;
  /** Of another month. */
  outside?: boolean;
  /** Cannot be chosen, but passed: the keyboard would be lost on the way. */
  off: boolean;
  /** Why it cannot be chosen, where that needs to be said. */
  taken?: string;
  today?: boolean;
  /** Where the keyboard is, or begins. */
  cursor: boolean;
  dots?: readonly string[];
  onChoose: () => void;
}

/** A day, a month or a year. */
export function CalendarCell({
  text,
  label,
  chosen,
  within,
  outside,
  off,
  taken,
  today,
  cursor,
  dots = [],
  onChoose,
}: CellProps) {
  const states = { 'is-within': within, 'is-outside': outside, 'is-taken': taken, 'is-today': today };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  return (
    <Press
      className={['calendar-cell', ...names].join(' ')}
      tabIndex={cursor ? 0 : -1}
      aria-label={label}
      aria-current={chosen ? 'date' : undefined}
      disabled={off}
      blocked={taken}
      onClick={onChoose}
    >
      {text}
      {dots.length > 0 && !chosen && (
        <i>
          {dots.map((color) => (
            <span key={color} style={{ background: color }} />
          ))}
        </i>
      )}
    </Press>
  );
}
