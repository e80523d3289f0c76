import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '../../../../shared/read';

const MARGIN = 8;
const GAP = 4;

const lengthOf = (style: CSSStyleDeclaration, name: string) => Number.parseFloat(style.getPropertyValue(name)) || 0;

/**
 * Places a menu at its button, between the title bar and the bottom bars, and keeps it there while it is open. Without a
 * width it is as wide as the button. Their right edges meet, or with `align` their left ones. Call `place` before opening;
 * draw the menu fixed at `pos`, in the document's body, or wider.
 */
export function useAnchoredMenu(
  open: boolean,
  fixedWidth: number | undefined,
  estHeight = 360,
  align: 'left' | 'right' = 'right',
) {
  const btnRef = useRef<HTMLButtonElement>(null);
  const menuRef = useRef<HTMLDivElement>(null);
  const [pos, setPos] = useState<{ top: number; left: number; width: number } | null>(null);

  const place = useCallback(() => {
    const button = btnRef.current?.getBoundingClientRect();
    if (!button) return;
    const style = getComputedStyle(document.documentElement);
    const sum = (...names: string[]) => names.reduce((all, name) => all + lengthOf(style, name), MARGIN);
    const top = sum('--banners-h', '--titlebar-h', '--banners-under-h');
    const bottom = window.innerHeight - sum('--focus-banner-h', '--music-bar-h', '--stranger-bar-h');
    const height = menuRef.current?.offsetHeight || estHeight;

    const below = bottom - button.bottom;
    const above = button.top - top;
    const upward = below < estHeight && above > below;
    const wanted = upward ? button.top - GAP - height : button.bottom + GAP;
    const width = fixedWidth ?? button.width;
    const drawn = Math.max(width, menuRef.current?.offsetWidth ?? 0);
    const side = align === 'left' ? button.left : button.right - drawn;
    const next = {
      width,
      top: Math.round(clamp(wanted, top, Math.max(top, bottom - height))),
      left: Math.round(clamp(side, MARGIN, Math.max(MARGIN, window.innerWidth - drawn - MARGIN))),
    };
    const same = (pos: typeof next) => pos.top === next.top && pos.left === next.left && pos.width === width;
    setPos((pos) => (pos && same(pos) ? pos : next));
  }, [fixedWidth, estHeight, align]);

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
