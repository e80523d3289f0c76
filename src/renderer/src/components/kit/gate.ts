import { type CSSProperties, type RefObject, useEffect, useLayoutEffect, useState } from 'react';
import { tryFocus } from './dialogFocus';
import { tabbables, topmost, underSheet } from './openDialogs';

/**
 * A page that must be answered before the program can be used. It covers the page and holds the keyboard, but leaves
 * the window's own buttons to both: nobody is locked into a window.
 */

const windowButtons = () => document.querySelector<HTMLElement>('[data-window-controls]');

/** How much of the title bar stays free at its right end, in whole pixels. */
const titleBandRight = (controlsLeft: number | undefined, windowWidth: number): number =>
  controlsLeft !== undefined && controlsLeft > 0 && controlsLeft < windowWidth
    ? Math.ceil(windowWidth - controlsLeft)
    : 0;

const MEASURE_MS = 250;
const CORNER = 14;

/** The cover's outline with a hole where the window's buttons are, unless something else lies over them. */
function outline(): string | undefined {
  const buttons = windowButtons();
  if (!buttons) return undefined;
  const { left, right, top, bottom, width } = buttons.getBoundingClientRect();
  const over = document
    .elementsFromPoint((left + right) / 2, (top + bottom) / 2)
    .find((element) => !element.closest('[data-gate]'));
  const free = titleBandRight(width > 0 && buttons.contains(over ?? null) ? left : undefined, innerWidth);
  if (free === 0) return undefined;
  // The buttons have the same space above and below as beside them.
  const space = innerWidth - right;
  const [from, to] = [top - space, bottom + space];
  const hole = `M${innerWidth} ${from}H${innerWidth - free}V${to - CORNER}a${CORNER} ${CORNER} 0 0 0 ${CORNER} ${CORNER}H${innerWidth}z`;
  return `path(evenodd, "M0 0H${innerWidth}V${innerHeight}H0z${hole}")`;
}

interface Stops {
  ring: readonly HTMLElement[];
  /** Where the keyboard is brought back to. */
  home: HTMLElement | undefined;
  /** Whether it may be there. */
  holds(element: Element): boolean;
  /** Another dialog lies over the gate, and has the keyboard. */
  raised: boolean;
}

const shownIn = (container: Element | null): HTMLElement[] =>
  container ? tabbables(container).filter((stop) => stop.checkVisibility({ visibilityProperty: true })) : [];

function stopsOf(gate: Element): Stops {
  const dialog = topmost();
  const over = dialog && dialog.panel !== gate && !underSheet(dialog) ? dialog.panel : null;
  const inside = shownIn(over ?? gate);
  const buttons = windowButtons();
  return {
    ring: [...inside, ...shownIn(buttons)],
    home: inside[0],
    holds: (element) => (over ?? gate).contains(element) || Boolean(buttons?.contains(element)),
    raised: over !== null,
  };
}

const focused = (): Element | null => {
  const { activeElement, body, documentElement } = document;
  return activeElement === body || activeElement === documentElement ? null : activeElement;
};

/** The stop after the focused one, or before it; round and round. */
function nextStop<Stop>(ring: readonly Stop[], current: Stop | null, back: boolean): Stop | undefined {
  const at = current === null ? -1 : ring.indexOf(current);
  if (at < 0) return ring.at(back ? -1 : 0);
  return ring[(at + (back ? -1 : 1) + ring.length) % ring.length];
}

/** Keeps the keyboard in the gate and on the window's buttons. Returns the function that lets it go. */
function holdGateKeys(gate: HTMLElement): () => void {
  const press = (event: KeyboardEvent) => {
    if (event.ctrlKey || event.altKey || event.metaKey || event.defaultPrevented) return;
    const { ring, home, holds, raised } = stopsOf(gate);
    const at = focused();
    const strayed = at !== null && !holds(at);
    if (event.key === 'Tab') tryFocus(nextStop(ring, strayed ? null : at, event.shiftKey));
    else if (event.key === 'Escape') {
      if (raised) return;
    } else if (strayed) tryFocus(home);
    else return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  const focus = (event: FocusEvent) => {
    const { target } = event;
    const { home, holds } = stopsOf(gate);
    if (!(target instanceof Element) || target === document.body || holds(target)) return;
    // A field that selects its text when it gets the keyboard would take it back, and so on without end.
    event.stopImmediatePropagation();
    tryFocus(home);
  };
  window.addEventListener('keydown', press, true);
  document.addEventListener('focusin', focus, true);
  return () => {
    window.removeEventListener('keydown', press, true);
    document.removeEventListener('focusin', focus, true);
  };
}

/**
 * Makes the panel of a sheet or dialog a gate while `active`. Answers what goes onto the element that covers the page, which
 * is marked `data-gate`.
 */
export function useGate(active: boolean, panel: RefObject<HTMLElement | null>): CSSProperties | undefined {
  const [clipPath, setClipPath] = useState<string>();
  useEffect(() => (active && panel.current ? holdGateKeys(panel.current) : undefined), [active, panel]);
  // Banners come and go, and move the title bar.
  useLayoutEffect(() => {
    if (!active) return;
    const measure = () => setClipPath(outline());
    measure();
    const timer = setInterval(measure, MEASURE_MS);
    window.addEventListener('resize', measure);
    return () => {
      clearInterval(timer);
      window.removeEventListener('resize', measure);
    };
  }, [active]);
  return clipPath ? { clipPath } : undefined;
}
