import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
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
  /** Told to who comes here by keyboard, in the place of all that the page holds. */
  const [title, setTitle] = useState<string | null>();
  useLayoutEffect(() => setTitle(slot.current?.querySelector('h1')?.textContent), []);
  // The page may have given the keyboard to one of its fields.
  useLayoutEffect(() => {
    if (!slot.current?.contains(document.activeElement)) slot.current?.focus({ preventScroll: true });
  }, []);
  // When the page goes, the keyboard passes to the one beneath it.
  usePassFocusOn(slot);
  return (
    <section
      ref={slot}
      className="outline-none"
      aria-label={title ?? undefined}
      data-page
      tabIndex={-1}
      inert={anim.below}
    >
      <PageAnimContext value={anim}>{children}</PageAnimContext>
    </section>
  );
}
