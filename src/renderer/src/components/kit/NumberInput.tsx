import { type ComponentProps, type KeyboardEvent, useState } from 'react';
import { decimalIn } from '../../../../shared/digits';
import { clamp } from '../../../../shared/read';
import { useTyped } from './useTyped';

interface NumberInputProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'min' | 'max'> {
  value: string | number;
  /** Gets what is typed, which may be beyond the bounds; nothing for a point alone. */
  onChange: (typed: string) => void;
  min: number;
  max: number;
}

/** A point alone is no number yet. */
const numberIn = (text: string): string => (text === '.' ? '' : text);

/** A number to be typed, in any digits; the browser's own field takes only some. The arrow keys count, within the bounds. */
export function NumberInput({ value, onChange, min, max, onKeyDown, onBlur, ...rest }: NumberInputProps) {
  /** Stays as long as it says the value: "2." can become "2.5". */
  const [typed, setTyped] = useState('');
  const take = (text: string) => {
    setTyped(text);
    onChange(numberIn(text));
  };
  const press = (event: KeyboardEvent<HTMLInputElement>) => {
    onKeyDown?.(event);
    const by = { ArrowUp: 1, ArrowDown: -1 }[event.key];
    if (!by || event.nativeEvent.isComposing) return;
    event.preventDefault();
    take(String(clamp(Math.round(Number(value)) + by, min, max)));
  };
  return (
    <input
      role="spinbutton"
      aria-valuenow={value === '' ? undefined : Number(value)}
      aria-valuemin={min}
      aria-valuemax={max}
      inputMode="numeric"
      // The next digits take the old number's place: added to it, it would be another.
      onClick={({ currentTarget }) => currentTarget.select()}
      onKeyDown={press}
      onBlur={(event) => {
        setTyped('');
        onBlur?.(event);
      }}
      {...rest}
      {...useTyped(typed && Number(numberIn(typed)) === Number(value) ? typed : value, take, decimalIn)}
    />
  );
}
