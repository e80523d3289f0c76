import { contrastRatio, mixHex, srgbOver } from './rgb';

/** Inks for grounds that no theme knows, each strong enough to be read and no stronger. */

/** The colours of a theme that the arithmetic needs. */
export interface ThemePalette {
  light: boolean;
  /** Its ink: white in dark themes, dark in light ones. */
  white: string;
  canvas: string;
  accent: string;
}

/** Contrast that text and signs are solved for: a little above what they need, for what rounding takes. */
export const WASH_AIM = { text: 4.6, glyph: 3.1 };

/** How much ink makes a pill on a ground. */
export const PILL_ALPHA = { light: 0.15, dark: 0.1 };
const MUTED_ALPHA = { light: 0.68, dark: 0.55 };
const STROKE_ALPHA = { light: 0.56, dark: 0.4 };
/** Least contrast between a control under the pointer and what it lies on. */
const VEIL_STEP = 1.12;
/** The opacity of a tooltip's shadow over it, at most. */
export const TIP_SHADOW = 0.06;

export const by = <Value>(palette: ThemePalette, value: { light: Value; dark: Value }): Value =>
  palette.light ? value.light : value.dark;

const inks = new Map<string, string>();

function remember(key: string, solve: () => string): string {
  const known = inks.get(key);
  if (known) return known;
  const ink = solve();
  inks.set(key, ink);
  return ink;
}

/** The theme's ink at `alpha` over the surface, strengthened until it reaches `min`. */
function inkOn(surface: string, palette: ThemePalette, alpha: number, min: number): string {
  const { white } = palette;
  if (!surface) return white;
  return remember(`${surface}|${white}|${alpha}|${min}`, () => {
    const start = srgbOver(white, alpha, surface);
    for (let t = 0; t <= 1.0001; t += 0.01) {
      const ink = mixHex(start, white, t);
      if (contrastRatio(ink, surface) >= min) return ink;
    }
    return white;
  });
}

/** Quiet text. */
export const mutedOn = (surface: string, palette: ThemePalette, min = 4.5): string =>
  inkOn(surface, palette, by(palette, MUTED_ALPHA), min);

/** Lines and edges. */
export const strokeOn = (surface: string, palette: ThemePalette, min = 3): string =>
  inkOn(surface, palette, by(palette, STROKE_ALPHA), min);

/** The colour itself, moved towards the theme's ink as far as it must to reach `min` on every ground. */
export function ownInkOn(color: string, grounds: readonly string[], palette: ThemePalette, min: number): string {
  const { white } = palette;
  return remember(`own|${color}|${grounds}|${white}|${min}`, () => {
    for (let t = 0; t < 1; t += 0.02) {
      const ink = t ? mixHex(color, white, t) : color;
      if (grounds.every((ground) => contrastRatio(ink, ground) >= min)) return ink;
    }
    return mixHex(color, white, 1);
  });
}

/** Of the inks solved for each ground, the quietest that holds on all; where none does, the one that comes closest. */
export function holdOn(grounds: readonly string[], solve: (ground: string) => string, min: number): string {
  const inks = grounds.map((ground) => {
    const ink = solve(ground);
    return { ink, worst: Math.min(...grounds.map((other) => contrastRatio(ink, other))) };
  });
  const holding = inks.filter(({ worst }) => worst >= min).sort((a, b) => a.worst - b.worst);
  return (holding[0] ?? inks.sort((a, b) => b.worst - a.worst)[0])?.ink ?? '';
}

/** A layer that shows that the pointer is on a control. */
export interface Veil {
  /** The ground as the layer makes it. */
  veil: string;
  over: string;
  alpha: number;
}

const veils = new Map<string, Veil>();

/** The lightest layer that stands out from the ground, and with `pill` also from a pill on it. */
export function veilStep(ground: string, palette: ThemePalette, pill = true): Veil {
  const key = `${ground}|${palette.white}|${palette.light}|${pill}`;
  const known = veils.get(key);
  if (known) return known;
  const step = findVeil(ground, palette, pill);
  veils.set(key, step);
  return step;
}

function findVeil(ground: string, palette: ThemePalette, pill: boolean): Veil {
  const pillAlpha = by(palette, PILL_ALPHA);
  const resting = pill ? [ground, srgbOver(palette.white, pillAlpha, ground)] : [ground];
  const shades = (veil: string) => [veil, srgbOver('#000000', TIP_SHADOW, veil)];
  const first = (over: string, from: number): Veil | undefined => {
    for (let n = from; n <= 100; n++) {
      const veil = srgbOver(over, n / 100, ground);
      const clear = shades(veil).every((shade) => resting.every((rest) => contrastRatio(shade, rest) >= VEIL_STEP));
      if (clear) return { veil, over, alpha: n / 100 };
    }
  };
  const inked = first(palette.white, pill ? Math.round(pillAlpha * 100) : 1);
  // Ink under ink may leave too little between the layer and what is written on it.
  if (inked && shades(inked.veil).every((shade) => contrastRatio(palette.white, shade) >= WASH_AIM.text)) return inked;
  const away = palette.light ? '#ffffff' : '#000000';
  return first(away, 1) ?? { veil: srgbOver(away, 0.5, ground), over: away, alpha: 0.5 };
}

export const veilOver = (ground: string, palette: ThemePalette, pill = true): string =>
  veilStep(ground, palette, pill).veil;
