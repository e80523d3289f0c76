import './line.css';
import { useEffect, useEffectEvent, useRef } from 'react';
import { announce } from '../../kit/announce';

/** Between two letters, unless somebody says otherwise. */
const TYPE_MS = 55;

interface TypedLineProps {
  line: string;
  letterMs?: number;
  /** It stands there whole. */
  onDone?: () => void;
}

/**
 * A line that is typed letter by letter. It has its place from the first letter on, so that nothing moves for it, and screen
 * readers get it once and whole. The letters go straight to their element.
 */
export function TypedLine({ line, letterMs = TYPE_MS, onDone }: TypedLineProps) {
  const typed = useRef<HTMLSpanElement>(null);
  const rest = useRef<HTMLSpanElement>(null);
  const end = useEffectEvent(() => onDone?.());
  useEffect(() => {
    announce(line);
    let length = 0;
    const write = () => {
      if (typed.current) typed.current.textContent = line.slice(0, length);
      if (rest.current) rest.current.textContent = line.slice(length);
      if (length++ < line.length) return;
      clearInterval(timer);
      end();
    };
    const timer = setInterval(write, letterMs);
    write();
    return () => clearInterval(timer);
  }, [line, letterMs]);
  return (
    <span className="typed-line" aria-hidden="true">
      <span ref={typed} />
      <span ref={rest} className="untyped">
        {line}
      </span>
    </span>
  );
}
