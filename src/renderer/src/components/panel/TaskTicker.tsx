import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';

/** The text moves one pixel in this time, however long it is. */
const MS_PER_PX = 22;

/** One line that runs through its box when it is longer than that. */
export function TaskTicker({ text }: { text: string }) {
  const box = useRef<HTMLSpanElement>(null);
  const line = useRef<HTMLSpanElement>(null);
  const [run, setRun] = useState<Record<`--${string}`, string>>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another width.
  useLayoutEffect(() => {
    const room = box.current?.clientWidth ?? 0;
    const length = line.current?.scrollWidth ?? 0;
    const time = `${(room + length) * MS_PER_PX}ms`;
    setRun(length > room ? { '--from': `${room}px`, '--to': `${-length}px`, '--time': time } : undefined);
  }, [text]);
  return (
    <span ref={box} className="ticker">
      <span ref={line} className={run && 'runs'} style={run as CSSProperties}>
        {text}
      </span>
    </span>
  );
}
