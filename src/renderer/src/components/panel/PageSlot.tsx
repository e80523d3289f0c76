import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { type PageAnim, PageAnimContext } from '../kit/pageAnim';

/** The place of one full page. */
export function PageSlot({ children, ...anim }: PageAnim & { children: ReactNode }) {
  const slot = useRef<HTMLDivElement>(null);
  // The page may have given the keyboard to one of its fields.
  useLayoutEffect(() => {
    if (!slot.current?.contains(document.activeElement)) slot.current?.focus({ preventScroll: true });
  }, []);
  return (
    <div ref={slot} className="outline-none" tabIndex={-1} inert={anim.below}>
      <PageAnimContext value={anim}>{children}</PageAnimContext>
    </div>
  );
}
