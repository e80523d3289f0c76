import { hslOf } from './colorMath';
import { BLOB_COLORS, type BlobColor } from './colors';

/** The colours that pickers offer. */

/** Every colour of the pet by the one that stands for it. */
export const PET_COLORS: readonly { id: string; hex: string }[] = BLOB_COLORS.map(({ id, scheme }) => ({
  id,
  hex: scheme.glow,
}));

/** Where the rainbow begins, so that pinks and reds come first and purples last. */
const SEAM = 320;
const GREY_BELOW = 0.25;

/** Orders two colours as in a rainbow, greys behind it from light to dark. */
function rainbowCmp(a: string, b: string): number {
  const [one, two] = [hslOf(a), hslOf(b)];
  const [grey, otherGrey] = [one.s < GREY_BELOW, two.s < GREY_BELOW];
  if (grey !== otherGrey) return grey ? 1 : -1;
  if (grey) return two.l - one.l;
  const fromSeam = (hue: number) => (hue - SEAM + 360) % 360;
  return fromSeam(one.h) - fromSeam(two.h) || one.l - two.l;
}

export const BLOB_COLORS_SORTED: readonly BlobColor[] = [...BLOB_COLORS].sort((a, b) =>
  rainbowCmp(a.scheme.glow, b.scheme.glow),
);

/** For the hat and the glasses of the plus skin. */
export const ACCESSORY_COLORS: readonly string[] = [
  '#f5c518',
  '#ffffff',
  '#1f2937',
  '#ef4444',
  '#3b82f6',
  '#22c55e',
  '#ec4899',
  '#a855f7',
  '#fb923c',
  '#22d3ee',
  '#8b5cf6',
  '#b06a43',
  '#fb6f92',
  '#64748b',
  '#10b981',
];
