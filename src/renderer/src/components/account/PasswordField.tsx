/*
 * A password field with a button at its end that switches between dots and readable text. Label
 * and type are kept from the caller, as the switch depends on them.
 */
import { useState } from 'react';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';
import { TextField, type TextFieldProps } from '../kit/TextField';

/** For a password that the user knows, and may want to look over. */
export function PasswordField(props: Omit<TextFieldProps, 'label' | 'type'>) {
  const t = useT();
  // Starts hidden each time the field is mounted.
  const [shown, setShown] = useState(false);
  // The button is taken out of the Tab order, so Tab leads from the password straight on to the
  // next field.
  return (
    <TextField
      label={t('account.password')}
      type={shown ? 'text' : 'password'}
      autoComplete="current-password"
      spellCheck={false}
      end={
        <IconButton
          label={t(shown ? 'account.hidePassword' : 'account.showPassword')}
          icon={shown ? 'eye_off' : 'eye'}
          className="round"
          tabIndex={-1}
          onClick={() => setShown(!shown)}
        />
      }
      {...props}
    />
  );
}
