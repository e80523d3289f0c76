/*
 * Draws a labelled field for hours whose text belongs to the parent, and turns the up and down
 * arrows into steps.
 */
import type { KeyboardEvent } from 'react';
import { TextField } from '../../kit/TextField';
import { typedHours } from '../hours';

/**
 * In hours.
 */
const STEP = 0.5;

interface HoursFieldProps {
  label: string;
  value: string;
  error?: string;
  onChange: (value: string) => void;
}

/** Hours, typed with a point or a comma. The arrow keys go to the next half hour. */
export function HoursField({ label, value, error, onChange }: HoursFieldProps) {
  const press = (event: KeyboardEvent) => {
    const by = { ArrowUp: 1, ArrowDown: -1 }[event.key];
    // While an input method is composing, the arrows are left to it.
    if (!by || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // From 1.3 there are 2.6 steps: up gives 3, so 1.5, and down gives 2, so 1. From 0.5, down
    // empties the field.
    const steps = (Number(value) || 0) / STEP;
    const next = by > 0 ? Math.floor(steps) + 1 : Math.ceil(steps) - 1;
    onChange(next > 0 ? String(next * STEP) : '');
  };
  return (
    <div>
      <small aria-hidden="true">{label}</small>
      <TextField
        label={label}
        placeholder="0"
        inputMode="decimal"
        autoComplete="off"
        value={value}
        error={error}
        read={typedHours}
        onChange={onChange}
        onKeyDown={press}
      />
    </div>
  );
}
