import { useEffect, useState } from 'react';
import type { Gaze } from './gaze';

const ASIDE: Gaze[] = ['left', 'right', 'left', 'right', 'up', 'down'];

/** Where an idle pet looks: at the user, and now and then somewhere else for a moment. */
export function useGlance(idle: boolean): Gaze {
  const [gaze, setGaze] = useState<Gaze>('center');
  useEffect(() => {
    if (!idle || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    let timer: ReturnType<typeof setTimeout>;
    const look = (to: Gaze) => {
      setGaze(to);
      const rest = to === 'center' ? 4000 + 5000 * Math.random() : 800 + 1000 * Math.random();
      const next = to === 'center' ? (ASIDE[Math.floor(ASIDE.length * Math.random())] ?? 'left') : 'center';
      timer = setTimeout(look, rest, next);
    };
    look('center');
    return () => {
      clearTimeout(timer);
      setGaze('center');
    };
  }, [idle]);
  return gaze;
}
