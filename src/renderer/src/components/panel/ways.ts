import { type ComponentType, createContext, useContext } from 'react';
import type { AnyTarget, PageKey, PanelTab, SocialTab, TargetOf } from '../../store/places';

export interface TabProps {
  /** A full page lies over the tab. */
  overlayOpen: boolean;
  /** Another text means that the user has gone somewhere else: what has folded away while they read comes back. */
  collapseResetKey: string;
}

export interface PageProps<Target = undefined> {
  onClose: () => void;
  scrollTo?: Target;
}

export interface Screens {
  tabs: { readonly [Tab in PanelTab]?: ComponentType<TabProps> };
  pages: { readonly [Page in PageKey]?: ComponentType<PageProps<TargetOf<Page>>> };
  /** The tabs that the social page has. From then on the menu leads to them, and counts what is new there. */
  socialTabs?: readonly SocialTab[];
}

/** How the screens lead to each other. */
export interface Ways {
  /** Those that can be shown now. */
  tabs: readonly PanelTab[];
  socialTabs: readonly SocialTab[];
  /**
   * Opens the page. Undefined while there is none: then nothing offers to. With `here`, a target of the page in front,
   * closing the other leads back to that place.
   */
  wayTo<Page extends PageKey>(page: Page): ((target?: TargetOf<Page>, here?: AnyTarget) => void) | undefined;
  /** Closes all pages too. */
  showTab(tab: PanelTab): void;
}

export const NO_WAYS: Ways = { tabs: [], socialTabs: [], wayTo: () => undefined, showTab() {} };

export const WaysContext = createContext(NO_WAYS);

export const useWays = () => useContext(WaysContext);
