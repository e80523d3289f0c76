import { useLayoutEffect, useRef } from 'react';

/**
 * Tells the page where the pet stands, so that the sky can end there. The mark lies at its feet; whatever moves it
 * changes the size of something between it and `[data-view]`.
 */
export function useFeet() {
  const mark = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const view = mark.current?.closest('[data-view]');
    if (!view) return;
    const { style } = document.documentElement;
    const tell = () => {
      const top = Math.round(mark.current?.getBoundingClientRect().top ?? 0);
      style.setProperty('--feet', `${top}px`);
    };
    const observer = new ResizeObserver(tell);
    for (const box of [view, ...view.children]) observer.observe(box);
    tell();
    return () => {
      observer.disconnect();
      style.removeProperty('--feet');
    };
  }, []);
  return mark;
}
