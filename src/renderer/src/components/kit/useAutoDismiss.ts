import { useEffect, useRef, useState } from 'react';

/**
 * Counts a time down and then dismisses. `progress` is the share that is left; `bind` goes onto the element that stops
 * the count while the pointer is on it or the keyboard in it.
 */
export function useAutoDismiss(durationMs: number, onDismiss: () => void) {
  const [progress, setProgress] = useState(1);
  const first = useRef({ durationMs, onDismiss });
  const reasons = useRef(new Set<string>());

  useEffect(() => {
    const { durationMs, onDismiss } = first.current;
    let left = durationMs;
    let last: number | undefined;
    const count = (now: number) => {
      if (reasons.current.size) last = undefined;
      else {
        left = Math.max(0, left - (now - (last ?? now)));
        last = now;
        setProgress(left / durationMs);
      }
      if (left > 0) frame = requestAnimationFrame(count);
      else onDismiss();
    };
    let frame = requestAnimationFrame(count);
    return () => cancelAnimationFrame(frame);
  }, []);

  const hold = (reason: string) => () => reasons.current.add(reason);
  const go = (reason: string) => () => reasons.current.delete(reason);
  return {
    progress,
    bind: {
      onPointerEnter: hold('pointer'),
      onPointerLeave: go('pointer'),
      onFocus: hold('focus'),
      onBlur: go('focus'),
    },
  };
}
