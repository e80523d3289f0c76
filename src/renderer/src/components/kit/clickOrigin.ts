import { useEffect } from 'react';

export interface Point {
  x: number;
  y: number;
}

/** Where the next dialog grows from: the last press, or the middle of what the keyboard pressed. */
let origin: Point | null = null;

export const getClickOrigin = (): Point => origin ?? { x: window.innerWidth / 2, y: window.innerHeight / 2 };

/** For dialogs that open by themselves. */
export function centerClickOrigin(): void {
  origin = null;
}

const middleOf = ({ left, top, width, height }: DOMRect): Point => ({ x: left + width / 2, y: top + height / 2 });

/** Lets the dialog that a click opens grow from the whole element that handles it, when the keyboard made the click. */
export function noteKeyboardClick(event: { detail: number; currentTarget: EventTarget | null }): void {
  if (event.detail === 0 && event.currentTarget instanceof Element) {
    origin = middleOf(event.currentTarget.getBoundingClientRect());
  }
}

function noteClick({ detail, target }: MouseEvent): void {
  if (detail !== 0 || !(target instanceof Element)) return;
  const box = target.getBoundingClientRect();
  if (box.width || box.height) origin = middleOf(box);
}

function notePress({ clientX, clientY }: PointerEvent): void {
  origin = { x: clientX, y: clientY };
}

/** Once per page. */
export function useClickOrigin(): void {
  useEffect(() => {
    window.addEventListener('pointerdown', notePress, true);
    window.addEventListener('click', noteClick, true);
    return () => {
      window.removeEventListener('pointerdown', notePress, true);
      window.removeEventListener('click', noteClick, true);
    };
  }, []);
}

/** The point seen from the panel's top left corner. */
export const computeOrigin = (point: Point, panel: { left: number; top: number }): Point => ({
  x: point.x - panel.left,
  y: point.y - panel.top,
});
