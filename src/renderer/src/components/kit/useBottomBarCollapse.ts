import { useEffect, useRef, useState } from 'react';

/** A shorter move is no wish to read on. */
const MOVE = 6;
/** With less to scroll, tucking the bars away would make all of it fit, and bring them back. */
const LEAST_SCROLL = 48;
const CLAMP_EPS = 1;

type Box = Pick<Element, 'clientHeight' | 'scrollHeight'>;

interface ScrollStep extends Box {
  prevTop: number;
  scrollTop: number;
}

export const canScroll = ({ clientHeight, scrollHeight }: Box): boolean => scrollHeight > clientHeight;

/** Whether the browser moved the offset because the content became shorter, and not the user. */
export function isReflowClamp({ prevTop, scrollTop, clientHeight, scrollHeight }: ScrollStep): boolean {
  const greatest = scrollHeight - clientHeight;
  return greatest <= 0 || (prevTop > greatest && scrollTop >= greatest - CLAMP_EPS);
}

/**
 * Whether the bars of a page are tucked away: scrolling down hides them, scrolling up or reaching the top brings them
 * back. `resetKey` names the page; another one begins with its bars. For `settleMs` after each change the opposite move
 * does not count.
 */
export function useBottomBarCollapse(resetKey: string, settleMs = 0): boolean {
  const [collapsed, setCollapsed] = useState(false);
  const now = useRef(false);
  const locked = useRef({ down: false, until: 0 });

  useEffect(() => {
    const tuck = (down: boolean) => {
      now.current = down;
      setCollapsed(down);
    };
    const tops = new WeakMap<Element, number>();
    const scrolled = ({ target }: Event) => {
      if (!(target instanceof Element) || target.closest('[data-collapse-ignore], [aria-modal="true"]')) return;
      const { scrollTop, clientHeight, scrollHeight } = target;
      const prevTop = tops.get(target) ?? 0;
      tops.set(target, scrollTop);
      if (isReflowClamp({ prevTop, scrollTop, clientHeight, scrollHeight })) return;
      if (scrollHeight - clientHeight < LEAST_SCROLL) return;
      if (scrollTop <= 0) {
        tuck(false);
        return;
      }
      const down = scrollTop > prevTop;
      const { current: lock } = locked;
      if (Math.abs(scrollTop - prevTop) <= MOVE || down === now.current) return;
      if (lock.down === down && performance.now() < lock.until) return;
      locked.current = { down: !down, until: performance.now() + settleMs };
      tuck(down);
    };
    document.addEventListener('scroll', scrolled, { capture: true, passive: true });
    return () => document.removeEventListener('scroll', scrolled, { capture: true });
  }, [settleMs]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key only says that another page is shown.
  useEffect(() => {
    now.current = false;
    locked.current.until = 0;
    setCollapsed(false);
  }, [resetKey]);
  return collapsed;
}
