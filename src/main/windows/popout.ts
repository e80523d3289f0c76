import type { PopoutView } from '../../bridge/window';
import type { ShellWindow, Size } from '../../shell/contract';
import { companionMaximum, companionMinimum, companionSizeFor, isPopoutView, px } from './geometry';

const GROW_MS = 200;
const FRAME_MS = 16;

/**
 * How one companion window is sized. Its shape follows the view that its page shows; a view that needs more room than
 * there is gets it, and when the page returns to the pet the window takes its earlier size, unless the user has
 * resized it meanwhile.
 */
export interface Popout {
  setView(view: unknown): void;
  /** Takes the shape of the view at this outer height. */
  resize(height: unknown): void;
  /** The size that the user gave the window. */
  ownSize(): Size;
  /** The window keeps its size from here on. */
  forget(): void;
}

export function createPopout(window: ShellWindow): Popout {
  let view: PopoutView = 'pet';
  let beforeGrowing: Size | undefined;
  let growth: { to: Size; timer?: ReturnType<typeof setTimeout> } | undefined;

  /** Where a running animation will end is the size that counts, not the moment's. */
  const size = (): Size => growth?.to ?? window.bounds;
  const limit = () => window.setLimits(companionMinimum(view), companionMaximum(view));

  function stop() {
    clearTimeout(growth?.timer);
    growth = undefined;
  }

  function animateTo(to: Size) {
    stop();
    const from = window.bounds;
    const start = performance.now();
    const current: NonNullable<typeof growth> = { to };
    growth = current;
    const step = () => {
      const passed = Math.min(1, (performance.now() - start) / GROW_MS);
      const eased = 1 - (1 - passed) ** 3;
      window.setBounds({
        width: Math.round(from.width + (to.width - from.width) * eased),
        height: Math.round(from.height + (to.height - from.height) * eased),
      });
      if (passed < 1 && !window.destroyed) current.timer = setTimeout(step, FRAME_MS);
      else growth = undefined;
    };
    step();
  }

  function growFrom({ width, height }: Size) {
    const least = companionMinimum(view);
    if (width >= least.width && height >= least.height) return;
    beforeGrowing ??= { width, height };
    animateTo({ width: Math.max(width, least.width), height: Math.max(height, least.height) });
  }

  function forget() {
    stop();
    beforeGrowing = undefined;
  }

  limit();
  window.onUserResize(forget);

  return {
    setView(next) {
      if (!isPopoutView(next) || next === view) return;
      // Read first: some systems put a window right as soon as its limits change.
      const before = size();
      view = next;
      limit();
      if (view !== 'pet') {
        growFrom(before);
      } else if (beforeGrowing) {
        animateTo(beforeGrowing);
        beforeGrowing = undefined;
      }
    },
    resize(height) {
      const wanted = px(height);
      if (wanted === undefined) return;
      forget();
      window.setBounds(companionSizeFor(wanted, view));
    },
    ownSize: () => beforeGrowing ?? size(),
    forget,
  };
}
