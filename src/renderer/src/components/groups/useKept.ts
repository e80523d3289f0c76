import { createContext, useContext, useState } from 'react';

/** The user's choices on the groups tab, for as long as that is shown: no other group and no dialog changes them. */
export const KeptContext = createContext(new Map<string, unknown>());

/** A state that is there again when what uses it is: an order, folded tasks, whom the user has invited. */
export function useKept<T>(name: string, initial: T): [T, (value: T) => void] {
  const kept = useContext(KeptContext);
  const [value, setValue] = useState(() => (kept.has(name) ? (kept.get(name) as T) : initial));
  return [
    value,
    (next) => {
      kept.set(name, next);
      setValue(next);
    },
  ];
}
