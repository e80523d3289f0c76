import { type KeyboardEvent, type PointerEvent, useId, useLayoutEffect, useRef } from 'react';
import { clamp } from '../../../../shared/read';
import { reducedMotion } from './motion';

const ITEM_H = 34;
const VISIBLE = 5;
export const COL_H = ITEM_H * VISIBLE;

/** A shorter way is a click. */
const DRAG_FROM = 4;
const SETTLED_MS = 90;
/** As long as the last item needs to roll into the middle. */
const SNAP_AGAIN_MS = 280;

interface ColumnProps {
  items: readonly string[];
  /** Position of the item that is chosen. */
  index: number;
  onSettle: (index: number) => void;
  ariaLabel: string;
}

/** A wheel of a few visible items: the one that rests in its middle is chosen. It ends at its first and last item. */
export function Column({ items, index, onSettle, ariaLabel }: ColumnProps) {
  const id = useId();
  const ref = useRef<HTMLDivElement>(null);
  const latest = useRef({ index, onSettle });
  latest.current = { index, onSettle };
  const drag = useRef<{ y: number; top: number; on: boolean } | null>(null);
  const dragged = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** On its way to what is chosen. A slow machine may pause there, which is no choice. */
  const rolling = useRef(false);

  const middle = () => clamp(Math.round((ref.current?.scrollTop ?? 0) / ITEM_H), 0, items.length - 1);
  const settle = (at: number) => {
    if (at !== latest.current.index) latest.current.onSettle(at);
  };
  const roll = (at: number) => {
    rolling.current = true;
    ref.current?.scrollTo({ top: at * ITEM_H, behavior: reducedMotion() ? 'instant' : 'smooth' });
  };

  const rest = () => {
    if (middle() === latest.current.index) rolling.current = false;
    if (!rolling.current) settle(middle());
  };
  const takeOver = () => {
    rolling.current = false;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: only where it stands at first.
  useLayoutEffect(() => {
    if (ref.current) ref.current.scrollTop = index * ITEM_H;
    return () => clearTimeout(timer.current);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another choice moves it.
  useLayoutEffect(() => {
    if (middle() !== index) roll(index);
  }, [index]);

  const press = ({ button, pointerType, clientY }: PointerEvent) => {
    takeOver();
    // Fingers scroll by themselves.
    if (button !== 0 || pointerType === 'touch') return;
    drag.current = { y: clientY, top: ref.current?.scrollTop ?? 0, on: false };
  };
  const move = (event: PointerEvent<HTMLDivElement>) => {
    const { current: held } = drag;
    if (!held || (!held.on && Math.abs(event.clientY - held.y) <= DRAG_FROM)) return;
    const { currentTarget: box } = event;
    if (!held.on) {
      held.on = true;
      dragged.current = true;
      box.style.scrollSnapType = 'none';
      box.setPointerCapture(event.pointerId);
    }
    event.preventDefault();
    box.scrollTop = held.top - (event.clientY - held.y);
  };
  const release = ({ currentTarget: box }: PointerEvent<HTMLDivElement>) => {
    const { current: held } = drag;
    drag.current = null;
    if (!held?.on) return;
    const at = middle();
    roll(at);
    settle(at);
    setTimeout(() => {
      box.style.scrollSnapType = '';
    }, SNAP_AGAIN_MS);
    // The click that ends the drag chooses nothing.
    setTimeout(() => {
      dragged.current = false;
    });
  };
  const key = (event: KeyboardEvent) => {
    const by = {
      ArrowUp: -1,
      ArrowDown: 1,
      PageUp: -VISIBLE,
      PageDown: VISIBLE,
      Home: -items.length,
      End: items.length,
    };
    const step = (by as Record<string, number>)[event.key];
    if (!step) return;
    event.preventDefault();
    settle(clamp(index + step, 0, items.length - 1));
  };
  return (
    <div
      ref={ref}
      className="wheel-column"
      data-one
      role="listbox"
      aria-label={ariaLabel}
      aria-activedescendant={`${id}-${index}`}
      tabIndex={0}
      onScroll={() => {
        clearTimeout(timer.current);
        timer.current = setTimeout(rest, SETTLED_MS);
      }}
      onWheel={takeOver}
      onPointerDown={press}
      onPointerMove={move}
      onPointerUp={release}
      onPointerCancel={release}
      onKeyDown={key}
    >
      {items.map((item, at) => (
        <button
          key={item}
          id={`${id}-${at}`}
          type="button"
          role="option"
          aria-selected={at === index}
          tabIndex={-1}
          onClick={() => dragged.current || settle(at)}
        >
          {item}
        </button>
      ))}
    </div>
  );
}
