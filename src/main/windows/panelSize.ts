import type { Bounds } from '../../bridge/window';
import type { Displays, ShellWindow } from '../../shell/contract';
import { cutPanel, leastOn, PANEL_DEFAULT, PANEL_MINIMUM } from './geometry';

/** While displays come and go, and a window comes back, the system still moves it. */
const SETTLED_MS = 1000;

/**
 * How high one panel window is. A display that is lower than the panel cuts it; what the user gave it is kept, and is back on
 * the next display that holds it.
 */
export interface PanelSize {
  /** The bounds without what a display has cut. */
  own(): Bounds;
  /** As in a new installation, on the display that the window is on. */
  reset(): void;
}

/** `height` is that of the window on a display that holds it. */
export function createPanelSize(window: ShellWindow, displays: Displays, height: number): PanelSize {
  let given = window.bounds;
  let wanted: Bounds = { ...given, height };
  let settling: ReturnType<typeof setTimeout> | undefined;

  /** A side that is no longer as it was given is the user's choice. */
  function own(): Bounds {
    const now = window.bounds;
    const side = (name: 'y' | 'height') => (now[name] === given[name] ? wanted[name] : now[name]);
    return { ...now, y: side('y'), height: side('height') };
  }

  const cut = (bounds: Bounds) => cutPanel(bounds, displays.all(), displays.primary());

  function fit() {
    window.setLimits(leastOn(displays.all(), PANEL_MINIMUM), null);
    if (window.maximized || window.minimized) return;
    wanted = own();
    const { y, height } = cut(wanted);
    if (y !== window.bounds.y || height !== window.bounds.height) window.setBounds({ y, height });
    given = window.bounds;
  }

  function fitSoon() {
    clearTimeout(settling);
    settling = setTimeout(fit, SETTLED_MS);
  }
  window.onRestore(fitSoon);
  window.onUnmaximize(fitSoon);
  const end = displays.onChange(fitSoon);
  window.onClosed(() => {
    clearTimeout(settling);
    end();
  });

  return {
    own,
    reset() {
      window.setBounds(cut({ ...window.bounds, ...PANEL_DEFAULT }));
      window.center();
      given = window.bounds;
      wanted = { ...given, height: PANEL_DEFAULT.height };
    },
  };
}
