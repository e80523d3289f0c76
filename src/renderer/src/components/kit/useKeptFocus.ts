import { useLayoutEffect, useRef } from 'react';

/** A field that is wrong comes before whatever else would be next. */
const WRONG = '[aria-invalid="true"]:not([aria-disabled="true"], [inert] *)';
const NEXT = '[data-next]:not([inert] *)';

/**
 * For a group whose controls give way to others when `state` changes: a user of the keyboard stays in the group, on the
 * control marked `data-next`, and does not start anew at the top of the page.
 */
export function useKeptFocus(state: unknown) {
  const ref = useRef<HTMLDivElement>(null);
  const inside = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the state only says when the buttons have changed.
  useLayoutEffect(() => {
    const { activeElement } = document;
    if (!inside.current || !ref.current) return;
    const find = (selector: string) => ref.current?.querySelector<HTMLElement>(selector);
    const isLost = activeElement === document.body || activeElement?.closest('[inert]');
    if (isLost) (find(WRONG) ?? find(NEXT))?.focus();
    // It can still be reached, but there is somewhere to go on.
    else if (activeElement?.ariaDisabled === 'true') {
      (find(WRONG) ?? find(`${NEXT}:not([aria-disabled="true"])`))?.focus();
    }
    // From a button that was taken away the keyboard may have gone on elsewhere.
    const now = document.activeElement;
    if (now !== document.body && !ref.current.contains(now)) inside.current = false;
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
