import { type RefObject, useLayoutEffect } from 'react';

/** Tells the whole page how high a bottom bar is, so that toasts, menus and full pages end above it. */
export function useBarHeight(variable: `--${string}-h`, bar: RefObject<Element | null>): void {
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    const tell = () => style.setProperty(variable, `${bar.current?.getBoundingClientRect().height ?? 0}px`);
    // The observer tells the first height too, once the page is laid out anyway.
    const observer = new ResizeObserver(tell);
    if (bar.current) observer.observe(bar.current);
    return () => {
      observer.disconnect();
      style.setProperty(variable, '0px');
    };
  }, [variable, bar]);
}
