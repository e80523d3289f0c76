import { type ReactNode, type RefObject, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { keepInside, tooltipPlacement } from './tooltip';

interface TooltipCardProps {
  text: ReactNode;
  /** Where the pointer is when the card opens. */
  x: number;
  y: number;
  /** The element that the text explains: once the pointer is outside it, the card wants to go. */
  anchor?: RefObject<Element | null>;
  onDismiss: () => void;
}

/** A tooltip that follows the pointer over a drawing. */
export function TooltipCard({ text, x, y, anchor, onDismiss }: TooltipCardProps) {
  const card = useRef<HTMLDivElement>(null);
  const dismiss = useEffectEvent(onDismiss);
  useLayoutEffect(() => {
    if (card.current) keepInside(card.current);
  });
  useLayoutEffect(() => {
    const follow = ({ clientX, clientY }: PointerEvent) => {
      const box = anchor?.current?.getBoundingClientRect();
      if (box && (clientX < box.left || clientX > box.right || clientY < box.top || clientY > box.bottom)) {
        dismiss();
        return;
      }
      if (!card.current) return;
      const { left, top, transform } = tooltipPlacement(clientX, clientY);
      Object.assign(card.current.style, { left: `${left}px`, top: `${top}px`, transform });
      keepInside(card.current);
    };
    document.addEventListener('pointermove', follow);
    return () => document.removeEventListener('pointermove', follow);
  }, [anchor]);

  if (!text) return null;
  return createPortal(
    <div ref={card} className="tip pointer-events-none fixed z-(--z-tip)" role="tooltip" style={tooltipPlacement(x, y)}>
      {text}
    </div>,
    document.body,
  );
}
