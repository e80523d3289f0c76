import { type KeyboardEvent, type ReactNode, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { BackScope, useBackHandler } from './backHandler';
import { newestIn, runBackHandler } from './backStack';
import { ByItself, useSettling } from './byItself';
import { focusInto, returnFocus } from './dialogFocus';
import { useGate } from './gate';
import { describeDialog, openSheet, tabbables, topmost, underSheet } from './openDialogs';
import { onPressBeside, settles } from './presses';
import { RollMenu } from './RollMenu';
import { useHoldToasts, useSetToastInset } from './toasts';
import { useModalGuard } from './useModalGuard';

interface SheetProps {
  open: boolean;
  /** Its name for screen readers. */
  label: string;
  /**
   * The grab bar, Escape, a step back and a press on the dimmed page close it. Without this it must be answered: it holds
   * the step back and the keyboard, and leaves only the window's own buttons.
   */
  onClose?: () => void;
  /** The page stays bright, the keyboard stays where it is, and a press on something there closes the sheet too. */
  beside?: boolean;
  /** Toasts wait while it is open, or stand above it. */
  toasts?: 'wait' | 'above';
  /** The page is dimmed less, for what is only quick. */
  light?: boolean;
  /** Across its whole width, above the rest. */
  picture?: ReactNode;
  /** Still drawn while it rolls away: let it show what it showed. */
  children: ReactNode;
}

/** Rises from the bottom of the window with something quick, or something that must be said. */
export function Sheet(props: SheetProps) {
  const { open, label, onClose, beside = false, toasts = 'wait', light, picture, children } = props;
  const t = useT();
  const sheet = useRef<HTMLDivElement>(null);
  const comes = useContext(ByItself);
  const latest = useRef(onClose);
  latest.current = onClose;
  const [{ seq }] = useState(describeDialog);
  const close = () => settles(sheet.current) || latest.current?.();

  useSettling(sheet, open && comes);
  useLayoutEffect(() => (open ? useTovrin.getState().pushBottomSheet() : undefined), [open]);
  useModalGuard(open && !beside);
  useBackHandler(open, close);
  const cover = useGate(open && !onClose, sheet);
  useHoldToasts(open && toasts === 'wait');
  const setInset = useSetToastInset();
  useLayoutEffect(() => {
    const { current: box } = sheet;
    if (!open || toasts !== 'above' || !box) return;
    const measure = () => setInset(box.offsetHeight);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(box);
    return () => {
      observer.disconnect();
      setInset(0);
    };
  }, [open, toasts, setInset]);

  useEffect(() => {
    if (!open || beside) return;
    const before = describeDialog();
    focusInto({ ...before, panel: sheet.current, controls: !comes });
    return () => {
      // The element that had the keyboard gets it back, unless the user has gone elsewhere.
      if (sheet.current?.contains(document.activeElement)) (document.activeElement as HTMLElement).blur();
      returnFocus(before);
    };
  }, [open, beside, comes]);

  useEffect(() => {
    if (!open) return;
    const press = (event: globalThis.KeyboardEvent) => {
      if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return;
      const dialog = topmost();
      if (dialog && !underSheet(dialog)) return;
      // Of several sheets the one on top has the key.
      if (!openSheet()?.contains(sheet.current) || settles(sheet.current)) return;
      event.preventDefault();
      const inner = newestIn(seq);
      if (inner) runBackHandler(inner.id);
      else latest.current?.();
    };
    window.addEventListener('keydown', press);
    return () => window.removeEventListener('keydown', press);
  }, [open, seq]);

  useEffect(() => {
    if (!open || !beside) return;
    const isInside = (target: Node) => settles(sheet.current) || Boolean(sheet.current?.contains(target));
    return onPressBeside(isInside, () => latest.current?.());
  }, [open, beside]);

  /** Tab goes round in it. */
  const hold = (event: KeyboardEvent) => {
    if (event.key !== 'Tab' || beside || event.defaultPrevented) return;
    const stops = tabbables(event.currentTarget).filter((stop) => stop.checkVisibility() && !stop.closest('[inert]'));
    const last = event.shiftKey ? stops[0] : stops.at(-1);
    if (event.target !== last && event.target !== sheet.current) return;
    event.preventDefault();
    (event.shiftKey ? stops.at(-1) : stops[0])?.focus();
  };

  return createPortal(
    <BackScope value={seq}>
      {!beside && (
        // biome-ignore lint/a11y/noStaticElementInteractions: Escape is the key for what a press on the page does.
        // biome-ignore lint/a11y/useKeyWithClickEvents: see above.
        <div
          className={`sheet-scrim ${open ? 'is-open' : ''} ${light ? 'is-light' : ''}`}
          style={cover}
          data-gate={!onClose || undefined}
          data-ground
          onClick={open ? close : undefined}
        />
      )}
      <RollMenu open={open} origin="bottom" className="sheet-place" data-sheet data-collapse-ignore>
        <div
          ref={sheet}
          className="sheet"
          role="dialog"
          aria-modal={!beside}
          aria-label={label}
          tabIndex={-1}
          onKeyDown={hold}
        >
          {onClose && <button type="button" className="grab" aria-label={t('common.close')} onClick={onClose} />}
          {picture}
          <div className="sheet-column">{children}</div>
        </div>
      </RollMenu>
    </BackScope>,
    document.body,
  );
}
