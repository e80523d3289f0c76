import { flushSync } from 'react-dom';
import { backEntry, newestIn, runBack, runBackHandler } from './backStack';
import { holdDialogFocus, keepTabInside, tryFocus } from './dialogFocus';
import { inDialog, type OpenDialog, topmost, underSheet } from './openDialogs';

type Step = { kind: 'held' } | { kind: 'page' } | { kind: 'dialog'; id: number; dialog: OpenDialog };

/** Whose turn it is to go back. */
function backStep(): Step {
  const dialog = topmost();
  if (!dialog) return { kind: 'page' };
  // Also in a dialog that must be answered a menu closes.
  const id = newestIn(dialog.seq)?.id ?? dialog.backId;
  if (id === null) return { kind: 'held' };
  if (underSheet(dialog)) return { kind: 'page' };
  return { kind: 'dialog', id, dialog };
}

/** Closes a dialog or a layer in it at once, so that where the focus goes is decided with the layer gone. */
function stepIn(id: number, { backId, panel }: OpenDialog, opener = backEntry(id)?.opener): boolean {
  const ran = flushSync(() => runBackHandler(id));
  // A dialog gives the focus back when it is removed, which may have happened meanwhile.
  if (id === backId) return ran;
  if (!ran || !opener || !panel?.contains(opener) || !tryFocus(opener)) holdDialogFocus();
  return ran;
}

/** One step back for the whole page; answers whether there was one. */
export function backOneStep(): boolean {
  const step = backStep();
  if (step.kind === 'held') return false;
  if (step.kind === 'dialog') return stepIn(step.id, step.dialog);
  const ran = runBack();
  holdDialogFocus();
  return ran;
}

/**
 * For the key listener of a menu on a page: whether this Escape is its own. It is then marked as handled, and no dialog
 * takes it too.
 */
export function pageMenuTakesEscape(event: KeyboardEvent): boolean {
  if (event.key !== 'Escape' || inDialog(document.activeElement)) return false;
  event.preventDefault();
  return true;
}

function onEscapeKey(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.isComposing) return;
  const step = backStep();
  if (step.kind !== 'dialog') return;
  const opener = backEntry(step.id)?.opener;
  // Everyone else who hears of this press may want it.
  setTimeout(() => event.defaultPrevented || stepIn(step.id, step.dialog, opener));
}

let listening = false;

/** From the first dialog on, for the life of the page. */
export function listenForKeys(): void {
  if (listening) return;
  listening = true;
  window.addEventListener('keydown', onEscapeKey, true);
  window.addEventListener('keydown', keepTabInside);
}
