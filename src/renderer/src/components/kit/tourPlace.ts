import { clamp } from '../../../../shared/read';
import type { Box } from './useTarget';

const CARD_WIDTH = 290;
/** To every edge of the window. */
const MARGIN = 12;
/** To what the card points at; there is room for its arrow. */
const GAP = 14;
/** So far the arrow stays away from the corners. */
const CORNER = 16;

interface Room {
  target: Box | null;
  /** Of the window. */
  width: number;
  height: number;
  cardHeight: number;
}

/** Below what it points at, or above it where there is no room. The arrow is at the same place of the card's edge. */
export function placeCard({ target, width: vw, height: vh, cardHeight }: Room) {
  const width = Math.min(CARD_WIDTH, vw - 2 * MARGIN);
  const within = (value: number, length: number, room: number) =>
    clamp(value, MARGIN, Math.max(MARGIN, room - MARGIN - length));
  if (!target) {
    return { side: '', style: { width, left: (vw - width) / 2, top: within((vh - cardHeight) / 2, cardHeight, vh) } };
  }
  const middle = target.left + target.width / 2;
  const left = within(middle - width / 2, width, vw);
  const bottom = target.top + target.height;
  const isBelow = bottom + GAP + cardHeight + MARGIN <= vh;
  const top = within(isBelow ? bottom + GAP : target.top - GAP - cardHeight, cardHeight, vh);
  const arrow = clamp(middle - left, CORNER, width - CORNER);
  return { side: isBelow ? 'is-below' : 'is-above', style: { width, left, top, '--arrow': `${arrow}px` } };
}
