import { createContext, useContext, useLayoutEffect, useRef } from 'react';
import { pushBackHandler, removeBackHandler } from './backStack';

/** The dialog that something is drawn in, by its number. */
export const BackScope = createContext<number | null>(null);

/** While `active`, a step back and Escape run `fn`, unless something newer is open. */
export function useBackHandler(active: boolean, fn: () => void): void {
  const scope = useContext(BackScope);
  const latest = useRef(fn);
  latest.current = fn;
  useLayoutEffect(() => {
    if (!active) return;
    const id = pushBackHandler(() => latest.current(), scope);
    return () => removeBackHandler(id);
  }, [active, scope]);
}

export function BackStep({ active, onBack }: { active: boolean; onBack: () => void }): null {
  useBackHandler(active, onBack);
  return null;
}
