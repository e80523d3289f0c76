import { type ChangeEvent, type CompositionEvent, useState } from 'react';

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
  const take = (typed: string) => {
    setComposed(undefined);
    onChange(read ? read(typed) : typed);
  };
  return {
    value: composed ?? value,
    onChange: ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) =>
      read && (nativeEvent as InputEvent).isComposing ? setComposed(target.value) : take(target.value),
    onCompositionEnd: ({ currentTarget }: CompositionEvent<HTMLInputElement>) => read && take(currentTarget.value),
  };
}
