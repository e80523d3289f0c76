import {
  by,
  holdOn,
  mutedOn,
  ownInkOn,
  PILL_ALPHA,
  strokeOn,
  type ThemePalette,
  TIP_SHADOW,
  veilOver,
  veilStep,
  WASH_AIM,
} from './ink';
import { washInto } from './oklab';
import { alphaHex, contrastRatio, parseHexRgb, srgbOver, toHex } from './rgb';

/**
 * Rows in a colour of the user's own. The ground takes some of the colour; everything on it gets an ink that can still
 * be read there, in every theme. Rows ask at every drawing: a colour that was solved once is only looked up.
 */

/** The row at rest, and with the pointer on it. */
export type RowGrounds = readonly [resting: string, lifted: string];

export interface WashStyle {
  backgroundColor: string;
  '--wash-ink': string;
  '--wash-stroke': string;
  '--wash-ink-pill': string;
  '--wash-stroke-pill': string;
  '--wash-veil': string;
  '--wash-ink-veil': string;
  '--wash-stroke-veil': string;
  '--wash-accent-stroke': string;
}

const ENTITY_WASH_ALPHA = { light: 0.28, dark: 0.26 };
const ROW_ALPHA = { light: 0.09, dark: 0.05 };
const HOVER_LIFT = { light: 0.14, dark: 0.05 };

const hundredths = (value: number) => Math.round(value * 100) / 100;

/** The ground of a row without a colour. */
export const rowBase = (palette: ThemePalette): string =>
  srgbOver(palette.white, by(palette, ROW_ALPHA), palette.canvas);

const lifted = (ground: string, palette: ThemePalette): RowGrounds => [
  ground,
  srgbOver('#ffffff', by(palette, HOVER_LIFT), ground),
];

const pillsOn = (grounds: readonly string[], palette: ThemePalette): string[] =>
  grounds.map((ground) => srgbOver(palette.white, by(palette, PILL_ALPHA), ground));

/** Whether the theme's ink can be read in a pill on that row. */
const titleCarriesPill = (wash: string, palette: ThemePalette): boolean =>
  pillsOn(lifted(wash, palette), palette).every((pill) => contrastRatio(palette.white, pill) >= WASH_AIM.text);

/** The row's ground: as much of the colour as its title bears. */
function entityWash(color: string | undefined, palette: ThemePalette): string | undefined {
  if (!color) return undefined;
  const base = rowBase(palette);
  let alpha = by(palette, ENTITY_WASH_ALPHA);
  let wash = washInto(color, base, alpha);
  while (alpha > 0 && !titleCarriesPill(wash, palette)) {
    alpha = hundredths(alpha - 0.01);
    wash = washInto(color, base, alpha);
  }
  return wash;
}

/** The grounds that chips and signs in a row are solved for; of a plain row without a colour. */
export const rowGrounds = (color: string | undefined, palette: ThemePalette): RowGrounds =>
  lifted(entityWash(color, palette) ?? rowBase(palette), palette);

/** The ground and the inks of a row in that colour, as its inline style. */
export function washStyle(color: string | undefined, palette: ThemePalette): WashStyle | undefined {
  const ground = entityWash(color, palette);
  if (!ground) return undefined;
  const grounds = lifted(ground, palette);
  const pills = pillsOn(grounds, palette);
  const veil = veilOver(grounds[1], palette);
  const veils = palette.light ? [veil, srgbOver('#000000', TIP_SHADOW, veil)] : [veil];
  const text = (on: readonly string[]) => holdOn(on, (one) => mutedOn(one, palette, WASH_AIM.text), WASH_AIM.text);
  const glyph = (on: readonly string[]) => holdOn(on, (one) => strokeOn(one, palette, WASH_AIM.glyph), WASH_AIM.glyph);
  return {
    backgroundColor: ground,
    '--wash-ink': text(grounds),
    '--wash-stroke': glyph(grounds),
    '--wash-ink-pill': text(pills),
    '--wash-stroke-pill': glyph(pills),
    '--wash-veil': veil,
    '--wash-ink-veil': text(veils),
    '--wash-stroke-veil': glyph(veils),
    '--wash-accent-stroke': ownInkOn(palette.accent, grounds, palette, WASH_AIM.glyph),
  };
}

export interface ChipColors {
  tint: string;
  /** The layer that the pointer lays over the chip. */
  hover: string;
  /** The chip's look under the pointer. */
  hoverOn: string;
  ink: string;
}

/** A chip in its own colour on those grounds: as much tint, up to `alpha`, as leaves its ink legible. */
export function chipOn(
  color: string,
  ink: string,
  alpha: number,
  grounds: readonly string[],
  palette: ThemePalette,
): ChipColors {
  const rgb = parseHexRgb(color);
  for (let strength = rgb ? alpha : 0; ; strength = Math.max(0, hundredths(strength - 0.01))) {
    // As much as eight bits of alpha can show.
    const shown = Math.round(strength * 255) / 255;
    const rest = grounds.map((ground) => srgbOver(color, shown, ground));
    const { veil, over, alpha: veilAlpha } = veilStep(rest.at(-1) ?? '', palette, false);
    const solved = ownInkOn(ink, [...rest, veil], palette, WASH_AIM.text);
    if (strength > 0 && ![...rest, veil].every((ground) => contrastRatio(solved, ground) >= WASH_AIM.text)) continue;
    return {
      tint: rgb ? toHex(rgb) + alphaHex(strength) : 'transparent',
      hover: `rgb(${(parseHexRgb(over) ?? [0, 0, 0]).join(' ')} / ${veilAlpha})`,
      hoverOn: veil,
      ink: solved,
    };
  }
}
