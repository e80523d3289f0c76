import { type ChangeEvent, type CompositionEvent, type InputEvent as TypeEvent, useState } from 'react';

/**
 * What a field needs whose text is read as it is typed: `onChange` gets what `read` makes of it. A text that an input method
 * is still composing stays as it is, or the method would lose its place in it.
 */
export function useTyped(
  value: string | number,
  onChange: (text: string) => void,
  read: ((typed: string) => string) | undefined,
) {
  const [composed, setComposed] = useState<string>();
  const take = (field: HTMLInputElement) => {
    setComposed(undefined);
    const typed = field.value;
    const text = read ? read(typed) : typed;
    if (read && text !== typed) {
      // Written by React, the text would send the caret to its end.
      const caret = read(typed.slice(0, field.selectionStart ?? typed.length)).length;
      field.value = text;
      field.setSelectionRange(caret, caret);
    }
    onChange(text);
  };
  return {
    value: composed ?? value,
    /** A sign that is not taken does not replace what is selected either. */
    onBeforeInput: (event: TypeEvent<HTMLInputElement>) => {
      if (read && composed === undefined && !read(event.data)) event.preventDefault();
    },
    onChange: ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) =>
      read && (nativeEvent as InputEvent).isComposing ? setComposed(target.value) : take(target),
    onCompositionEnd: ({ currentTarget }: CompositionEvent<HTMLInputElement>) => read && take(currentTarget),
  };
}
