import type { PageKey } from '../../store/places';

/**
 * Which page the panel shows over its tabs.
 *
 *           open A              open B                 240 ms                 1 s
 *   tabs ───────────▶ page A ───────────▶ B covers A ──────────▶ A fades ───────────▶ page B
 *    ▲                  │                     │                     │
 *    └──── 160 ms ──────┴────── closing ◀─────┴──────── close ──────┘
 */
export type PanelPlace = Shown & {
  /** How the pages were opened that are shown, or that a page leads back to. */
  readonly opened: Readonly<Partial<Record<PageKey, Opened>>>;
};

type Shown =
  | { at: 'tabs' }
  | { at: 'page'; page: PageKey }
  | { at: 'swap'; page: PageKey; under: PageKey; fading: boolean }
  | { at: 'closing'; page: PageKey };

interface Opened {
  /** Closing it leads back there. */
  from?: PageKey;
  /** The place in the page that was to show first. */
  target?: unknown;
  /** How it was opened before, when a page that it leads back to has opened it again. */
  before?: Opened;
}

export const AT_TABS: PanelPlace = { at: 'tabs', opened: {} };

const LEADS_BACK: readonly PageKey[] = ['journey', 'history', 'templates', 'story'];

/** The page that is in front and stays there. One that is closing is none. */
export const currentPage = (place: Shown): PageKey | undefined =>
  place.at === 'page' || place.at === 'swap' ? place.page : undefined;

/** `still`: nothing may move. */
function turnTo(page: PageKey, place: PanelPlace, still: boolean): PanelPlace {
  const under = currentPage(place);
  const { opened } = place;
  return under && under !== page && !still
    ? { at: 'swap', page, under, fading: false, opened }
    : { at: 'page', page, opened };
}

interface Way {
  target?: unknown;
  /** The place that the page in front is to show when this one leads back there. Without it, only some pages do. */
  here?: unknown;
}

export function withPage(place: PanelPlace, page: PageKey, { target, here }: Way, still: boolean): PanelPlace {
  const current = currentPage(place);
  const { opened } = place;
  const before = opened[page];
  const openedAs = (way: Opened, more?: PanelPlace['opened']) =>
    turnTo(page, { ...place, opened: { ...opened, ...more, [page]: way } }, still);
  if (current === page) return openedAs({ ...before, target });
  if (current === undefined || here === undefined)
    return openedAs({ from: LEADS_BACK.includes(page) ? current : undefined, target });
  return openedAs({ from: current, target, before }, { [current]: { ...opened[current], target: here } });
}

export function withoutPage(place: PanelPlace, still: boolean): PanelPlace {
  const page = currentPage(place);
  if (!page) return place;
  const back = place.opened[page]?.from;
  if (back) return turnTo(back, { ...place, opened: { ...place.opened, [page]: place.opened[page]?.before } }, still);
  return still ? AT_TABS : { at: 'closing', page, opened: place.opened };
}

/** The place that follows by itself, and after how many milliseconds. */
export function comesNext(place: PanelPlace): { after: number; next: PanelPlace } | undefined {
  if (place.at === 'closing') return { after: 160, next: AT_TABS };
  if (place.at !== 'swap') return undefined;
  const { page, opened } = place;
  return place.fading
    ? { after: 1000, next: { at: 'page', page, opened } }
    : { after: 240, next: { ...place, fading: true } };
}
