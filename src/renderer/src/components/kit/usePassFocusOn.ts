import { type RefObject, useLayoutEffect } from 'react';
import { focusInto, nothingFocused, tryFocus } from './dialogFocus';
import { topmost } from './openDialogs';

/** The page that lies over the tabs, else the tab that is shown. */
const HERE = ['[data-page]:not([inert])', '[role="tab"][aria-selected="true"]:not([inert] *)'];

/** For whoever has lost the keyboard's place: it goes on where the panel is. */
export function focusHere(): void {
  if (!nothingFocused()) return;
  const dialog = topmost();
  if (dialog) focusInto(dialog);
  else HERE.some((here) => tryFocus(document.querySelector(here)));
}

/** For what can go away while somebody has the keyboard in it. */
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
