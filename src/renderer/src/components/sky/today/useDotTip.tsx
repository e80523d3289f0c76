import { type FocusEvent, type PointerEvent, useRef, useState } from 'react';
import { TooltipCard } from '../../kit/TooltipCard';
import { MomentLight } from './MomentLight';

/** The content of the tooltip of a moment. */
export interface ToldMoment {
  id: string;
  type: string;
  color: string;
  /** When it was, as a clock shows it. */
  time: string;
  label: string;
}

/**
 * The tooltip of the moment that the pointer or the keyboard is on, as it is now. `bind` goes onto each of them,
 * `tip` beside them all.
 */
export function useDotTip(moments: readonly ToldMoment[]) {
  const [place, tell] = useState<{ id: string; x: number; y: number } | null>(null);
  const told = moments.find(({ id }) => id === place?.id);
  // Nobody leaves what is taken away from under the pointer.
  if (place && !told) tell(null);
  const anchor = useRef<Element | null>(null);
  const hide = () => tell(null);
  const bind = ({ id }: ToldMoment) => ({
    onPointerEnter({ currentTarget, clientX: x, clientY: y }: PointerEvent) {
      anchor.current = currentTarget;
      tell({ id, x, y });
    },
    onPointerLeave: hide,
    onFocus({ currentTarget }: FocusEvent) {
      if (!currentTarget.matches(':focus-visible')) return;
      const { left, top, width, height } = currentTarget.getBoundingClientRect();
      anchor.current = currentTarget;
      tell({ id, x: left + Math.min(width, 80) / 2, y: top + height / 2 });
    },
    onBlur: hide,
  });
  const tip = place && told && (
    <TooltipCard
      x={place.x}
      y={place.y}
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
