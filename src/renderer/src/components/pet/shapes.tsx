import type { ReactNode } from 'react';

/** Pieces of a face, in the pet's box of 240 units; the middles of its eyes lie at (100, 110) and (140, 110). */

/** Every dark line and fill of a face. */
export const INK = '#1e1b3a';

export const Line = ({ d, width = 5 }: { d: string; width?: number }) => (
  <path d={d} fill="none" stroke={INK} strokeWidth={width} strokeLinecap="round" />
);

/** A shape for each eye; `x` is the eye's middle. */
export const both = (eye: (x: number) => ReactNode) => (
  <>
    {eye(100)}
    {eye(140)}
  </>
);

/** Closed eyes: two curves from corner to corner, whose middle lies halfway to `bend`. */
export const closed = (y: number, bend: number) => (
  <Line d={`M88 ${y}Q100 ${bend} 112 ${y}M128 ${y}Q140 ${bend} 152 ${y}`} />
);

/** An open eye of ink, with the light in it. */
export const open = (x: number, y: number, rx: number, ry: number, light?: [dx: number, dy: number, r: number]) => (
  <>
    <ellipse cx={x} cy={y} rx={rx} ry={ry} fill={INK} />
    {light && <circle cx={x + light[0]} cy={y + light[1]} r={light[2]} fill="#fff" />}
  </>
);

/** The white of an eye that looks somewhere. */
export const white = (x: number, y: number, rx: number, ry: number, outline: number) => (
  <ellipse cx={x} cy={y} rx={rx} ry={ry} fill="#fff" stroke={INK} strokeWidth={outline} />
);

/** A four-pointed star; its waist lies equally far from the middle along both axes. */
export function sparkle(x: number, y: number, tip: number, waist: number): string {
  const points = [
    [0, -tip],
    [waist, -waist],
    [tip, 0],
    [waist, waist],
    [0, tip],
    [-waist, waist],
    [-tip, 0],
    [-waist, -waist],
  ] as const;
  return `M${points.map(([dx, dy]) => `${x + dx} ${y + dy}`).join('L')}Z`;
}
