import {
  type AnimationEvent,
  type CSSProperties,
  type MouseEvent,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { BackScope } from './backHandler';
import { CloseButton } from './CloseButton';
import { computeOrigin } from './clickOrigin';
import { useGate } from './gate';
import { DIALOG_Z, heightOf } from './openDialogs';
import { useModalGuard } from './useModalGuard';
import { useOpenDialog } from './useOpenDialog';

/** A fold whose end nobody reports is over by then. */
const FOLD_AT_MOST_MS = 400;

export interface OriginDialogProps {
  /** Called once, when the dialog has closed; its owner then stops drawing it. */
  onClose: () => void;
  /** Asked whenever something wants to close the dialog; `false` keeps it open. */
  beforeClose?: () => unknown;
  /** It lies in the element that it is drawn in, covers only that, and goes at once. That element must not scroll. */
  inside?: boolean;
  z?: number;
  /** Adds to the look of the panel: its width, its space. */
  className?: string;
  backdropClassName?: string;
  /** Places the panel in the window, in place of its middle. */
  wrapperClassName?: string;
  panelStyle?: CSSProperties;
  role?: 'dialog' | 'alertdialog';
  /** Stands at its head, beside the button that closes it. */
  title?: string;
  /** Its name where it has no such head. */
  ariaLabel?: string;
  dismissOnBackdrop?: boolean;
  /** Must be answered: no Escape and no step back closes it, and it goes at once. */
  growOnly?: boolean;
  /** It covers all but the window's own buttons, and holds the keyboard against everybody else. */
  gate?: boolean;
  /** The first focus goes to the panel, so that no stray key presses a button. */
  focusPanel?: boolean;
  /** A right click in it opens the system's menu and is no step back. */
  dataContextMenu?: boolean;
  /** Content that closes the dialog itself does so with `close`. */
  children?: ReactNode | ((close: () => void) => ReactNode);
}

/** A dialog that grows out of what was pressed, holds the focus, and folds away. */
export function OriginDialog({
  onClose,
  beforeClose,
  inside = false,
  z: ownZ,
  className = '',
  backdropClassName = inside ? 'scrim-deep' : 'scrim',
  wrapperClassName = 'dialog-place',
  panelStyle,
  role = 'dialog',
  title,
  ariaLabel = title,
  dismissOnBackdrop = true,
  growOnly = false,
  gate = false,
  focusPanel = false,
  dataContextMenu = false,
  children,
}: OriginDialogProps) {
  const layer = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const pressed = useRef<EventTarget | null>(null);
  const [folding, setFolding] = useState(false);
  const closed = useRef(false);
  const cover = useGate(gate, panel);
  useModalGuard();
  const host = useContext(BackScope);
  const z = ownZ ?? (inside ? heightOf(host) : DIALOG_Z);
  const latest = useRef({ onClose, beforeClose, goes: false });
  latest.current = { onClose, beforeClose, goes: growOnly || inside };

  const finish = useCallback(() => {
    if (closed.current) return;
    closed.current = true;
    latest.current.onClose();
  }, []);
  const close = useCallback(() => {
    if (closed.current || latest.current.beforeClose?.() === false) return;
    if (latest.current.goes) finish();
    else setFolding(true);
  }, [finish]);

  const controls = !growOnly && !focusPanel;
  const dialog = useOpenDialog({ layer, panel, z, controls, onBack: growOnly ? undefined : close });
  useLayoutEffect(() => {
    if (!panel.current) return;
    // Growing has begun: the panel is drawn smaller already, around its middle.
    const { left, top, width, height } = panel.current.getBoundingClientRect();
    const { offsetWidth, offsetHeight } = panel.current;
    const corner = { left: left + (width - offsetWidth) / 2, top: top + (height - offsetHeight) / 2 };
    const { x, y } = computeOrigin(dialog.origin, corner);
    panel.current.style.transformOrigin = `${x}px ${y}px`;
  }, [dialog]);
  useEffect(() => {
    if (!folding) return;
    const timer = setTimeout(finish, FOLD_AT_MOST_MS);
    return () => clearTimeout(timer);
  }, [folding, finish]);

  const onBackdrop = (target: EventTarget | null) =>
    target instanceof Node && layer.current?.contains(target) && !panel.current?.contains(target);
  const press = (event: MouseEvent) => {
    pressed.current = event.target;
    // The focus stays with what has to be answered. Elsewhere it may go: a field that loses it saves what was typed.
    if (!dismissOnBackdrop && onBackdrop(event.target)) event.preventDefault();
  };
  const click = (event: MouseEvent) => {
    // A click in here must not reach the component that drew the dialog.
    event.stopPropagation();
    // A press that began in the panel, say to select a text, may end outside.
    if (dismissOnBackdrop && onBackdrop(event.target) && (!pressed.current || onBackdrop(pressed.current))) close();
    pressed.current = null;
  };
  const animationEnd = ({ target, currentTarget, animationName }: AnimationEvent) => {
    if (target === currentTarget && animationName === 'dialog-fold') finish();
  };

  const drawn = (
    <BackScope value={dialog.seq}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: Escape is the key for what a click beside the panel does. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: see above. */}
      <div
        ref={layer}
        className={`dialog-layer ${inside ? 'is-inside' : ''} ${folding ? 'is-folding' : ''}`}
        style={{ zIndex: z, ...cover }}
        onMouseDown={press}
        onClick={click}
        data-dialog
        data-gate={gate || undefined}
        data-settles={folding || undefined}
        data-collapse-ignore
        data-context-menu={dataContextMenu || undefined}
      >
        <div className={`dialog-backdrop ${backdropClassName}`} />
        <div className={wrapperClassName}>
          {/* biome-ignore lint/a11y/useAriaPropsSupportedByRole: both roles support it. */}
          <div
            ref={panel}
            className={`dialog ${className}`}
            style={panelStyle}
            role={role}
            aria-modal="true"
            aria-label={ariaLabel}
            tabIndex={-1}
            onAnimationEnd={animationEnd}
          >
            {title !== undefined && (
              <header>
                <h2>{title}</h2>
                <CloseButton onClick={close} />
              </header>
            )}
            {typeof children === 'function' ? children(close) : children}
          </div>
        </div>
      </div>
    </BackScope>
  );
  return inside ? drawn : createPortal(drawn, document.body);
}
