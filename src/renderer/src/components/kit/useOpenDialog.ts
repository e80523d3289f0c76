import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useTovrin } from '../../store/index';
import { pushBackHandler, removeBackHandler } from './backStack';
import { listenForKeys } from './backStep';
import { useComes, useSettling } from './byItself';
import { focusInto, returnFocus } from './dialogFocus';
import { addDialog, describeDialog, type OpenDialog, topmost, underSheet } from './openDialogs';

interface Parts {
  /** Covers the page. */
  layer: RefObject<HTMLElement | null>;
  /** The part of it with its text and controls. */
  panel: RefObject<HTMLElement | null>;
  z: number;
  /** The first focus goes to a control, and not to the panel. */
  controls: boolean;
  /** The action of Escape and a step back. Without it they do nothing, and nothing beneath goes back either. */
  onBack: (() => void) | undefined;
}

/** Makes what is drawn a dialog: keys, steps back and the focus are its own, and where the focus was it goes again. */
export function useOpenDialog({ layer, panel, z, controls, onBack }: Parts): OpenDialog {
  const [dialog] = useState(describeDialog);
  const latest = useRef(onBack);
  latest.current = onBack;
  const comes = useComes();
  useLayoutEffect(() => {
    dialog.z = z;
    dialog.controls = controls && !comes;
  });
  useLayoutEffect(() => {
    if (!layer.current || !panel.current) return;
    listenForKeys();
    dialog.panel = panel.current;
    dialog.backId = latest.current ? pushBackHandler(() => latest.current?.()) : null;
    const remove = addDialog(dialog);
    const { activeElement } = document;
    // One that opens by itself beneath a sheet is not seen yet: it gets the keyboard when that is gone.
    const waits = activeElement?.closest('[data-sheet] [aria-modal="true"]') && underSheet(dialog);
    if (topmost() === dialog && !panel.current.contains(activeElement) && !waits) focusInto(dialog);
    return () => {
      remove();
      if (dialog.backId !== null) removeBackHandler(dialog.backId);
    };
  }, [dialog, layer, panel]);
  useSettling(layer, comes);
  // Sheets that would rise by themselves wait.
  useLayoutEffect(() => useTovrin.getState().pushDialog(), []);
  // Only now is the panel gone from the document, and the focus with it.
  useEffect(() => () => returnFocus(dialog), [dialog]);
  return dialog;
}
