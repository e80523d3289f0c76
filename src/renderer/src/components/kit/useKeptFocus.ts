import { useLayoutEffect, useRef } from 'react';

/**
 * For a group whose buttons give way to others when `state` changes: who pressed one with the keyboard stays in the
 * group, on the button marked `data-next`, and does not start anew at the top of the page.
 */
export function useKeptFocus(state: unknown) {
  const ref = useRef<HTMLDivElement>(null);
  const inside = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the state only says when the buttons have changed.
  useLayoutEffect(() => {
    if (inside.current && document.activeElement === document.body) {
      ref.current?.querySelector<HTMLElement>('[data-next]')?.focus();
    }
  }, [state]);
  return {
    ref,
    onFocus: () => {
      inside.current = true;
    },
    // Not called for a button that is taken away.
    onBlur: () => {
      inside.current = false;
    },
  };
}
