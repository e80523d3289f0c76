import {
  type KeyboardEvent,
  type ReactNode,
  type TouchEvent,
  useLayoutEffect,
  useRef,
  useState,
  type WheelEvent,
} from 'react';
import { reducedMotion } from '../kit/motion';
import { canScroll, isReflowClamp, useBottomBarCollapse } from '../kit/useBottomBarCollapse';
import { useKeptFocus } from '../kit/useKeptFocus';
import { glide } from '../kit/useReflow';

interface DayFrameProps {
  resetKey: string;
  head: ReactNode;
  /** Another one means that something is gone: a user who had the keyboard there goes on above the list. */
  gone: string;
  children: ReactNode;
}

const UP_KEYS = ['Home', 'PageUp', 'ArrowUp'];
const FOLD_MS = 400;

/** The list scrolls; the head above it folds away on the way down, and is back on the way up. */
export function DayFrame({ resetKey, head, gone, children }: DayFrameProps) {
  const collapsed = useBottomBarCollapse(resetKey, 500);
  const [atTop, setAtTop] = useState(true);
  const lastTop = useRef(0);
  const touched = useRef(0);
  const folded = collapsed && !atTop;

  const above = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (!folded || reducedMotion()) return;
    // A long list is laid out once, in its new place. Only its picture slides there.
    if (above.current && list.current) glide(list.current, { x: 0, y: above.current.scrollHeight }, FOLD_MS);
  }, [folded]);

  /** A list that has become too short to scroll cannot be scrolled back up: the wish to is enough. */
  const wishUp = (box: Element) => canScroll(box) || setAtTop(true);
  return (
    <div className="flex h-full flex-col" {...useKeptFocus(gone)}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only opens for a user who comes to what is in it. */}
      <div className={`day-head ${folded ? 'is-folded' : ''}`} onFocus={() => setAtTop(true)}>
        <div ref={above}>{head}</div>
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it hears what scrolls it. */}
      <div
        ref={list}
        className="day-list"
        onScroll={({ currentTarget: box }) => {
          const prevTop = lastTop.current;
          lastTop.current = box.scrollTop;
          const { scrollTop, clientHeight, scrollHeight } = box;
          if (!isReflowClamp({ prevTop, scrollTop, clientHeight, scrollHeight })) setAtTop(scrollTop <= 0);
        }}
        onWheel={({ deltaY, currentTarget }: WheelEvent) => deltaY < 0 && wishUp(currentTarget)}
        onTouchStart={({ touches }: TouchEvent) => {
          touched.current = touches[0]?.clientY ?? 0;
        }}
        onTouchMove={({ touches, currentTarget }: TouchEvent) =>
          (touches[0]?.clientY ?? 0) - touched.current > 8 && wishUp(currentTarget)
        }
        onKeyDown={({ key, currentTarget }: KeyboardEvent) => UP_KEYS.includes(key) && wishUp(currentTarget)}
      >
        {children}
      </div>
    </div>
  );
}
