/*
 * Renders the toasts of the store through a portal into the body. A row asks for its own removal
 * by id: from its close button, after its action, or when its countdown animation ends, so no
 * timer runs here. While toasts are held, the rows are unmounted but nothing is removed from the
 * store, and a row that is mounted again starts its countdown anew.
 */
import { type CSSProperties, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useT } from '../../useT';
import { Button } from './Button';
import { useComes, useSettling } from './byItself';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { type Toast, useToastHold, useToastInset, useToasts } from './toasts';

/** All toasts of the page, above its bottom bars; the newest is the lowest. */
export function ToastHost() {
  // Selects a boolean, so a change of `held` from 1 to 2 does not render the host again.
  const held = useToastHold((state) => state.held > 0);
  const items = useToasts((state) => state.items);
  const remove = useToasts((state) => state.remove);
  // An inset of 60 gives a gap of 70px; without one the gap is 48px.
  const inset = useToastInset((state) => state.px);
  return createPortal(
    // The box is always there, so that screen readers hear of what comes into it.
    <div
      className="toasts"
      aria-live="polite"
      style={{ '--gap': inset > 0 ? `${inset + 10}px` : '48px' } as CSSProperties}
    >
      {!held && items.map((toast) => <ToastRow key={toast.id} {...toast} onDismiss={remove} />)}
    </div>,
    document.body,
  );
}

export function ToastRow({ id, message, type, action, onDismiss }: Toast & { onDismiss: (id: number) => void }) {
  const t = useT();
  const dismiss = () => onDismiss(id);
  const row = useRef<HTMLDivElement>(null);
  useSettling(row, useComes(true));
  return (
    <div ref={row} className={`toast toast-${type}`}>
      <Icon name={type} size={18} />
      <p>{message}</p>
      {action && (
        <Button
          size="sm"
          onClick={() => {
            // Runs before the dismissal: if it throws, the row stays until it is closed or its
            // countdown ends.
            action.onClick();
            dismiss();
          }}
        >
          {action.label}
        </Button>
      )}
      <IconButton label={t('common.dismiss')} onClick={dismiss}>
        <Icon name="close" size={14} />
      </IconButton>
      <span className="countdown">
        <i onAnimationEnd={dismiss} />
      </span>
    </div>
  );
}
