import { type RefObject, useLayoutEffect } from 'react';
import { nothingFocused, tryFocus } from './dialogFocus';

/** The page that lies over the tabs, else the tab that is shown. */
const HERE = ['[data-page]:not([inert])', '[role="tab"][aria-selected="true"]:not([inert] *)'];

/** For what stands at the edge of the panel: whoever had the keyboard in it as it went goes on where the panel is. */
export function usePassFocusOn(place: RefObject<HTMLElement | null>): void {
  useLayoutEffect(
    () => () => {
      if (!place.current?.contains(document.activeElement)) return;
      // It still stands there, and what takes its place does not yet.
      setTimeout(() => {
        if (nothingFocused()) HERE.some((here) => tryFocus(document.querySelector(here)));
      });
    },
    [place],
  );
}
