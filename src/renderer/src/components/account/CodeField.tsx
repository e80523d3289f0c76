/*
 * A text field set up for one-time codes: what is typed or pasted is reduced to digits and cut to
 * six before it is kept.
 */
import { digitsIn } from '../../../../shared/digits';
import { useT } from '../../useT';
import { TextField, type TextFieldProps } from '../kit/TextField';

const LENGTH = 6;

/**
 * Checks the length alone, which is enough for a value that came through the field below.
 */
export const isFullCode = (code: string): boolean => code.length === LENGTH;

/** A one-time code in one field, beside others. It holds only digits. */
export function CodeField({ label, ...props }: Omit<TextFieldProps, 'label'> & { label?: string }) {
  const t = useT();
  // The caller's props come last, so they can replace any of the settings before them.
  return (
    <TextField
      label={label ?? t('account.2fa.code')}
      inputMode="numeric"
      autoComplete="one-time-code"
      isPrivate
      read={(typed) => digitsIn(typed).slice(0, LENGTH)}
      {...props}
    />
  );
}
