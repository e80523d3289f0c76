import { isControl, type OpenDialog, tabbables, topmost, underSheet } from './openDialogs';

/** Something takes the focus away later than the step that closed it: a fading menu, a window that comes forward. */
const HOLD_AGAIN_MS = 450;

export const nothingFocused = () => !document.activeElement || document.activeElement === document.body;

export function tryFocus(element: Element | null | undefined): boolean {
  if (!(element instanceof HTMLElement || element instanceof SVGElement)) return false;
  if (!element.isConnected || element === document.body) return false;
  element.focus({ preventScroll: true });
  return document.activeElement === element;
}

export function focusInto({ panel, controls }: OpenDialog): void {
  if (!panel?.isConnected) return;
  const wanted = controls ? [panel.querySelector('[data-dialog-close]'), ...tabbables(panel)] : [];
  if (!wanted.some(tryFocus)) tryFocus(panel);
}

function hold(): void {
  const dialog = nothingFocused() && topmost();
  if (dialog) focusInto(dialog);
}

/** For code that may have taken the focus away from a dialog. */
export function holdDialogFocus(): void {
  hold();
  setTimeout(hold, HOLD_AGAIN_MS);
}

/** The nearest control: the element, what is in it, and so on outwards. */
function controlAt(element: Element | null | undefined): boolean {
  for (let at = element; at && at !== document.body && at !== document.documentElement; at = at.parentElement) {
    if ((isControl(at) && tryFocus(at)) || tabbables(at).some(tryFocus)) return true;
  }
  return false;
}

/** Where the user was before the dialog, or as near to it as still exists. */
export function returnFocus(removed: OpenDialog): void {
  if (!nothingFocused()) return;
  const top = topmost();
  let first = removed;
  for (let dialog: OpenDialog | null = removed; dialog; dialog = dialog.parent) {
    first = dialog;
    if ((!top || top.panel?.contains(dialog.opener)) && tryFocus(dialog.opener)) return;
  }
  if (top) focusInto(top);
  else if (first.opener && first.opener !== document.body) {
    const { x, y } = first.origin;
    controlAt(first.openerPath.find((element) => element.isConnected)) || controlAt(document.elementFromPoint(x, y));
  }
}

/**
 * Tab goes round in the topmost dialog. Controls that a dialog draws outside its panel follow it in the document, and
 * may go on.
 */
export function keepTabInside(event: KeyboardEvent): void {
  if (event.key !== 'Tab' || event.defaultPrevented) return;
  const dialog = topmost();
  const panel = dialog?.panel;
  const focused = document.activeElement;
  if (!panel || !focused || underSheet(dialog)) return;
  const onward = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
  const stops = tabbables(panel).filter((stop) => stop.checkVisibility() && !stop.closest('[inert]'));
  const goesOn = panel.contains(focused)
    ? stops.some((stop) => focused.compareDocumentPosition(stop) & onward)
    : panel.compareDocumentPosition(focused) & Node.DOCUMENT_POSITION_FOLLOWING;
  if (goesOn) return;
  event.preventDefault();
  (event.shiftKey ? stops.toReversed() : stops).some(tryFocus);
}
