import type { CatalogKey } from '../../../../../i18n/translate';
import type { Emotion } from '../../../../../shared/pet/look';

/** The pet's words beside the chain of the day, and the place where it floats. */

export function companionLineKey(ratio: number, discovered: boolean, canFinish = false): CatalogKey {
  if (discovered) return 'constellation.companion.discovered';
  if (canFinish) return 'constellation.companion.canFinish';
  const step = Math.min(9, Math.max(0, Math.floor(ratio * 10) || 0));
  return `constellation.companion.step${step as 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9}`;
}

export function companionFace(ratio: number, discovered: boolean): Emotion | undefined {
  if (discovered) return 'delighted';
  return ratio >= 0.8 ? 'excited' : undefined;
}

export const COMPANION_PET = 88;
const HALF = COMPANION_PET / 2;
const BUBBLE_GAP = 6;

/** In pixels from the top of the chain. */
export interface ChainSpace {
  /** The middles of the first and the last row. */
  firstY: number;
  lastY: number;
  /** The part in sight: of the chain, and as a whole. */
  visTop: number;
  visBottom: number;
  bandTop: number;
  bandBottom: number;
  /** The height of the bubble as it is now, and as it is when narrow. */
  bubbleH: number;
  narrowH: number;
}

export interface CompanionPlace {
  /** The middle of the pet. */
  top: number;
  bubbleAbove: boolean;
  bubbleShown: boolean;
  /** Lower, for little room. */
  bubbleWide: boolean;
}

/** Beside the part of the chain that is seen, with room for the bubble above or below. */
export function placeCompanion(space: ChainSpace): CompanionPlace {
  const { firstY, lastY, visTop, visBottom, bandTop, bandBottom, bubbleH, narrowH } = space;
  const band = bandBottom - bandTop;
  const beside = Math.min(Math.max((visTop + visBottom) / 2, firstY), lastY);
  const need = HALF + BUBBLE_GAP + bubbleH;
  const bubbleWide = narrowH > 0 && band < HALF + BUBBLE_GAP + narrowH + HALF;
  const isTight = beside - bandTop < need && bandBottom - beside < need;
  const bubbleAbove = beside - bandTop >= need || (isTight && bandTop + need <= bandBottom - HALF);
  const bubbleShown = band >= need + HALF;
  const low = bandTop + (bubbleShown && bubbleAbove ? need : HALF);
  const high = bandBottom - (bubbleShown && !bubbleAbove ? need : HALF);
  const top = high > low ? Math.min(Math.max(beside, low), high) : (bandTop + bandBottom) / 2;
  return { top, bubbleAbove, bubbleShown, bubbleWide };
}
