import { type FocusEvent, type KeyboardEvent, type PointerEvent, type ReactNode, useRef, useState } from 'react';
import { TooltipCard } from '../kit/TooltipCard';

interface PointsProps {
  /** Names the figures of the chart. */
  label: string;
  className: string;
  /** So many stand below each other before the next column begins. */
  rows?: number;
  children: ReactNode;
}

interface Read {
  text: string;
  x: number;
  y: number;
}

/** The attributes of each thing that can be read: its text for screen readers, and that of its card. */
export const point = (text: string, shown = text) =>
  ({ 'data-point': shown, role: 'img', 'aria-label': text, tabIndex: -1 }) as const;

/**
 * A drawing whose points are read one by one, with the pointer or the keyboard: Tab leads to the newest, arrows to the others.
 * One card serves them all, as a year has many days.
 */
export function Points({ label, className, rows = 1, children }: PointsProps) {
  const chart = useRef<HTMLDivElement>(null);
  const [read, setRead] = useState<Read | null>(null);
  const [inside, setInside] = useState(false);
  const all = () => [...(chart.current?.querySelectorAll<HTMLElement | SVGElement>('[data-point]') ?? [])];
  const textOf = (target: EventTarget) =>
    (target as Element).closest('[data-point]')?.getAttribute('data-point') ?? undefined;

  const pass = ({ target, clientX: x, clientY: y }: PointerEvent) => {
    const text = textOf(target);
    // Between two points the last one stays.
    if (text && text !== read?.text) setRead({ text, x, y });
  };
  const arrive = ({ target }: FocusEvent<Element>) => {
    if (target === chart.current) {
      all().at(-1)?.focus();
      return;
    }
    setInside(true);
    const text = textOf(target);
    if (!text || !target.matches(':focus-visible')) return;
    const { left, right, top } = target.getBoundingClientRect();
    setRead({ text, x: (left + right) / 2, y: top });
  };
  const leave = ({ relatedTarget }: FocusEvent) => {
    setRead(null);
    if (!chart.current?.contains(relatedTarget)) setInside(false);
  };
  const turn = (event: KeyboardEvent) => {
    const points = all();
    const by = {
      ArrowRight: rows,
      ArrowLeft: -rows,
      ArrowDown: 1,
      ArrowUp: -1,
      Home: -points.length,
      End: points.length,
    }[event.key];
    const at = points.indexOf(event.target as HTMLElement);
    if (!by || at < 0) return;
    event.preventDefault();
    points[Math.min(points.length - 1, Math.max(0, at + by))]?.focus();
  };
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: a drawing has no fieldset. */}
      <div
        ref={chart}
        className={className}
        role="group"
        aria-label={label}
        tabIndex={inside ? -1 : 0}
        onPointerMove={pass}
        onPointerLeave={() => setRead(null)}
        onFocus={arrive}
        onBlur={leave}
        onKeyDown={turn}
      >
        {children}
      </div>
      {read && <TooltipCard {...read} anchor={chart} onDismiss={() => setRead(null)} />}
    </>
  );
}
