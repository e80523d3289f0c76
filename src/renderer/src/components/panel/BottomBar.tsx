import { type CSSProperties, type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { usePassFocusOn } from '../kit/usePassFocusOn';
import { useBarHeight } from './useBarHeight';

interface BottomBarProps {
  /** The bar with what opens at it. */
  place?: RefObject<HTMLDivElement | null>;
  label: string;
  /** The style variable that tells other layouts how high it is. */
  height: `--${string}-h`;
  /** Only its edge shows, until the pointer comes near or the keyboard into it. */
  collapsed: boolean;
  className?: string;
  style?: CSSProperties;
  /** Opens above its end, and goes with it. */
  popup?: ReactNode;
  onTuck?: () => void;
  children: ReactNode;
}

/** A bar along the foot of the panel. */
export function BottomBar(props: BottomBarProps) {
  const { label, height, collapsed, className = '', style, popup, onTuck, children } = props;
  const own = useRef<HTMLDivElement>(null);
  const { place = own } = props;
  const bar = useRef<HTMLElement>(null);
  useBarHeight(height, bar);
  usePassFocusOn(place);

  const isHeld = () => place.current?.matches(':hover, :has(:focus-visible)');
  // biome-ignore lint/correctness/useExhaustiveDependencies: only tucking it away counts.
  useEffect(() => {
    if (collapsed && !isHeld()) onTuck?.();
  }, [collapsed]);
  return (
    <div
      ref={place}
      className={`bar-place ${collapsed ? 'is-collapsed' : ''}`}
      onPointerLeave={() => collapsed && !isHeld() && onTuck?.()}
    >
      {popup && <div className="bar-popup">{popup}</div>}
      <section ref={bar} className={`bar ${className}`} aria-label={label} style={style}>
        {children}
      </section>
    </div>
  );
}
