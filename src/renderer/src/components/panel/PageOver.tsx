import { type ReactElement, type ReactNode, useContext, useEffect, useReducer, useRef } from 'react';
import { useBackHandler } from '../kit/backHandler';
import { PageAnimContext } from '../kit/ModalShell';
import { reducedMotion } from '../kit/motion';
import { PageSlot } from './PageSlot';

const CLOSE_MS = 160;

interface PageOverProps {
  /** The page on top, or null. */
  over: ReactElement | null;
  /** A step back makes it null. */
  onClose: () => void;
  /** The page that opens it, and is as it was when the other has gone. */
  children: ReactNode;
}

/** A full page over the one that opens it. A way that leads on from there leaves both. */
export function PageOver({ over, onClose, children }: PageOverProps) {
  const { below = false, fade = false, asked } = useContext(PageAnimContext);
  const open = over !== null;
  /** A page that slides out is still seen. */
  const last = useRef(over);
  const opener = useRef<Element | null>(null);
  if (open && !last.current) opener.current = document.activeElement;
  last.current = over ?? last.current;
  const [, redraw] = useReducer((draws: number) => draws + 1, 0);
  // A second step back means this page: while it slides out, the one below stays.
  useBackHandler(last.current !== null && !below, () => open && onClose());
  // A request for the page below means that one.
  const followed = useRef(asked);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each time it is asked for.
  useEffect(() => {
    if (followed.current === asked) return;
    followed.current = asked;
    if (open) onClose();
  }, [asked]);
  useEffect(() => {
    if (open || !last.current) return;
    if (opener.current instanceof HTMLElement) opener.current.focus({ preventScroll: true });
    const timer = setTimeout(
      () => {
        last.current = null;
        redraw();
      },
      reducedMotion() ? 0 : CLOSE_MS,
    );
    return () => clearTimeout(timer);
  }, [open]);
  return (
    <>
      <div className="contents" inert={open}>
        {children}
      </div>
      {last.current && (
        <PageSlot anim={below ? null : open ? 'open' : 'close'} below={below} fade={fade}>
          {last.current}
        </PageSlot>
      )}
    </>
  );
}
