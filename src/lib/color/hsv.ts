import { parseHexRgb, type Rgb, toHex } from './rgb';

/** Hue in degrees; saturation and value from 0 to 1. */
export type Hsv = [h: number, s: number, v: number];

/** A colour as pickers read it: six digits, with or without the `#`. */
export const hexToRgb = (color: string): Rgb | null =>
  /^#?[\da-f]{6}$/i.test(color) ? parseHexRgb(`#${color.replace('#', '')}`) : null;

export const rgbToHex = (r: number, g: number, b: number): string => toHex([r, g, b]);

/** A grey has the hue 0. */
export function rgbToHsv(r: number, g: number, b: number): Hsv {
  const max = Math.max(r, g, b);
  const d = max - Math.min(r, g, b);
  if (d === 0) return [0, 0, max / 255];
  const sector = max === r ? ((g - b) / d + 6) % 6 : max === g ? (b - r) / d + 2 : (r - g) / d + 4;
  return [sector * 60, d / max, max / 255];
}

export function hsvToRgb(h: number, s: number, v: number): Rgb {
  const c = v * s;
  const x = c * (1 - Math.abs(((h / 60) % 2) - 1));
  const sectors: Rgb[] = [
    [c, x, 0],
    [x, c, 0],
    [0, c, x],
    [0, x, c],
    [x, 0, c],
    [c, 0, x],
  ];
  const sector = sectors[Math.min(5, Math.floor(h / 60))] as Rgb;
  return sector.map((channel) => (channel + v - c) * 255) as Rgb;
}
