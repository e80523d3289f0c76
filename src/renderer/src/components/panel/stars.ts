/** A sky for every day until the days have their own: stars, each joined to its neighbours, on a field of 1 by 1. */

const COUNT = 80;
/** How far a line reaches at most. */
const REACH = 0.26;
const LINES_PER_STAR = 3;
/** The longer a line, the fainter. */
const SHADES = 4;

interface Sky {
  stars: string;
  /** The faintest first. */
  lines: readonly string[];
}

export function drawStars(): Sky {
  let seed = 11;
  const random = () => {
    seed = (seed * 16807) % 2147483647;
    return seed / 2147483647;
  };
  const stars = Array.from({ length: COUNT }, () => ({ x: random(), y: random(), lines: 0 }));
  const pairs = stars
    .flatMap((a, at) => stars.slice(at + 1).map((b) => ({ a, b, length: Math.hypot(a.x - b.x, a.y - b.y) })))
    .filter(({ length }) => length < REACH)
    .sort((one, other) => one.length - other.length);

  const lines = Array.from({ length: SHADES }, () => '');
  for (const { a, b, length } of pairs) {
    if (a.lines >= LINES_PER_STAR && b.lines >= LINES_PER_STAR) continue;
    a.lines += 1;
    b.lines += 1;
    lines[Math.floor((1 - length / REACH) * SHADES)] += `M${at(a)}L${at(b)}`;
  }
  // Lines without length: their round caps are the stars.
  return { stars: stars.map((star) => `M${at(star)}h0`).join(''), lines };
}

const at = ({ x, y }: { x: number; y: number }) => `${(x * 1000).toFixed(0)} ${(y * 1000).toFixed(0)}`;
