import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '../../../../shared/read';
import { viewport } from '../../../../shared/village/scene';

/** The ring at its own size. */
const RING = 200;
const MARGIN = 16;
/** On a low display the village gives way, so that the buttons stay in sight. Nought would be no limit to it. */
const LEAST_STAGE = 1;

interface Sizes {
  /** Of texts and buttons. */
  zoom: number;
  /** Of the ring, besides. */
  ring: number;
  /** Above and below the words of its buttons, in pixels. */
  pad: number;
  stage: number;
  width: number;
  /** The height that the stage cannot use, which goes above it. */
  drop: number;
}

/** Between two heights of the window it grows with it. */
const grow = (height: number, [from, to]: [number, number], [low, high]: [number, number]): number =>
  low + clamp((height - from) / (to - from), 0, 1) * (high - low);

/**
 * How a room is laid out in its tab: the village as large as it can be beside what is `around` it; where it can use no more,
 * the ring grows. `below` is the lower edge of the tab in the window, above the bars.
 */
function roomSizes(height: number, width: number, below: number, around: number): Sizes {
  const zoom = grow(below, [768, 1100], [0.82, 1]);
  const base = grow(below, [768, 1300], [0.7, 1.25]);
  const widest = Math.max(240, width - 20);
  const byWidth = (widest * viewport.h) / viewport.w;
  const left = (ring: number) => height - MARGIN - around - RING * ring * zoom;
  const ring = Math.min(1.6, base + Math.max(0, left(base) - byWidth) / (RING * zoom));
  const stage = Math.max(LEAST_STAGE, Math.min(left(ring), byWidth));
  const drop = Math.max(0, left(ring) - stage - 24) / 2;
  return { zoom, ring, pad: grow(zoom, [0.82, 1], [6, 12]), stage, width: widest, drop };
}

/** Follows the tab and what stands in it besides the village and the ring. */
export function useRoomSize(): [
  tab: RefObject<HTMLDivElement | null>,
  around: RefObject<HTMLDivElement | null>,
  Sizes,
] {
  const tab = useRef<HTMLDivElement>(null);
  const around = useRef<HTMLDivElement>(null);
  const [measured, setMeasured] = useState({ height: 560, width: 460, below: 768, around: 150 });
  useLayoutEffect(() => {
    const measure = () => {
      const box = tab.current?.getBoundingClientRect();
      const parts = [...(around.current?.querySelectorAll('[data-around]') ?? [])];
      if (!box) return;
      const next = {
        height: box.height,
        width: box.width,
        below: box.bottom,
        around: parts.reduce((sum, part) => sum + part.getBoundingClientRect().height, 0),
      };
      // Fractions of a pixel would have it measure itself for ever.
      setMeasured((old) =>
        (Object.keys(next) as (keyof typeof next)[]).some((key) => Math.abs(next[key] - old[key]) > 0.5) ? next : old,
      );
    };
    measure();
    const observer = new ResizeObserver(measure);
    for (const one of [tab.current, ...(around.current?.querySelectorAll('[data-around]') ?? [])]) {
      if (one) observer.observe(one);
    }
    return () => observer.disconnect();
  }, []);
  const { height, width, below } = measured;
  return [tab, around, roomSizes(height, width, below, measured.around)];
}
