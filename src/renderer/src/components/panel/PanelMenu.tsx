/*
 * Puts a menu button in the title bar and the menu itself in the document's body. PanelMenu holds
 * whether it is open, and usePopup supplies the leaving and the keyboard walk. Entries turns the
 * groups of MENU into rows, and a press on a row first leaves the menu, then shows a tab or opens
 * a page.
 */
import { Fragment, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { type Tovrin, useTovrin } from '../../store/index';
import type { PageKey } from '../../store/places';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { tabbables } from '../kit/openDialogs';
import { Press } from '../kit/Press';
import { RollMenu } from '../kit/RollMenu';
import { usePopup } from '../kit/usePopup';
import { hasNews, MENU, type MenuEntry } from './menuEntries';
import { useWays } from './ways';

interface PanelMenuProps {
  /** How wide the title bar's signs are drawn. */
  glyph: number;
  /** The page in front. */
  page: PageKey | undefined;
  /** Something has to be answered first. */
  held: boolean;
}

/** The button of the title bar that leads everywhere. */
export function PanelMenu({ glyph, page, held }: PanelMenuProps) {
  const t = useT();
  const [open, setOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const { leave, walk } = usePopup(open, () => setOpen(false), { trigger, box });
  // A user who is led to a page does not look at the menu any more.
  useEffect(() => {
    // Runs only when one of the two changes, so the menu can still be opened while a page is in
    // front. While something is held, the button is disabled as well.
    if (page || held) setOpen(false);
  }, [page, held]);
  // A layout effect, so that the first entry has the keyboard before the open menu is painted. An
  // optional call covers a menu with nothing to focus.
  useLayoutEffect(() => {
    if (open && box.current) tabbables(box.current)[0]?.focus({ preventScroll: true });
  }, [open]);
  const news = useTovrin(hasNews);
  // The distance between the three bars. A glyph of 14 gives 5, so the bars lie at 1, 6 and 11 in
  // a height of 12; a glyph of 12 gives 4, with bars at 1, 5 and 9 in a height of 10.
  const gap = glyph > 12 ? 5 : 4;
  return (
    <>
      <IconButton
        ref={trigger}
        label={t('panel.menu')}
        className="menu-opener island no-drag"
        aria-haspopup="menu"
        aria-expanded={open}
        data-tour="settings"
        disabled={held}
        onClick={() => (open ? leave() : setOpen(true))}
      >
        <svg width={glyph} height={2 * gap + 2} stroke="currentColor" strokeWidth="2" strokeLinecap="round" aria-hidden>
          {[0, 1, 2].map((bar) => (
            <path key={bar} d={`M1 ${1 + bar * gap}h${glyph - 2}`} />
          ))}
        </svg>
        {news && !open && <span className="news-dot" />}
      </IconButton>
      {createPortal(
        <RollMenu
          ref={box}
          open={open}
          className="menu panel-menu"
          role="menu"
          aria-label={t('panel.menu')}
          data-collapse-ignore
          onKeyDown={walk}
        >
          <Entries onGo={leave} />
        </RollMenu>,
        document.body,
      )}
    </>
  );
}

function Entries({ onGo }: { onGo: () => void }) {
  const t = useT();
  const { tabs, showTab, wayTo } = useWays();
  const goTo = ({ to }: MenuEntry) => {
    if ('tab' in to) return showTab(to.tab);
    // The target that a way takes depends on its page, and that link is lost once entries share
    // one type. The cast lets the entry's own target through unchecked, so page and target have to
    // match in MENU.
    const open = wayTo(to.page) as (target: unknown) => void;
    open(to.target);
  };
  // Groups have no name of their own, so the title of the first entry serves as the key and must
  // differ between groups.
  return MENU.map((group, nth) => (
    <Fragment key={group[0]?.title}>
      {nth > 0 && <hr />}
      {group.map((entry) => (
        <Press
          key={entry.title}
          className="menu-row"
          role="menuitem"
          tip={t(entry.title)}
          disabled={'tab' in entry.to && !tabs.includes(entry.to.tab)}
          onClick={() => {
            onGo();
            goTo(entry);
          }}
        >
          <Icon name={entry.icon} size={16} />
          <span className="cut">{t(entry.title)}</span>
          {entry.count && <Count of={entry.count} />}
        </Press>
      ))}
    </Fragment>
  ));
}

function Count({ of }: { of: (state: Tovrin) => number }) {
  const count = useTovrin(of);
  // The comparison matters: a bare `count &&` would print a 0. From 10 on the badge reads "9+".
  return count > 0 && <span className="badge">{count > 9 ? '9+' : count}</span>;
}
