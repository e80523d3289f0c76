import type { Bounds } from '../../bridge/window';
import { clamp } from '../../shared/read';
import type { Displays, ShellWindow } from '../../shell/contract';
import { areaUnder, cutPanel, leastOn, PANEL_DEFAULT, PANEL_MINIMUM } from './geometry';

/** Until then a window is still on its way: the user drags it on, or the system moves it between displays. */
const SETTLED_MS = 1000;

/**
 * How high one panel window is. Its own height is what the user gave it by hand. It takes that height, or what its display has
 * room for, whenever it comes to rest on a display of another height; what is done to it there stays.
 */
export interface PanelSize {
  /** The bounds with its own height. */
  own(): Bounds;
  /** As in a new installation, on the display that the window is on. */
  reset(): void;
}

/** `own` is the window's own height. */
export function createPanelSize(window: ShellWindow, displays: Displays, own: number): PanelSize {
  const area = () => areaUnder(window.bounds, displays.all(), displays.primary());
  const cut = (bounds: Bounds) => cutPanel(bounds, displays.all(), displays.primary());
  /** The height of the display that it was last fitted to. */
  let room = area().height;
  let last = window.bounds.height;
  let byHand = false;
  /** Where a low display has moved it from, and to. */
  let raised = { from: 0, to: Number.NaN };
  let settling: ReturnType<typeof setTimeout> | undefined;

  /** A tool that arranges windows is the user's hand too, but nobody tells of it. */
  function ownByNow(): number {
    const { height } = window.bounds;
    const most = area().height;
    const fitted = clamp(own, leastOn(displays.all(), PANEL_MINIMUM).height, most);
    return most === room && height !== fitted ? height : own;
  }

  function settle() {
    byHand = false;
    if (window.maximized || window.minimized || window.held) return;
    own = ownByNow();
    const now = window.bounds;
    const { y: top, height: most } = area();
    const { height } = cut({ ...now, height: own });
    // What the user has moved partly out of sight grows when it is back.
    if (most === room || (height > now.height && now.y + now.height > top + most)) return;
    room = most;
    if (height === now.height) return;
    const from = now.y === raised.to ? raised.from : now.y;
    raised = { from, to: clamp(from, top, top + most - height) };
    window.setBounds({ y: raised.to, height });
  }

  function settleSoon() {
    clearTimeout(settling);
    settling = setTimeout(settle, SETTLED_MS);
  }
  window.onUserResize(() => {
    byHand = true;
    settleSoon();
  });
  window.onBounds(() => {
    const { height } = window.bounds;
    if (byHand && height !== last) own = height;
    byHand = false;
    last = height;
    settleSoon();
  });
  window.onRestore(settleSoon);
  window.onUnmaximize(settleSoon);
  const end = displays.onChange(() => {
    window.setLimits(leastOn(displays.all(), PANEL_MINIMUM), null);
    // The system may fit a window to a display that is as before when this settles.
    room = 0;
    settleSoon();
  });
  window.onClosed(() => {
    clearTimeout(settling);
    end();
  });

  return {
    own: () => ({ ...window.bounds, height: ownByNow() }),
    reset() {
      window.setBounds(cut({ ...window.bounds, ...PANEL_DEFAULT }));
      window.center();
      own = PANEL_DEFAULT.height;
      // In the middle of which display, the system decides.
      room = 0;
    },
  };
}
