import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { sparkle } from '../pet/shapes';

/** Between two stars of a word that appears whole. */
const NEXT_MS = 120;

type Star = readonly [x: number, y: number, size: number];

/** A star for each letter, in an arc over the pet and each a little off it, as the letter wants. */
function starsOf(word: string): Star[] {
  const letters = [...word];
  return letters.map((letter, at) => {
    const code = letter.codePointAt(0) ?? 0;
    const turn = Math.PI * (0.11 + (0.78 * (at + 0.5)) / letters.length);
    const x = 310 - 222 * Math.cos(turn);
    const y = 198 - 116 * Math.sin(turn) + ((code * 37) % 26) - 13 + (at % 2 ? 12 : -10);
    // Over its head there is less room.
    const above = 58 + ((code * 11) % 20) * 1.4;
    return [x, Math.abs(x - 310) < 84 ? Math.min(y, above) : y, 1.1 + ((code * 3) % 5) * 0.16];
  });
}

/** The pet's name among the stars. */
export function Constellation({ word }: { word: string }) {
  const stars = starsOf(word);
  const isFirst = useRef(true);
  useEffect(() => {
    isFirst.current = false;
  }, []);
  return (
    <svg className="name-stars" viewBox="0 0 620 242" aria-hidden="true">
      <path key={stars.length} d={stars.map(([x, y], at) => `${at ? 'L' : 'M'}${x} ${y}`).join('')} />
      {stars.map(([x, y, size], at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a star is its place in the word.
        <g key={at} style={{ transform: `translate(${x}px, ${y}px) scale(${size})` }}>
          <Spark delay={isFirst.current ? at * NEXT_MS : 0} />
        </g>
      ))}
    </svg>
  );
}

function Spark({ delay }: { delay: number }) {
  const [own] = useState(delay);
  return <path d={sparkle(0, 0, 5, 1.2)} style={{ animationDelay: `${own}ms` } as CSSProperties} />;
}
