import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { reducedMotion } from './motion';

interface Pace<Target> {
  /** Opens what the row lies folded away in, at once. */
  open?: (target: Target) => void;
  /** When the row can be seen: unless it says otherwise, when a page has slid in. */
  afterMs?: number;
  /** When it is a row like any other again. */
  untilMs?: number;
  /** Where in the view the row comes to; unless it says otherwise, what fits there well comes to the middle. */
  block?: 'start' | 'center';
}

/**
 * Leads the user to one row of a list: it comes to the middle of what it scrolls in, and is marked for a moment. The
 * answer is what they are led to, for as long; its row wears `is-shown`, somewhere inside the element that gets `list`.
 * Another target, or the same one as another object, leads there anew.
 */
export function useReveal<Target extends string | object>(
  target: Target | null,
  { open, afterMs = 320, untilMs = 3120, block: wanted }: Pace<Target> = {},
) {
  const list = useRef<HTMLUListElement & HTMLDivElement>(null);
  const [shown, show] = useState<Target | null>(null);
  const unfold = useEffectEvent((target: Target) => open?.(target));
  useEffect(() => {
    if (target === null) return;
    unfold(target);
    const timers = [setTimeout(() => show(target), afterMs), setTimeout(() => show(null), untilMs)];
    return () => {
      timers.forEach(clearTimeout);
      show(null);
    };
  }, [target, afterMs, untilMs]);

  useEffect(() => {
    if (shown === null) return;
    const behavior = reducedMotion() ? 'instant' : 'smooth';
    // A long list may still be drawing it.
    const goThere = () => {
      const row = list.current?.querySelector('.is-shown');
      if (!row) {
        frame = requestAnimationFrame(goThere);
        return;
      }
      // Of one that is too high for the middle, its head is seen.
      const block = wanted ?? (row.clientHeight > window.innerHeight / 2 ? 'start' : 'center');
      row.scrollIntoView({ block, behavior });
    };
    // By then it has begun to unfold.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(goThere);
    });
    return () => cancelAnimationFrame(frame);
  }, [shown, wanted]);
  return { list, shown };
}
