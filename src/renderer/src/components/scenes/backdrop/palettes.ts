import { rgbToHsv } from '../../../../../lib/color/hsv';
import { parseHexRgb } from '../../../../../lib/color/rgb';

/** How the sky without a scene looks and moves; hues in degrees, saturation and lightness in percent. */
export interface BackdropPalette {
  glowH: number;
  glowS: number;
  glowL: number;
  glowA: number;
  particleH: number;
  particleS: number;
  particleL: number;
  particleA: number;
  lineH: number;
  lineS: number;
  lineL: number;
  lineA: number;
  lineWidth: number;
  /** In pixels for each sixtieth of a second. */
  speedMin: number;
  speedMax: number;
  /** How long the glow takes to swell and sink, in milliseconds. */
  pulseDuration: number;
  /** How strong the rings are that swell out of the middle, and the bubbles beside the stars. */
  ring: number;
  bubble: number;
}

export type BackdropState = 'idle' | 'focus' | 'break';

type Look = Omit<BackdropPalette, 'glowH' | 'particleH' | 'lineH'>;

const LOOKS: Record<BackdropState, Look> = {
  idle: {
    glowS: 42,
    glowL: 58,
    glowA: 0.45,
    particleS: 30,
    particleL: 75,
    particleA: 0.55,
    lineS: 22,
    lineL: 60,
    lineA: 0.22,
    lineWidth: 0.65,
    speedMin: 0.3,
    speedMax: 0.5,
    pulseDuration: 4000,
    ring: 0,
    bubble: 0,
  },
  focus: {
    glowS: 78,
    glowL: 55,
    glowA: 0.55,
    particleS: 75,
    particleL: 70,
    particleA: 0.85,
    lineS: 65,
    lineL: 60,
    lineA: 0.48,
    lineWidth: 1.1,
    speedMin: 0.8,
    speedMax: 1.2,
    pulseDuration: 2500,
    ring: 1,
    bubble: 0,
  },
  break: {
    glowS: 55,
    glowL: 65,
    glowA: 0.42,
    particleS: 50,
    particleL: 75,
    particleA: 0.6,
    lineS: 40,
    lineL: 65,
    lineA: 0.2,
    lineWidth: 0.55,
    speedMin: 0.2,
    speedMax: 0.35,
    pulseDuration: 5500,
    ring: 0,
    bubble: 1,
  },
};

/** 0 for a grey, and for what is no colour. */
function hue(color: string): number {
  const rgb = parseHexRgb(color.trim());
  return rgb ? rgbToHsv(...rgb)[0] : 0;
}

const inHue = (of: number, look: Look): BackdropPalette => ({ ...look, glowH: of, particleH: of, lineH: of });

export const buildPalettes = (accent: string, focus: string, rest: string): Record<BackdropState, BackdropPalette> => ({
  idle: inHue(hue(accent), LOOKS.idle),
  focus: inHue(hue(focus), LOOKS.focus),
  break: inHue(hue(rest), LOOKS.break),
});

export function lerpPalette(from: BackdropPalette, to: BackdropPalette, t: number): BackdropPalette {
  const fields = Object.keys(from) as (keyof BackdropPalette)[];
  return Object.fromEntries(
    fields.map((name) => [name, from[name] + (to[name] - from[name]) * t]),
  ) as unknown as BackdropPalette;
}

export const hsla = (h: number, s: number, l: number, a: number): string =>
  `hsl(${h.toFixed(1)} ${s.toFixed(1)}% ${l.toFixed(1)}% / ${a.toFixed(3)})`;
