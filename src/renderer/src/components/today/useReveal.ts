import { useEffect, useRef, useState } from 'react';
import { useTovrin } from '../../store/index';
import { reducedMotion } from '../kit/motion';

const SHOWN_MS = 1300;

/**
 * Shows the user the task that they are led to from elsewhere: it opens, comes into view and is ringed for a moment. The
 * answer is the ringed task; its row wears `is-shown`. Until another task is asked for, it is shown whenever the list is.
 */
export function useReveal(ids: readonly string[]) {
  const list = useRef<HTMLUListElement>(null);
  const asked = useTovrin((state) => state.taskFocus);
  const here = asked !== null && ids.includes(asked.id);
  const [shown, show] = useState<string | null>(null);
  useEffect(() => {
    if (!here) return;
    useTovrin.getState().expandTaskCard(asked.id);
    show(asked.id);
    // By then it has begun to open.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => {
        const behavior = reducedMotion() ? 'instant' : 'smooth';
        list.current?.querySelector('.is-shown')?.scrollIntoView({ block: 'center', behavior });
      });
    });
    const timer = setTimeout(show, SHOWN_MS, null);
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [asked, here]);
  return { list, shown };
}
