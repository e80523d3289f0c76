import { startTransition, useCallback, useState } from 'react';

/** More than the user scrolls before the rest of a row is there. */
const MARGIN = '600px';

const waiting = new WeakMap<Element, () => void>();
let observer: IntersectionObserver | undefined;

function watch(element: Element, onNear: () => void): () => void {
  observer ??= new IntersectionObserver(
    (entries) => {
      for (const { isIntersecting, target } of entries) if (isIntersecting) waiting.get(target)?.();
    },
    { scrollMargin: MARGIN } as IntersectionObserverInit,
  );
  const own = observer;
  waiting.set(element, onNear);
  own.observe(element);
  return () => own.unobserve(element);
}

/**
 * Whether an element has ever been near the window, or was wanted `now`. The `ref` goes onto what stands in until then.
 * Scrolling does not wait for what comes.
 */
export function useNear(now: boolean) {
  const [near, setNear] = useState(now);
  if (now && !near) setNear(true);
  const ref = useCallback((element: Element | null) => {
    if (element) return watch(element, () => startTransition(() => setNear(true)));
  }, []);
  return { near, ref };
}
