import { useLayoutEffect, useRef } from 'react';

/** A field that is wrong comes before whatever else would be next. */
const NEXT = ['[aria-invalid="true"]:not([aria-disabled])', '[data-next]'];

/**
 * For a group whose controls give way to others when `state` changes: who used one with the keyboard stays in the group, on
 * what is marked `data-next`, and does not start anew at the top of the page.
 */
export function useKeptFocus(state: unknown) {
  const ref = useRef<HTMLDivElement>(null);
  const inside = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the state only says when the buttons have changed.
  useLayoutEffect(() => {
    const { activeElement } = document;
    const isLost = activeElement === document.body || activeElement?.closest('[inert], [aria-disabled="true"]');
    if (!inside.current || !isLost) return;
    const found = NEXT.map((next) => ref.current?.querySelector<HTMLElement>(`${next}:not([inert] *)`));
    found.find(Boolean)?.focus();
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
