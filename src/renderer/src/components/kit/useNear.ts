import { startTransition, useCallback, useState } from 'react';

/** More than the user scrolls before the rest of a row is there. */
const MARGIN = '600px';

const waiting = new WeakMap<Element, () => void>();
let observer: IntersectionObserver | undefined;

/** By itself: made where an element is at hand, it would hold the first one, and its page with it, for good. */
function look(entries: IntersectionObserverEntry[]): void {
  for (const { isIntersecting, target } of entries) if (isIntersecting) waiting.get(target)?.();
}

function watch(element: Element, onNear: () => void): () => void {
  observer ??= new IntersectionObserver(look, { scrollMargin: MARGIN } as IntersectionObserverInit);
  const own = observer;
  waiting.set(element, onNear);
  own.observe(element);
  return () => own.unobserve(element);
}

/** So many are drawn in one go: it fits into what is left of a frame. */
const AT_ONCE = 8;
const ahead = new Set<() => void>();

function drawSome(): void {
  const some = [...ahead].slice(0, AT_ONCE);
  for (const draw of some) ahead.delete(draw);
  startTransition(() => {
    for (const draw of some) draw();
  });
  if (ahead.size > 0) requestIdleCallback(drawSome);
}

/** Draws while nothing else goes on, in the order in which it was asked to. */
function drawAhead(draw: () => void): () => void {
  if (ahead.size === 0) requestIdleCallback(drawSome);
  ahead.add(draw);
  return () => void ahead.delete(draw);
}

/**
 * Whether an element has ever been near the window, or was wanted `now`. The `ref` goes onto what stands in until then.
 * Scrolling does not wait for what comes. With `idle`, it comes by itself too: nobody scrolls into an unfinished list, if
 * it is not endless.
 */
export function useNear(now: boolean, idle = false) {
  const [near, setNear] = useState(now);
  if (now && !near) setNear(true);
  const ref = useCallback(
    (element: Element | null) => {
      if (!element) return;
      const draw = () => setNear(true);
      const unwatch = watch(element, () => startTransition(draw));
      const cancel = idle ? drawAhead(draw) : undefined;
      return () => {
        unwatch();
        cancel?.();
      };
    },
    [idle],
  );
  return { near, ref };
}
