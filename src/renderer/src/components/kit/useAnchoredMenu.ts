import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '../../../../shared/read';

const MARGIN = 8;
const GAP = 4;

const lengthOf = (style: CSSStyleDeclaration, name: string) => Number.parseFloat(style.getPropertyValue(name)) || 0;

/**
 * Places a menu of that width at its button, between the title bar and the bottom bars, and keeps it there while it is
 * open. Call `place` before opening; draw the menu fixed at `pos`, in the document's body.
 */
export function useAnchoredMenu(open: boolean, width: number, estHeight = 360) {
  const btnRef = useRef<HTMLButtonElement>(null);
  const menuRef = useRef<HTMLDivElement>(null);
  const [pos, setPos] = useState<{ top: number; left: number } | null>(null);

  const place = useCallback(() => {
    const button = btnRef.current?.getBoundingClientRect();
    if (!button) return;
    const style = getComputedStyle(document.documentElement);
    const bars = ['--focus-banner-h', '--music-bar-h', '--stranger-bar-h'].map((name) => lengthOf(style, name));
    const top = lengthOf(style, '--titlebar-h') + MARGIN;
    const bottom = bars.reduce((left, bar) => left - bar, window.innerHeight) - MARGIN;
    const height = menuRef.current?.offsetHeight || estHeight;

    const below = bottom - button.bottom;
    const above = button.top - top;
    const upward = below < estHeight && above > below;
    const wanted = upward ? button.top - GAP - height : button.bottom + GAP;
    const next = {
      top: Math.round(clamp(wanted, top, Math.max(top, bottom - height))),
      left: Math.round(clamp(button.right - width, MARGIN, Math.max(MARGIN, window.innerWidth - width - MARGIN))),
    };
    setPos((pos) => (pos?.top === next.top && pos.left === next.left ? pos : next));
  }, [width, estHeight]);

  useLayoutEffect(() => {
    if (!open) return;
    let frame = 0;
    const follow = () => {
      place();
      frame = requestAnimationFrame(follow);
    };
    follow();
    return () => cancelAnimationFrame(frame);
  }, [open, place]);

  return { pos, place, btnRef, menuRef };
}
