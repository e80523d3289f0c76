import { type ComponentProps, type FormEvent, useState } from 'react';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { Press } from './Press';
import { useToast } from './toasts';

interface Adding {
  /** Gets a text that is not blank. When it fails, the text is back in the field. */
  onAdd: (text: string) => unknown;
  /** Enter in a field of blanks empties it. */
  clearsBlanks?: boolean;
}

/** A text that is typed and added with Enter: the props of its form, its field and its button. */
export function useAdding({ onAdd, clearsBlanks }: Adding) {
  const t = useT();
  const toast = useToast();
  const [text, setText] = useState('');
  const blank = !text.trim();
  const onSubmit = async (event: FormEvent) => {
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
  const field: ComponentProps<'input'> = { value: text, onChange: ({ target }) => setText(target.value) };
  // The button takes the press all the same, which may clear the blanks.
  return { blank, form: { onSubmit }, field, button: { type: 'submit', 'aria-disabled': blank || undefined } as const };
}

interface AddFieldProps extends Adding {
  placeholder: string;
  /** Names the field and its button. */
  label: string;
  /** The button's tooltip while nothing is typed. */
  hint?: string;
  maxLength?: number;
  className?: string;
  'data-todaytour'?: string;
}

/** Adds to the list below it. */
export function AddField({
  placeholder,
  label,
  hint,
  maxLength,
  onAdd,
  clearsBlanks,
  className = '',
  ...tour
}: AddFieldProps) {
  const { blank, form, field, button } = useAdding({ onAdd, clearsBlanks });
  return (
    <form className={`field pr-1 ${className}`} {...form} {...tour}>
      <input placeholder={placeholder} aria-label={label} maxLength={maxLength} {...field} data-next />
      <Press className="icon-btn" tip={blank ? hint : label} aria-label={label} {...button}>
        <Icon name="add" size={18} />
      </Press>
    </form>
  );
}
