/** Colours written `#rrggbb`, or shorter `#rgb`, and what the standards say of them. */

/** Red, green and blue. */
export type Rgb = [number, number, number];

/** The channels from 0 to 255; null for a text that is no such colour. */
export function parseHexRgb(color: string): Rgb | null {
  const digits = color.trim().match(/^#([\da-f]{3}|[\da-f]{6})$/i)?.[1];
  if (!digits) return null;
  const value = Number.parseInt(digits.length === 3 ? digits.replace(/./g, '$&$&') : digits, 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

const byte = (channel: number): string =>
  Math.round(Math.min(255, Math.max(0, channel)))
    .toString(16)
    .padStart(2, '0');

export const toHex = (rgb: Rgb): string => `#${rgb.map(byte).join('')}`;

/** The two digits that an alpha from 0 to 1 adds to a colour. */
export const alphaHex = (alpha: number): string => byte(alpha * 255);

const mix = (a: Rgb, b: Rgb, t: number): string => toHex(a.map((from, at) => from + ((b[at] ?? 0) - from) * t) as Rgb);

/** The first colour moved the fraction `t` of the way to the second. */
export function mixHex(a: string, b: string, t: number): string {
  const [from, to] = [parseHexRgb(a), parseHexRgb(b)];
  return from && to ? mix(from, to, t) : a;
}

/** The colour that shows where `fg` lies over `bg`. */
export function srgbOver(fg: string, alpha: number, bg: string): string {
  const [over, under] = [parseHexRgb(fg), parseHexRgb(bg)];
  return over && under ? mix(under, over, alpha) : bg;
}

/** A channel's light, from 0 to 1. */
export function toLinear(channel: number): number {
  const s = channel / 255;
  return s <= 0.04045 ? s / 12.92 : ((s + 0.055) / 1.055) ** 2.4;
}

export const fromLinear = (light: number): number =>
  255 * (light <= 0.0031308 ? 12.92 * light : 1.055 * light ** (1 / 2.4) - 0.055);

/** Relative luminance. */
const relLum = ([r, g, b]: Rgb): number => 0.2126 * toLinear(r) + 0.7152 * toLinear(g) + 0.0722 * toLinear(b);

/** From 1, no difference, to 21. Text wants 4.5, a sign or an edge 3. */
export function contrastRatio(a: string, b: string): number {
  const [one, two] = [parseHexRgb(a), parseHexRgb(b)];
  if (!one || !two) return 1;
  const [lumOne, lumTwo] = [relLum(one), relLum(two)];
  return (Math.max(lumOne, lumTwo) + 0.05) / (Math.min(lumOne, lumTwo) + 0.05);
}

/** Whether a ground is plainly dark or plainly light; null between them. */
export function toneOf(color: string): 'dark' | 'light' | null {
  const rgb = parseHexRgb(color);
  if (!rgb) return null;
  const lum = relLum(rgb);
  return lum <= 0.12 ? 'dark' : lum >= 0.3 ? 'light' : null;
}
