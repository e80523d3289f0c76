import { type PointerEvent, useRef } from 'react';

/** Moves the frameless window with the pointer that holds the element. */
export function useWindowDrag() {
  const gesture = useRef(0);
  const start = useRef<{ x: number; y: number } | null>(null);
  return {
    async onPointerDown(event: PointerEvent) {
      if (event.button !== 0) return;
      event.preventDefault();
      event.currentTarget.setPointerCapture(event.pointerId);
      const mine = ++gesture.current;
      const { screenX, screenY } = event;
      const { x, y } = await window.api.window.getBounds();
      // The pointer may have let go, or pressed anew, before the core answered.
      if (mine === gesture.current) start.current = { x: x - screenX, y: y - screenY };
    },
    onPointerMove({ screenX, screenY }: PointerEvent) {
      if (start.current) window.api.window.move(start.current.x + screenX, start.current.y + screenY);
    },
    onPointerUp() {
      gesture.current++;
      start.current = null;
    },
  };
}
