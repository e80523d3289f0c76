import { sparkle } from '../../pet/shapes';

/**
 * The village is drawn with few full shapes, lit from the upper left. A fill is the name of a paint (`leaf`, from its light to
 * its dark side), one of its two tones (`leaf-1`), or a colour.
 */
const PAINTS = ['leaf', 'bloom', 'stone', 'wood', 'cloth', 'paper', 'lamp'] as const;

const ink = (fill: string) => {
  if (fill.startsWith('#')) return fill;
  return PAINTS.some((paint) => paint === fill) ? `url(#village-${fill})` : `var(--${fill})`;
};

export const oval = (x: number, y: number, rx: number, ry: number, fill: string, opacity = 1): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${ink(fill)}" opacity="${opacity}"/>`;
export const box = (x: number, y: number, w: number, h: number, r: number, fill: string): string =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${ink(fill)}"/>`;
export const area = (d: string, fill: string, opacity = 1): string =>
  `<path d="${d}" fill="${ink(fill)}" opacity="${opacity}"/>`;
export const line = (d: string, fill: string, width: number, opacity = 1): string =>
  `<path d="${d}" fill="none" stroke="${ink(fill)}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" opacity="${opacity}"/>`;
export const star = (x: number, y: number, tip: number, fill = 'light'): string =>
  area(sparkle(x, y, tip, tip * 0.27), fill);

/** The light that lies on something. */
export const gleam = (x: number, y: number, rx: number, ry: number, opacity = 0.28): string =>
  oval(x, y, rx, ry, '#ffffff', opacity);

/** The glow around a light, strong at night. */
export const glow = (x: number, y: number, r: number): string =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#village-glow)"/>`;

/** Round masses of leaves, those behind first; each lies in the shade of the next. */
export const crown = (masses: readonly [x: number, y: number, rx: number, ry: number][], fill = 'leaf'): string =>
  masses
    .map(
      ([x, y, rx, ry], at) =>
        (at ? oval(x + rx * 0.06, y + ry * 0.14, rx, ry, `${fill}-2`, 0.4) : '') +
        oval(x, y, rx, ry, fill) +
        gleam(x - rx * 0.34, y - ry * 0.44, rx * 0.36, ry * 0.24, 0.16),
    )
    .join('');

export const lantern = (x: number, y: number, w: number, h: number): string =>
  glow(x + w / 2, y + h / 2, w * 1.5) +
  box(x, y, w, h, w * 0.28, 'wood-2') +
  box(x + w * 0.16, y + h * 0.16, w * 0.68, h * 0.68, w * 0.2, 'lamp') +
  gleam(x + w * 0.4, y + h * 0.38, w * 0.13, h * 0.16, 0.75);

export const flower = (x: number, y: number, r: number, fill = 'bloom-1'): string => {
  const petals = [0, 1, 2, 3, 4].map((n) => {
    const angle = (n * 2 * Math.PI) / 5 - Math.PI / 2;
    return oval(
      +(x + r * 0.56 * Math.cos(angle)).toFixed(1),
      +(y + r * 0.56 * Math.sin(angle)).toFixed(1),
      r * 0.52,
      r * 0.52,
      fill,
    );
  });
  return petals.join('') + oval(x, y, r * 0.36, r * 0.36, 'light');
};

const fades = (name: string, middle: number): string =>
  `<radialGradient id="village-${name}"><stop stop-color="var(--${name})"/><stop offset="${middle}" stop-color="var(--${name})" stop-opacity=".35"/><stop offset="1" stop-color="var(--${name})" stop-opacity="0"/></radialGradient>`;

/** From the light side to the other; around what shines, and on the ground under it. */
export const paints = (): string =>
  PAINTS.map(
    (name) =>
      `<linearGradient id="village-${name}" x1=".15" y1="0" x2=".75" y2="1"><stop stop-color="var(--${name}-1)"/><stop offset="1" stop-color="var(--${name}-2)"/></linearGradient>`,
  ).join('') +
  fades('glow', 0.5) +
  fades('pool', 0.5);
