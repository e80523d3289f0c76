import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useBackHandler } from './backHandler';
import { Icon } from './Icon';
import { tabbables } from './openDialogs';
import { Press } from './Press';
import { RollMenu } from './RollMenu';
import { RowGroundContext } from './rowGround';
import { useAnchoredMenu } from './useAnchoredMenu';
import { usePopup } from './usePopup';

export interface MenuControl<Panel extends string = never> {
  close: () => void;
  /** Slides one of the `panels` in. */
  show: (panel: Panel) => void;
  /** Slides it out again. */
  back: () => void;
}

/** By so many pixels, for the languages that need more room. */
const GROWS = 40;

type Content<Panel extends string> = (menu: MenuControl<Panel>) => ReactNode;

interface MenuProps<Panel extends string> {
  /** Names the button and the menu. */
  label: string;
  /** The button's tooltip, where its name does not say enough. */
  tip?: string;
  /** The content of the button. */
  trigger?: ReactNode;
  className?: string;
  /** That of the button without it. Where labels are longer, the menu is a little wider. */
  width?: number;
  /** The edges that meet: the right ones, unless it says otherwise. */
  align?: 'left';
  /** For the choice between above and below, before the menu has a height. */
  estHeight?: number;
  /** Drawn afresh at every opening. Each begins with a `SubHeader`. */
  panels?: Readonly<Record<Panel, Content<Panel>>>;
  children: Content<Panel>;
}

/** Focuses the entry that holds now, else the first control; the way back comes last, as Escape leads there too. */
function focusInto(panel: HTMLElement): void {
  if (panel.contains(document.activeElement)) return;
  const stops = tabbables(panel);
  const first = stops[panel.querySelector('.menu-head') ? 1 : 0] ?? stops[0];
  (panel.querySelector<HTMLElement>('[aria-pressed="true"]') ?? first)?.focus({ preventScroll: true });
}

/** A button with a menu of rows, whose rows may lead to panels that slide in over it. */
export function Menu<Panel extends string = never>({
  label,
  tip = label,
  trigger = <Icon name="more" size={16} />,
  className = 'icon-btn small',
  width,
  align,
  estHeight,
  panels,
  children,
}: MenuProps<Panel>) {
  const [open, setOpen] = useState(false);
  /** How often. Before the first time there is nothing to draw, in however many rows. */
  const [opened, setOpened] = useState(0);
  const { pos, place, btnRef, menuRef } = useAnchoredMenu(open, width, estHeight, align);
  const { leave, walk } = usePopup(open, () => setOpen(false), { trigger: btnRef, box: menuRef });
  const toggle = () => {
    if (open) {
      leave();
      return;
    }
    place();
    setOpen(true);
    setOpened(opened + 1);
  };
  return (
    <>
      <Press
        ref={btnRef}
        className={className}
        tip={tip}
        aria-label={label}
        aria-haspopup="dialog"
        aria-expanded={open}
        onClick={toggle}
      >
        {trigger}
      </Press>
      {opened > 0 &&
        createPortal(
          <RollMenu
            ref={menuRef}
            open={open}
            className="menu is-anchored"
            style={pos ? { top: pos.top, left: pos.left, minWidth: pos.width, maxWidth: pos.width + GROWS } : undefined}
            role="dialog"
            aria-label={label}
            data-collapse-ignore
            onKeyDown={walk}
            // A click in here must not reach the component that drew the menu.
            onClick={(event) => event.stopPropagation()}
          >
            <RowGroundContext value={null}>
              <Panels key={opened} close={leave} panels={panels}>
                {children}
              </Panels>
            </RowGroundContext>
          </RollMenu>,
          document.body,
        )}
    </>
  );
}

interface PanelsProps<Panel extends string> extends Pick<MenuProps<Panel>, 'panels' | 'children'> {
  close: () => void;
}

function Panels<Panel extends string>({ close, panels, children }: PanelsProps<Panel>) {
  const [shown, setShown] = useState<Panel | null>(null);
  /** A panel that slides out is still seen. */
  const [last, setLast] = useState<{ panel: Panel; nth: number } | null>(null);
  const [height, setHeight] = useState<number>();
  const root = useRef<HTMLDivElement>(null);
  const sub = useRef<HTMLDivElement>(null);
  const opener = useRef<Element | null>(null);

  const menu: MenuControl<Panel> = {
    close,
    show(panel) {
      opener.current = document.activeElement;
      setShown(panel);
      setLast((last) => ({ panel, nth: (last?.nth ?? 0) + 1 }));
    },
    back: () => setShown(null),
  };
  useBackHandler(shown !== null, menu.back);

  useLayoutEffect(() => {
    const box = shown === null ? root.current : sub.current;
    if (!box) return;
    if (shown === null && opener.current instanceof HTMLElement) opener.current.focus({ preventScroll: true });
    focusInto(box);
    const measure = () => setHeight(box.offsetHeight);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(box);
    return () => observer.disconnect();
  }, [shown]);

  return (
    <div className="menu-panels" style={{ height }}>
      <div className={`menu-strip ${shown === null ? '' : 'is-aside'}`}>
        <div ref={root} className="menu-panel" inert={shown !== null}>
          {children(menu)}
        </div>
        {last && (
          <div key={last.nth} ref={sub} className="menu-panel" inert={shown === null}>
            {panels?.[last.panel](menu)}
          </div>
        )}
      </div>
    </div>
  );
}
