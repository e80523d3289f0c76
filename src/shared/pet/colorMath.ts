/** Arithmetic on colours written `#rrggbb`, or shorter `#rgb`; the `#` may be missing. */

/** `#rrggbb`. Other texts may be addresses, and a drawing would fetch its paint from there. */
export const isColor = (value: unknown): value is string => typeof value === 'string' && /^#[0-9a-f]{6}$/i.test(value);

function channels(hex: string): [red: number, green: number, blue: number] {
  const digits = hex.replace('#', '');
  const six = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  const value = Number.parseInt(six, 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
}

const each = (hex: string, change: (channel: number) => number): string =>
  `#${channels(hex)
    .map((channel) =>
      Math.min(255, Math.max(0, Math.round(change(channel))))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;

/** Mixed with white; `t` is the part of white. */
export const tint = (hex: string, t: number): string => each(hex, (channel) => channel + (255 - channel) * t);

/** Darkened; `t` is the part of black. */
export const shade = (hex: string, t: number): string => each(hex, (channel) => channel * (1 - t));

export interface Hsl {
  /** Degrees, below 360. */
  h: number;
  /** 0 to 1, as `l`. */
  s: number;
  l: number;
}

export function hslOf(hex: string): Hsl {
  const [r, g, b] = channels(hex).map((channel) => channel / 255) as [number, number, number];
  const high = Math.max(r, g, b);
  const low = Math.min(r, g, b);
  const l = (high + low) / 2;
  const range = high - low;
  if (range === 0) return { h: 0, s: 0, l };
  const sector = high === r ? (g - b) / range + 6 : high === g ? (b - r) / range + 2 : (r - g) / range + 4;
  return { h: (sector % 6) * 60, s: range / (1 - Math.abs(2 * l - 1)), l };
}
