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
  cursor: boolean;
  dots?: readonly string[];
  onFocus?: () => void;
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
  cursor,
  dots = [],
  onFocus,
  onChoose,
}: CellProps) {
  const states = { 'is-within': within, 'is-outside': outside, 'is-cursor': cursor };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  return (
    <button
      type="button"
      className={['calendar-cell', ...names].join(' ')}
      tabIndex={cursor ? 0 : -1}
      aria-label={label}
      aria-current={chosen ? 'date' : undefined}
      aria-disabled={off || undefined}
      onFocus={onFocus}
      onClick={off ? undefined : onChoose}
    >
      {text}
      {dots.length > 0 && !chosen && (
        <i>
          {dots.map((color) => (
            <span key={color} style={{ background: color }} />
          ))}
        </i>
      )}
    </button>
  );
}
