/*
 * Wraps a range input that reports numbers, not strings, and passes its relative position to the
 * styles as `--at`.
 */
import type { ComponentProps, CSSProperties } from 'react';
import { useTip } from './Tip';

interface SliderProps extends Omit<ComponentProps<'input'>, 'value' | 'min' | 'max' | 'onChange'> {
  /** Its name and its tooltip. */
  label: string;
  value: number;
  min: number;
  max: number;
  onChange: (value: number) => void;
}

/** Chooses a value by dragging. */
export function Slider({ label, value, min, max, className = '', onChange, ...rest }: SliderProps) {
  const { bind, card } = useTip(label);
  // From 20 to 120, a value of 45 gives 25 / 100 = 0.25. An empty range gives 0 instead of
  // dividing by zero.
  const share = max > min ? (value - min) / (max - min) : 0;
  return (
    <>
      <input
        type="range"
        className={`slider ${className}`}
        aria-label={label}
        value={value}
        min={min}
        max={max}
        style={{ '--at': share } as CSSProperties}
        onChange={(event) => onChange(event.target.valueAsNumber)}
        {...bind}
        {...rest}
      />
      {card}
    </>
  );
}
