import { type ClipboardEvent, type ComponentProps, type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { digitsIn } from '../../../../shared/digits';
import { useT } from '../../useT';
import { usePrivateInput } from './Private';
import { useTyped } from './useTyped';

interface OtpInputProps {
  /** Only digits. */
  value: string;
  onChange: (digits: string) => void;
  /** Gets a code as soon as its last digit is there, and not the same one again. */
  onComplete?: (digits: string) => void;
  length?: number;
  /** The first box takes the focus. */
  autoFocus?: boolean;
  disabled?: boolean;
  invalid?: boolean;
}

/** A one-time code, a box for each digit. There is never a gap: a digit goes into the first box that is free. */
export function OtpInput({
  value,
  onChange,
  onComplete,
  length = 6,
  autoFocus = true,
  disabled = false,
  invalid = false,
}: OtpInputProps) {
  const t = useT();
  const { inputProps, eye } = usePrivateInput();
  const row = useRef<HTMLFieldSetElement>(null);
  /** The box that is wanted next: a new object each time, and taken once the digits are drawn, so that they are selected. */
  const [next, setNext] = useState(autoFocus ? { box: 0 } : null);
  useLayoutEffect(() => {
    const box = next && row.current?.querySelectorAll('input')[next.box];
    box?.focus();
    box?.select();
  }, [next]);
  const go = (box: number) => setNext({ box: Math.min(box, length - 1) });
  // A refused code is typed anew from its beginning: from the last box on, each digit would make another full code.
  useLayoutEffect(() => {
    if (invalid && row.current?.contains(document.activeElement)) setNext({ box: 0 });
  }, [invalid]);

  function commit(text: string): void {
    const digits = digitsIn(text).slice(0, length);
    onChange(digits);
    if (digits.length === length && digits !== value) onComplete?.(digits);
  }
  const without = (box: number) => value.slice(0, box) + value.slice(box + 1);

  /** The system fills in a whole code as if it had been typed into the first box. */
  function type(box: number, typed: string): void {
    if (!typed) {
      commit(without(box));
      return;
    }
    const kept = value.length === length ? value.slice(0, box) : value;
    const before = kept.slice(0, box) + typed;
    commit(before + kept.slice(box + typed.length));
    go(before.length);
  }
  function press(event: KeyboardEvent, box: number): void {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Backspace') {
      const at = value[box] === undefined ? box - 1 : box;
      if (at < 0) return;
      commit(without(at));
      go(at);
    } else if (event.key === 'ArrowLeft') go(Math.max(0, box - 1));
    else if (event.key === 'ArrowRight') go(box + 1);
    else return;
    event.preventDefault();
  }
  function paste(event: ClipboardEvent): void {
    const digits = digitsIn(event.clipboardData.getData('text')).slice(0, length);
    if (!digits) return;
    event.preventDefault();
    commit(digits);
    go(digits.length);
  }

  return (
    <fieldset
      ref={row}
      className={`code ${invalid ? 'is-wrong' : ''} ${disabled ? 'is-off' : ''}`}
      aria-label={t('account.codeLabel')}
      onPaste={disabled ? undefined : paste}
    >
      {Array.from({ length }, (_, box) => (
        <Digit
          // biome-ignore lint/suspicious/noArrayIndexKey: a box is its place.
          key={box}
          value={value[box] ?? ''}
          onType={(digits) => type(box, digits)}
          onKeyDown={disabled ? undefined : (event) => press(event, box)}
          onFocus={({ target }) => target.select()}
          // Left to itself, the browser sets the caret into a digit that is marked, and only after the click.
          onMouseDown={(event) => {
            event.preventDefault();
            event.currentTarget.focus();
            event.currentTarget.select();
          }}
          inputMode="numeric"
          autoComplete={box === 0 ? 'one-time-code' : 'off'}
          aria-label={t('otp.digitLabel', { n: box + 1 })}
          aria-invalid={invalid || undefined}
          // Within reach all the same: the focus is not lost with it.
          data-next={(box === 0 && !disabled) || undefined}
          readOnly={disabled}
          aria-disabled={disabled || undefined}
          {...inputProps}
        />
      ))}
      {eye}
    </fieldset>
  );
}

interface DigitProps extends ComponentProps<'input'> {
  value: string;
  onType: (digits: string) => void;
}

/** A letter typed over a digit takes it away: here alone it is let in. */
const Digit = ({ value, onType, ...rest }: DigitProps) => (
  <input {...rest} {...useTyped(value, onType, digitsIn)} onBeforeInput={undefined} />
);
