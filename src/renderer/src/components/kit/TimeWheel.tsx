import { useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { formatLabel } from './clockTime';
import { Press } from './Press';
import { TimeWheelInline } from './TimeWheelInline';
import { usePopup } from './usePopup';
import { COL_H } from './WheelColumn';

const HEIGHT = COL_H + 16;
const GAP = 6;
const MARGIN = 8;

interface TimeWheelProps {
  value: string;
  /** Called whenever a wheel comes to rest. */
  onChange: (value: string) => void;
  /** It is out of the user's hands again. */
  onClose?: () => void;
  ariaLabel: string;
}

/** A time of day, and the wheel that changes it. */
export function TimeWheel({ value, onChange, onClose, ariaLabel }: TimeWheelProps) {
  const [open, setOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const { leave, walk } = usePopup(
    open,
    () => {
      setOpen(false);
      onClose?.();
    },
    { trigger: button, box },
  );

  useLayoutEffect(() => {
    if (!open) return;
    const place = () => {
      if (!button.current || !box.current) return;
      const { top, bottom, left } = button.current.getBoundingClientRect();
      const above = window.innerHeight - bottom < HEIGHT + MARGIN;
      const { style, offsetWidth } = box.current;
      style.top = `${above ? Math.max(MARGIN, top - HEIGHT - GAP) : bottom + GAP}px`;
      style.left = `${Math.max(MARGIN, Math.min(left, window.innerWidth - offsetWidth - MARGIN))}px`;
    };
    place();
    box.current?.querySelector<HTMLElement>('[role="listbox"]')?.focus({ preventScroll: true });
    const listening = new AbortController();
    window.addEventListener('resize', place, { signal: listening.signal });
    document.addEventListener('scroll', place, { capture: true, passive: true, signal: listening.signal });
    return () => listening.abort();
  }, [open]);

  return (
    <>
      <Press
        ref={button}
        className="btn btn-sm num"
        aria-label={`${ariaLabel}: ${formatLabel(value)}`}
        aria-haspopup="dialog"
        aria-expanded={open}
        onClick={() => (open ? leave() : setOpen(true))}
      >
        {formatLabel(value)}
      </Press>
      {open &&
        createPortal(
          <div
            ref={box}
            className="menu rise fixed z-(--z-tip)"
            role="dialog"
            aria-label={ariaLabel}
            data-collapse-ignore
            onKeyDown={walk}
            onClick={(event) => event.stopPropagation()}
          >
            <TimeWheelInline value={value} onChange={onChange} />
          </div>,
          document.body,
        )}
    </>
  );
}
