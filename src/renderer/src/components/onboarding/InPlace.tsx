import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { isEnter } from '../kit/keys';
import { NumberInput } from '../kit/NumberInput';
import { Press, type PressProps } from '../kit/Press';

interface InPlaceProps extends Omit<PressProps, 'onClick' | 'value'> {
  'data-next'?: boolean;
  /** The value with which the field begins. */
  value: string | number;
  /** The purpose of the field, also shown while it is empty. */
  label: string;
  /** Minutes, within these bounds. */
  within?: readonly [min: number, max: number];
  /** Gets what was typed when the field is left, also by Enter. Escape leaves all as it was. */
  onCommit: (text: string) => void;
  children: ReactNode;
}

/** Something that is pressed to be edited where it stands. */
export function InPlace({ value, label, within, onCommit, className = '', children, ...button }: InPlaceProps) {
  const [draft, setDraft] = useState<string>();
  /** After a key the keyboard goes on from here. */
  const returns = useRef(false);
  if (draft === undefined) {
    return (
      <Press
        ref={(it) => {
          if (returns.current) it?.focus();
          returns.current = false;
        }}
        className={className}
        {...button}
        onClick={() => setDraft(String(value))}
      >
        {children}
      </Press>
    );
  }
  const end = (commits: boolean) => {
    setDraft(undefined);
    if (commits) onCommit(draft);
  };
  const press = (event: KeyboardEvent) => {
    const cancels = event.key === 'Escape' && !event.nativeEvent.isComposing;
    if (!cancels && !isEnter(event)) return;
    event.preventDefault();
    returns.current = true;
    end(!cancels);
  };
  const field = {
    className: `in-place ${className}`,
    'aria-label': label,
    placeholder: label,
    autoFocus: true,
    onFocus: ({ currentTarget }: { currentTarget: HTMLInputElement }) => currentTarget.select(),
    value: draft,
    onKeyDown: press,
    onBlur: () => end(true),
  };
  return within ? (
    <NumberInput {...field} onChange={setDraft} min={within[0]} max={within[1]} />
  ) : (
    <input {...field} onChange={({ target }) => setDraft(target.value)} />
  );
}
