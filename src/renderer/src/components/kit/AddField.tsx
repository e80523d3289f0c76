import { type FormEvent, useState } from 'react';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { Press } from './Press';
import { useToast } from './toasts';

interface AddFieldProps {
  placeholder: string;
  /** Names the field and its button. */
  label: string;
  /** The button's tooltip while nothing is typed. */
  hint?: string;
  maxLength?: number;
  /** Enter in a field of blanks empties it. */
  clearsBlanks?: boolean;
  /** Gets a text that is not blank. When it fails, the text is back in the field. */
  onAdd: (text: string) => unknown;
  className?: string;
  'data-todaytour'?: string;
}

/** Adds to the list below it. */
export function AddField({
  placeholder,
  label,
  hint,
  maxLength,
  clearsBlanks,
  onAdd,
  className = '',
  ...tour
}: AddFieldProps) {
  const t = useT();
  const toast = useToast();
  const [text, setText] = useState('');
  const blank = !text.trim();
  const add = async (event: FormEvent) => {
    event.preventDefault();
    if (!blank || clearsBlanks) setText('');
    if (blank) return;
    try {
      await onAdd(text.trim());
    } catch {
      toast(t('error.generic'), 'error');
      // Before what was typed meanwhile.
      setText((now) => [text.trim(), now].filter(Boolean).join(' '));
    }
  };
  return (
    <form className={`field pr-1 ${className}`} onSubmit={add} {...tour}>
      <input
        placeholder={placeholder}
        aria-label={label}
        maxLength={maxLength}
        value={text}
        onChange={({ target }) => setText(target.value)}
        data-next
      />
      <Press
        type="submit"
        className="icon-btn"
        tip={blank ? hint : label}
        aria-label={label}
        // It takes the press all the same, which may clear the blanks.
        aria-disabled={blank || undefined}
      >
        <Icon name="add" size={18} />
      </Press>
    </form>
  );
}
