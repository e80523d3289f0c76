import { useLayoutEffect, useRef } from 'react';

/** The text moves one pixel in this time, however long it is. */
const MS_PER_PX = 22;

/** One line that runs through its box when it is longer than that. */
export function TaskTicker({ text }: { text: string }) {
  const box = useRef<HTMLSpanElement>(null);
  const line = useRef<HTMLSpanElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another width.
  useLayoutEffect(() => {
    if (!box.current || !line.current || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    const room = box.current.clientWidth;
    const length = line.current.scrollWidth;
    if (length <= room) return;
    const run = line.current.animate(
      [{ transform: `translateX(${room}px)` }, { transform: `translateX(${-length}px)` }],
      { duration: (room + length) * MS_PER_PX, iterations: Number.POSITIVE_INFINITY },
    );
    return () => run.cancel();
  }, [text]);
  return (
    <span ref={box} className="ticker">
      <span ref={line}>{text}</span>
    </span>
  );
}
