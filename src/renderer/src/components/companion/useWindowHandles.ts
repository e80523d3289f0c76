import { type PointerEvent, useRef } from 'react';
import type { Bounds } from '../../../../bridge/window';

type Gesture = (byX: number, byY: number, window: Bounds) => void;

/**
 * A handle by which the pointer holds a frameless window: `move` hears how far it has gone since, and where the window
 * was.
 */
function useHandle(move: Gesture) {
  const gesture = useRef(0);
  const start = useRef<{ x: number; y: number; window: Bounds } | null>(null);
  const release = () => {
    gesture.current++;
    start.current = null;
  };
  return {
    async onPointerDown(event: PointerEvent) {
      if (event.button !== 0) return;
      event.preventDefault();
      event.stopPropagation();
      event.currentTarget.setPointerCapture(event.pointerId);
      const mine = ++gesture.current;
      const { screenX: x, screenY: y } = event;
      const bounds = await window.api.window.getBounds();
      // The pointer may have let go, or pressed anew, before the core answered.
      if (mine === gesture.current) start.current = { x, y, window: bounds };
    },
    onPointerMove({ screenX, screenY }: PointerEvent) {
      const from = start.current;
      if (from) move(screenX - from.x, screenY - from.y, from.window);
    },
    onPointerUp: release,
    onPointerCancel: release,
  };
}

export const useWindowDrag = () => useHandle((byX, byY, { x, y }) => window.api.window.move(x + byX, y + byY));

/** For a grip in the lower left corner. */
export const useWindowResize = () =>
  useHandle((byX, byY, { height }) => {
    const size = height + (byY - byX) / 2;
    window.api.window.resize(size, size);
  });
