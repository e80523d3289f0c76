import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { PageAnimContext } from '../kit/ModalShell';
import { usePassFocusOn } from '../kit/usePassFocusOn';

export interface PageSlotProps {
  /** The page's own box carries it out. */
  anim: 'open' | 'close' | null;
  /** A newer page lies over it. */
  below: boolean;
  fade: boolean;
  /** Another one each time that the user asks for the page, also while it is there. */
  asked?: unknown;
  children: ReactNode;
}

/** The place of one full page. */
export function PageSlot({ children, ...anim }: PageSlotProps) {
  const slot = useRef<HTMLDivElement>(null);
  // The page may have given the keyboard to one of its fields.
  useLayoutEffect(() => {
    if (!slot.current?.contains(document.activeElement)) slot.current?.focus({ preventScroll: true });
  }, []);
  // When the page goes, the keyboard passes to the one beneath it.
  usePassFocusOn(slot);
  return (
    <div ref={slot} className="outline-none" data-page tabIndex={-1} inert={anim.below}>
      <PageAnimContext value={anim}>{children}</PageAnimContext>
    </div>
  );
}
