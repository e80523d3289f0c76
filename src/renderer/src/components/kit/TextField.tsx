import { type ComponentProps, type ReactNode, useId, useRef } from 'react';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { usePrivateInput } from './Private';
import { Remark } from './Remark';
import { useTyped } from './useTyped';

export interface TextFieldProps extends Omit<ComponentProps<'input'>, 'onChange' | 'children' | 'className'> {
  /** Its name, and what it says while it is empty. */
  label: string;
  value: string;
  onChange: (value: string) => void;
  /** What is typed counts as this text, for a field that takes only some signs. */
  read?: (typed: string) => string;
  /** The fault of the text, shown below. */
  error?: string | false | null;
  /** It is wrong, and something else says why. */
  invalid?: boolean;
  /** One press empties it. */
  clears?: boolean;
  /** Nobody who watches the user's screen may read it. */
  isPrivate?: boolean;
  /** Stands before the text. */
  start?: ReactNode;
  /** Stands after it. */
  end?: ReactNode;
}

/** A field of a form, with all that belongs to it. */
export function TextField({
  label,
  value,
  onChange,
  read,
  error,
  invalid = Boolean(error),
  clears,
  isPrivate,
  start,
  end,
  disabled,
  ...rest
}: TextFieldProps) {
  const t = useT();
  const id = useId();
  const remark = `${id}-remark`;
  const input = useRef<HTMLInputElement>(null);
  const { inputProps, eye } = usePrivateInput();
  return (
    <div className="near">
      <label htmlFor={id} className={`field ${invalid ? 'is-wrong' : ''} ${disabled ? 'is-off' : ''}`}>
        {start}
        <input
          ref={input}
          id={id}
          placeholder={label}
          aria-label={label}
          {...useTyped(value, onChange, read)}
          aria-invalid={invalid || undefined}
          aria-describedby={error ? remark : undefined}
          readOnly={disabled}
          aria-disabled={disabled || undefined}
          {...(isPrivate && inputProps)}
          {...rest}
        />
        {isPrivate && eye}
        {clears && value && !disabled && (
          <IconButton
            label={t('account.clearField')}
            className="round"
            onClick={() => {
              onChange('');
              input.current?.focus();
            }}
          >
            <Icon name="close" size={14} />
          </IconButton>
        )}
        {end}
      </label>
      {error && (
        <Remark tone="wrong" id={remark}>
          {error}
        </Remark>
      )}
    </div>
  );
}
