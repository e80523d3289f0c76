import { GLYPHS, type GlyphName } from './glyphs';

/**
 * A pebble becomes a sun: each of the ten steps of a ladder adds one thing to its medal and takes none away.
 *
 *   1 glazed pebble · 2 rim · 3 gilded · 4 blossom · 5 full blossom · 6 dew of gold · 7 sun leaves · 8 gilded leaves
 *   9 a petal behind each gap · 10 the face opens onto the night sky
 */
const STEPS = 10;

/** The step of a rung. A shorter ladder is spread over all steps, so that its last badge is always the richest. */
export const medalStep = (rung: number, rungs: number): number =>
  rungs < 2 ? STEPS : 1 + Math.round(((rung - 1) * (STEPS - 1)) / (rungs - 1));

const cut = (n: number) => Math.round(n * 100) / 100;

/** A point at radius r of the box of 100 units; turn 0 is straight up, 0.25 to the right. */
const at = (r: number, turn: number): string =>
  `${cut(50 + r * Math.sin(turn * 2 * Math.PI))} ${cut(50 - r * Math.cos(turn * 2 * Math.PI))}`;

const around = (n: number, draw: (turn: number) => string, shift = 0): string =>
  Array.from({ length: n }, (_, nth) => draw((nth + shift) / n)).join('');

/** An edge of n round petals that reaches to r. */
function petals(n: number, r: number, shift = 0): string {
  const half = Math.sin(Math.PI / n);
  const valley = r / (Math.cos(Math.PI / n) + half);
  const bow = cut(valley * half);
  return `M${at(valley, (shift - 0.5) / n)}${around(n, (turn) => `A${bow} ${bow} 0 0 1 ${at(valley, turn + 0.5 / n)}`, shift)}z`;
}

/** An edge of n pointed leaves with full sides, as a sunflower has them. */
function leaves(n: number, tip: number, foot: number): string {
  const belly = foot + (tip - foot) * 0.6;
  const leaf = (turn: number) =>
    `Q${at(belly, turn - 0.41 / n)} ${at(tip, turn)}Q${at(belly, turn + 0.41 / n)} ${at(foot, turn + 0.5 / n)}`;
  return `M${at(foot, -0.5 / n)}${around(n, leaf)}z`;
}

const path = (kind: string, d: string) => `<path class="${kind}" d="${d}"/>`;
const disc = (kind: string, r: number, dx = 0, dy = 0) =>
  `<circle class="${kind}" cx="${50 + dx}" cy="${50 + dy}" r="${cut(r)}"/>`;

/** The glyph cut into the face: dark, with a thin light under it. */
function glyph(name: GlyphName, face: number, kind: string, drop = 0): string {
  const side = face * 1.2;
  const place = `translate(${cut(50 - side / 2)} ${cut(50 - side / 2 + drop)}) scale(${cut(side / 24)})`;
  return `<g class="mark ${kind}" transform="${place}">${GLYPHS[name]}</g>`;
}

const NIGHT = `<g class="stars">${[
  [37, 38, 0.8],
  [64, 37, 1.1],
  [34, 57, 1],
  [63, 65, 0.8],
  [51, 30, 0.7],
]
  .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}"/>`)
  .join('')}</g>`;

const SHINE =
  '<ellipse cy="-26.5" rx="10" ry="3.4" opacity=".32"/><ellipse cx="17" cy="-22.5" rx="2.6" ry="1.7" opacity=".4"/>';

/** The radius of the face, and how far the blossom around it reaches. */
function sizes(step: number): [face: number, blossom: number] {
  if (step < 2) return [39, 0];
  if (step < 4) return [36, 0];
  return step < 7 ? [29, 46.5] : [27, 40.5];
}

/** The layers from back to front. */
function draw(name: GlyphName, step: number): string {
  const [face, blossom] = sizes(step);
  const night = step === STEPS;
  const dew = (turn: number) => {
    const [cx, cy] = at((face + 5 + blossom) / 2, turn).split(' ');
    return `<circle class="gold" cx="${cx}" cy="${cy}" r="${step >= 7 ? 1.9 : 2.4}"/>`;
  };
  return [
    step >= 9 && path('deep', petals(16, 48.5, 0.5)),
    step >= 7 && path(step >= 8 ? 'gold edged' : 'deep', leaves(16, 50, 35)),
    step >= 5 && path('deep', petals(8, blossom, 0.5)),
    step >= 4 && path('tint', petals(8, blossom)) + path('light', petals(8, blossom)),
    step >= 6 && around(8, dew),
    step >= 2 && disc(step >= 3 ? 'brass' : 'deep', face + 5.2) + disc(step >= 3 ? 'gold' : 'pale', face + 4.5),
    step >= 2 && disc('dark', face + 0.8),
    disc(night ? 'night' : 'deep', face),
    night ? NIGHT : disc('tint', face - 1.2, -0.9, -1.2) + disc('light', face - 1.2, -0.9, -1.2),
    !night && glyph(name, face, 'under', 1),
    glyph(name, face, night ? 'lit' : ''),
    `<g class="shine" transform="translate(50 50) scale(${cut(face / 34)}) rotate(-34)">${SHINE}</g>`,
  ]
    .filter(Boolean)
    .join('');
}

const drawn = new Map<string, string>();

/** The drawing of a medal, in a box of 100 units. Its colours are those of the styles. */
export function medal(name: GlyphName, step: number): string {
  const key = name + step;
  const known = drawn.get(key) ?? draw(name, step);
  drawn.set(key, known);
  return known;
}

/** The stars that twinkle on an earned medal: middle and side, in hundredths of its own, and when each begins. */
const TWINKLE_STARS = [
  { n: 1, x: 28, y: 26, side: 10, delay: 0 },
  { n: 2, x: 75, y: 33, side: 8, delay: 1.1 },
  { n: 3, x: 68, y: 78, side: 10, delay: 2.2 },
  { n: 4, x: 31, y: 72, side: 7, delay: 0.6 },
] as const;

const TWINKLE_SMALL_BELOW_PX = 32;

const SPARK = [
  [0, -1],
  [0.24, -0.24],
  [1, 0],
  [0.24, 0.24],
  [0, 1],
  [-0.24, 0.24],
  [-1, 0],
  [-0.24, -0.24],
] as const;

const twinkle = ({ x, y, side, delay }: (typeof TWINKLE_STARS)[number]) => {
  const points = SPARK.map(([dx, dy]) => `${cut(x + (dx * side) / 2)} ${cut(y + (dy * side) / 2)}`);
  return `<path class="twinkle" style="animation-delay:${delay}s" d="M${points.join('L')}z"/>`;
};

const ALL_STARS = TWINKLE_STARS.map(twinkle).join('');
const FEW_STARS = TWINKLE_STARS.filter(({ n }) => n % 2 === 1)
  .map(twinkle)
  .join('');

/** A small medal has room for two of them. */
export const twinklingStars = (size: number): string => (size < TWINKLE_SMALL_BELOW_PX ? FEW_STARS : ALL_STARS);
