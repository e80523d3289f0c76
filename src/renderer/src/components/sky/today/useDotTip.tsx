import { type FocusEvent, type PointerEvent, useRef, useState } from 'react';
import { TooltipCard } from '../../kit/TooltipCard';
import { MomentLight } from './MomentLight';

/** What the tooltip of a moment tells. */
export interface ToldMoment {
  type: string;
  color: string;
  /** When it was, as a clock shows it. */
  time: string;
  label: string;
}

/**
 * The tooltip of whichever moment the pointer or the keyboard is on. `bind` goes onto each of them, `tip` beside them all.
 */
export function useDotTip() {
  const [told, tell] = useState<(ToldMoment & Record<'x' | 'y', number>) | null>(null);
  const anchor = useRef<Element | null>(null);
  const hide = () => tell(null);
  const bind = (moment: ToldMoment) => ({
    onPointerEnter({ currentTarget, clientX: x, clientY: y }: PointerEvent) {
      anchor.current = currentTarget;
      tell({ ...moment, x, y });
    },
    onPointerLeave: hide,
    onFocus({ currentTarget }: FocusEvent) {
      if (!currentTarget.matches(':focus-visible')) return;
      const { left, top, width, height } = currentTarget.getBoundingClientRect();
      anchor.current = currentTarget;
      tell({ ...moment, x: left + Math.min(width, 80) / 2, y: top + height / 2 });
    },
    onBlur: hide,
  });
  const tip = told && (
    <TooltipCard
      x={told.x}
      y={told.y}
      anchor={anchor}
      onDismiss={hide}
      text={
        <span className="dot-tip">
          <MomentLight {...told} size={9} />
          <time className="num">{told.time}</time>
          <span className="cut">{told.label}</span>
        </span>
      }
    />
  );
  return { bind, tip };
}
