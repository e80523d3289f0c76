import { useEffect } from 'react';

/** By then what a click has moved is at rest, and the user sees what the next one meets. */
const MOVING_MS = 300;

const CONTROLS = 'button, input, textarea, a, li, [role="dialog"]';

/** What takes the click; the field of a label is meant with it. */
function controlAt(target: EventTarget | null): Element | null {
  if (!(target instanceof Element)) return null;
  return target.closest('label')?.control ?? target.closest(CONTROLS);
}

/**
 * A double click is meant for what was there at first. When that has moved on, or something has opened over it, the second
 * click does nothing: it would tick off the next task too. Once per page.
 */
export function useDoubleClicks(): void {
  useEffect(() => {
    let last: { control: Element | null; at: number } = { control: null, at: 0 };
    const click = (event: MouseEvent) => {
      // What keys and labels press by themselves.
      if (event.detail === 0 || !event.isTrusted) return;
      const control = controlAt(event.target);
      if (event.detail > 1 && control !== last.control && event.timeStamp - last.at < MOVING_MS) {
        event.preventDefault();
        event.stopImmediatePropagation();
      } else last = { control, at: event.timeStamp };
    };
    window.addEventListener('click', click, true);
    return () => window.removeEventListener('click', click, true);
  }, []);
}
