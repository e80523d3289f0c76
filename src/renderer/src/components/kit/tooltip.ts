import { listeners } from '../../../../lib/listeners';

export interface TooltipPlacement {
  left: number;
  top: number;
  transform: string;
}

/** Above and to the right of the pointer, turned round where the window would end. */
export function tooltipPlacement(x: number, y: number): TooltipPlacement {
  const toLeft = x > window.innerWidth - 310;
  const below = y < 96;
  return {
    left: toLeft ? x - 4 : x + 4,
    top: below ? y + 4 : y - 4,
    transform: `translate(${toLeft ? '-100%' : '0'}, ${below ? '0' : '-100%'})`,
  };
}

const MARGIN = 4;

/** How far a stretch must move to lie in the window; its start counts more than its end. */
const correction = (start: number, end: number, room: number): number => {
  if (start < MARGIN) return MARGIN - start;
  return Math.min(0, room - MARGIN - end);
};

/** Moves an element with a fixed position back into the window. */
export function keepInside(element: HTMLElement): void {
  const box = element.getBoundingClientRect();
  if (!box.width && !box.height) return;
  const { style } = element;
  style.left = `${(Number.parseFloat(style.left) || 0) + correction(box.left, box.right, window.innerWidth)}px`;
  style.top = `${(Number.parseFloat(style.top) || 0) + correction(box.top, box.bottom, window.innerHeight)}px`;
}

/** The tooltips that are open, the newest last: of those that lie in each other only that one shows. */
const open: string[] = [];
const changed = listeners();

export const subscribeTips = changed.add;
export const topTip = (): string | undefined => open.at(-1);

export function pushTip(id: string): void {
  if (!open.includes(id)) open.push(id);
  changed.call();
}

export function popTip(id: string): void {
  const at = open.indexOf(id);
  if (at < 0) return;
  open.splice(at, 1);
  changed.call();
}

/** Whether some of the element's text is cut off. */
export function isClipped(element: Element): boolean {
  if (element.scrollWidth > element.clientWidth + 1) return true;
  if (element.scrollHeight <= element.clientHeight + 1) return false;
  return getComputedStyle(element).webkitLineClamp !== 'none';
}
