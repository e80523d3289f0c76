import { useLayoutEffect, useState } from 'react';

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** The place that a tour points at, in the window as it is now. */
interface Place {
  target: Box | null;
  width: number;
  height: number;
}

/** Late layout is over by then. */
const LOOKS = 7;
const LOOK_MS = 100;

const find = (selector: string) =>
  [...document.querySelectorAll(selector)].find((element) => element.checkVisibility());

function look(selector: string): Place {
  const { innerWidth: width, innerHeight: height } = window;
  const box = find(selector)?.getBoundingClientRect();
  const isSeen = box && box.width > 0 && box.height > 0 && box.bottom > 0 && box.top < height;
  return {
    target: isSeen ? { left: box.left, top: box.top, width: box.width, height: box.height } : null,
    width,
    height,
  };
}

/** Where the element is, for as long as it moves. With `scrolls` it is first brought to the middle. */
export function useTarget(selector: string, scrolls: boolean): Place {
  const [place, setPlace] = useState(() => look(selector));
  useLayoutEffect(() => {
    const element = find(selector);
    if (scrolls) element?.scrollIntoView({ block: 'center' });
    // A bar that has tucked itself away while the page was scrolled comes back for it.
    element?.toggleAttribute('data-toured', true);
    const measure = () => {
      const now = look(selector);
      setPlace((last) => (JSON.stringify(last) === JSON.stringify(now) ? last : now));
    };
    measure();
    let looks = 0;
    const timer = setInterval(() => {
      measure();
      looks += 1;
      if (looks === LOOKS) clearInterval(timer);
    }, LOOK_MS);
    window.addEventListener('resize', measure);
    window.addEventListener('scroll', measure, true);
    return () => {
      element?.removeAttribute('data-toured');
      clearInterval(timer);
      window.removeEventListener('resize', measure);
      window.removeEventListener('scroll', measure, true);
    };
  }, [selector, scrolls]);
  return place;
}
