import {
  Children,
  type CSSProperties,
  createContext,
  type ReactNode,
  useContext,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useT } from '../../useT';
import { BackChevron } from './BackChevron';
import { useBottomBarCollapse } from './useBottomBarCollapse';

interface PageAnim {
  /** The page's movement: it slides in, or out. */
  anim: 'open' | 'close' | null;
  /** It lies beneath a newer page while the two change places … */
  below?: boolean;
  /** … and fades away there. */
  fade?: boolean;
  /** Another one each time that the user asks for the page, also while it is there. */
  asked?: unknown;
}

export const PageAnimContext = createContext<PageAnim>({ anim: 'open' });

interface ModalShellProps {
  /** With `stickyHeader` or `onBack`, the first is the header. */
  children: ReactNode;
  className?: string;
  /** 40 lies over the other pages. */
  z?: number;
  /** In the panel's page area, or fixed to the window and ending above the bottom bars. */
  position?: 'absolute' | 'fixed';
  /** The class of its ground; `bg-canvas` hides everything behind it. */
  bg?: string;
  /** Pins the header, which slides away while the user reads on; `always` where its buttons go with all that is below. */
  stickyHeader?: boolean | 'always';
  wide?: boolean;
  /** Runs to the top of the window, without space around the content. */
  bleed?: boolean;
  /** The page stands still, and its parts scroll. */
  still?: boolean;
  onBack?: () => void;
  /** Where that leads, for the button that does it. */
  backLabel?: string;
}

/** The frame of every full page. */
export function ModalShell({
  children,
  className = '',
  z = 30,
  position = 'absolute',
  bg = 'page-frost',
  stickyHeader = false,
  wide = false,
  bleed = false,
  still = false,
  onBack,
  backLabel,
}: ModalShellProps) {
  const t = useT();
  const { anim, below, fade } = useContext(PageAnimContext);
  const collapsed = useBottomBarCollapse('modal-header');
  /** Also when the content has become too short to be scrolled back up. */
  const [atTop, setAtTop] = useState(true);
  const pinned = useRef<HTMLDivElement>(null);
  const [head, setHead] = useState(0);
  useLayoutEffect(() => {
    const { current: header } = pinned;
    if (!stickyHeader || !header) return;
    const measure = () => setHead(header.offsetHeight);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(header);
    return () => observer.disconnect();
  }, [stickyHeader]);

  const [first, ...rest] = stickyHeader || onBack ? Children.toArray(children) : [null, children];
  const header = onBack ? (
    <div className="page-lead">
      <BackChevron title={backLabel ?? t('common.close')} onClick={onBack} />
      {first}
    </div>
  ) : (
    first
  );
  const states = {
    'is-fixed': position === 'fixed',
    'is-high': z === 40,
    'is-wide': wide,
    'is-bleeding': bleed,
    'is-still': still,
    'is-below': below,
    'is-fading': fade,
    'is-scrolled': !atTop,
    'is-tucked': stickyHeader === true && collapsed && !atTop,
    'page-opens': anim === 'open',
    'page-closes': anim === 'close',
  };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  return (
    <div
      className={['page', bg, ...names].join(' ')}
      style={stickyHeader ? ({ '--head': `${head}px` } as CSSProperties) : undefined}
    >
      {stickyHeader && (
        <div ref={pinned} className="page-pinned">
          <div className="page-column">{header}</div>
        </div>
      )}
      <div className="page-scroller" onScroll={({ currentTarget }) => setAtTop(currentTarget.scrollTop <= 0)}>
        <div className="page-column">
          <div className={`rise flex-1 ${className}`}>
            {!stickyHeader && header}
            {rest}
          </div>
        </div>
      </div>
    </div>
  );
}

/** A page that covers everything above the bottom bars, below a header that stays. */
export const FullPage = (props: Omit<ModalShellProps, 'z' | 'position' | 'bg'>) => (
  <ModalShell z={40} position="fixed" bg="bg-canvas" stickyHeader {...props} />
);
