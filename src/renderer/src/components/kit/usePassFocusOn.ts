import { type RefObject, useLayoutEffect } from 'react';
import { focusInto, nothingFocused, tryFocus } from './dialogFocus';
import { topmost } from './openDialogs';

/** The page that lies over the tabs, else the tab that is shown. */
const HERE = ['[data-page]:not([inert])', '[role="tab"][aria-selected="true"]:not([inert] *)'];

/** When the keyboard has lost its place, it goes on where the panel is. */
export function focusHere(): void {
  if (!nothingFocused()) return;
  const dialog = topmost();
  if (dialog) focusInto(dialog);
  else HERE.some((here) => tryFocus(document.querySelector(here)));
}

/** For an element that can go away while the keyboard is in it. */
export function usePassFocusOn(place: RefObject<HTMLElement | null>): void {
  useLayoutEffect(
    () => () => {
      if (!place.current?.contains(document.activeElement)) return;
      // It still stands there, and what takes its place does not yet.
      setTimeout(focusHere);
    },
    [place],
  );
}
