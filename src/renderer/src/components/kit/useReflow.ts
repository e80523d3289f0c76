import { useLayoutEffect } from 'react';
import { EASE_OUT, reducedMotion } from './motion';
import { type Rows, useRows } from './rows';

const GLIDE_MS = 300;

interface Place {
  left: number;
  top: number;
}

/** Of those that the browser has laid out: to ask for the others would have it do so for all of a long list. */
const placesOf = ({ elements }: Rows): Map<string, Place> =>
  new Map(
    [...elements]
      .filter(([, row]) => row.checkVisibility({ contentVisibilityAuto: true }))
      .map(([id, { offsetLeft, offsetTop }]) => [id, { left: offsetLeft, top: offsetTop }]),
  );

/**
 * Rows that have moved glide to their new place. A list that only moves as a whole, or makes room for a new row, does
 * not. `crossList`: rows may go to another list, so that only all of them together count as a list that moves as a whole.
 * Returns the `ref` of each row, by its id.
 */
export function useReflow(dragging = false, crossList = false): Rows['register'] {
  const rows = useRows();
  useGlide(rows, () => !dragging, crossList);
  return rows.register;
}

export function useGlide(rows: Rows, glides: () => boolean, crossList = false): void {
  // Looked up while the page still is as it was, not remembered: a part that unfolds between two drawings moves rows
  // too.
  const before = placesOf(rows);
  const { size } = rows.elements;
  useLayoutEffect(() => {
    if (reducedMotion() || !glides()) return;
    const after = placesOf(rows);
    const moved = [...after].flatMap(([id, place]) => {
      const was = before.get(id);
      const by = was && { x: was.left - place.left, y: was.top - place.top };
      return by && Math.max(Math.abs(by.x), Math.abs(by.y)) >= 1 ? { id, by } : [];
    });
    const first = moved[0]?.by;
    if (!first) return;
    const together = moved.every(({ by }) => Math.abs(by.x - first.x) <= 1 && Math.abs(by.y - first.y) <= 1);
    const whole = together && (!crossList || moved.length === after.size);
    if (whole && rows.elements.size >= size) return;
    const ways = moved.flatMap(({ id, by }) => {
      const row = rows.elements.get(id);
      return row && isSeen(row, by.y) ? { row, by } : [];
    });
    // Nobody can aim at a row that is on its way.
    for (const { row, by } of ways) glide(row, by, GLIDE_MS, { pointerEvents: 'none' });
  });
}

/** Whether any of its way lies in the window: of a long list, few rows have to be moved. */
function isSeen(row: HTMLElement, from: number): boolean {
  const { top, bottom } = row.getBoundingClientRect();
  return Math.max(bottom, bottom + from) > 0 && Math.min(top, top + from) < window.innerHeight;
}

/** Plays the way from an earlier place. Added to a way that is still being played, so that no row ever jumps. */
export function glide(row: HTMLElement, { x, y }: { x: number; y: number }, duration = GLIDE_MS, as: Keyframe = {}) {
  const from = { transform: `translate(${x}px, ${y}px)`, ...as };
  row.animate([from, { transform: 'translate(0, 0)', ...as }], { duration, easing: EASE_OUT, composite: 'add' });
}
