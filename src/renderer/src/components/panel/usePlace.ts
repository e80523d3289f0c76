import { startTransition, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { PageKey } from '../../store/places';
import { useBackHandler } from '../kit/backHandler';
import { AT_TABS, comesNext, currentPage, withoutPage, withPage } from './place';

/** Asked anew each time: the user can change it while the program runs. */
const isStill = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** The page over the tabs, and the ways between pages. */
export function usePlace() {
  const [place, setPlace] = useState(AT_TABS);
  const page = currentPage(place);
  useEffect(() => {
    const coming = comesNext(place);
    if (!coming) return;
    const timer = setTimeout(() => setPlace((now) => (now === place ? coming.next : now)), coming.after);
    return () => clearTimeout(timer);
  }, [place]);

  // The control that led away from the tabs has the keyboard again when the last page has gone.
  const opener = useRef<Element | null>(null);
  useLayoutEffect(() => {
    if (place.at !== 'tabs' || document.activeElement !== document.body) return;
    if (opener.current instanceof HTMLElement) opener.current.focus({ preventScroll: true });
  }, [place.at]);

  const close = () => setPlace((now) => withoutPage(now, isStill()));
  useBackHandler(page !== undefined, close);
  return {
    place,
    open(next: PageKey, target: unknown, here?: unknown) {
      if (!page) opener.current = document.activeElement;
      // The view on show stays until the page is loaded, and can slide in whole.
      startTransition(() => setPlace((now) => withPage(now, next, { target, here }, isStill())));
    },
    close,
    closeAll: () => setPlace(AT_TABS),
  };
}
