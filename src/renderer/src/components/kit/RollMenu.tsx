import { type ComponentProps, type CSSProperties, useLayoutEffect, useState } from 'react';
import { EASE_OUT, reducedMotion } from './motion';

interface RollMenuProps extends ComponentProps<'div'> {
  open: boolean;
  /** The edge that it rolls out of. */
  origin?: 'top' | 'bottom';
}

const OPEN_MS = 220;
const CLOSE_MS = 130;

/** So far shadows reach beyond the box. */
const REACH = '-64px';
/** The hairline round a menu belongs to the edge that it rolls out of. */
const EDGE = '-1px';

const clipOf = (origin: 'top' | 'bottom', entered: boolean): string => {
  const far = entered ? REACH : '100%';
  return origin === 'top' ? `inset(${EDGE} ${REACH} ${far})` : `inset(${far} ${REACH} ${EDGE})`;
};

/** A box that rolls open and shut. Only clip and opacity change, so that nothing is laid out for it. */
export function RollMenu({ open, origin = 'top', style, children, ...rest }: RollMenuProps) {
  const still = reducedMotion();
  const [mounted, setMounted] = useState(open);
  const [entered, setEntered] = useState(open && still);

  useLayoutEffect(() => {
    const still = reducedMotion();
    if (!open) {
      setEntered(false);
      const timer = setTimeout(() => setMounted(false), still ? 0 : CLOSE_MS);
      return () => clearTimeout(timer);
    }
    setMounted(true);
    if (still) {
      setEntered(true);
      return;
    }
    // The closed box is painted first, for the transition to begin from.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => setEntered(true));
    });
    return () => cancelAnimationFrame(frame);
  }, [open]);

  if (!open && !mounted) return null;
  const time = `${entered ? OPEN_MS : CLOSE_MS}ms`;
  const rolling: CSSProperties = {
    clipPath: clipOf(origin, entered),
    opacity: entered ? 1 : 0,
    transition: `clip-path ${time} ${EASE_OUT}, opacity ${time} ease`,
    willChange: 'clip-path, opacity',
  };
  return (
    <div {...rest} inert={!open} style={still ? style : { ...rolling, ...style }}>
      {children}
    </div>
  );
}
