import { type ComponentType, createContext, useContext } from 'react';
import type { AnyTarget, GroupTarget, PageKey, PanelTab, SocialTab, TargetOf } from '../../store/places';

export interface TabProps {
  /** A full page lies over the tab. */
  overlayOpen: boolean;
  /** Another text means that the user has gone somewhere else: bars that have folded away while they read come back. */
  collapseResetKey: string;
}

export interface PageProps<Target = undefined> {
  onClose: () => void;
  scrollTo?: Target;
}

/** The props of a tab of the social page. */
export interface SocialTabProps {
  /** The button that the tab has in the page's header was pressed: the dialog that adds a friend, or joins a group, is open. */
  adding: boolean;
  onAdded: () => void;
  /** The group that the user was led to; another object each time. */
  scrollTo?: GroupTarget;
  /** Grows when the tab is pressed that is shown already: a page that is open on it closes. */
  resets: number;
  showTab: (tab: SocialTab) => void;
  /** Back to where the user has come from. */
  onClose: () => void;
}

export type SocialTabs = { readonly [Tab in SocialTab]: ComponentType<SocialTabProps> };

export interface Screens {
  tabs: { readonly [Tab in PanelTab]: ComponentType<TabProps> };
  pages: { readonly [Page in PageKey]: ComponentType<PageProps<TargetOf<Page>>> };
  socialTabs: SocialTabs;
}

/** How the screens lead to each other. */
export interface Ways {
  /** Those that can be shown now. */
  tabs: readonly PanelTab[];
  socialTabs: SocialTabs;
  /** Opens the page. With `here`, a target of the page in front, closing the other leads back to that place. */
  wayTo<Page extends PageKey>(page: Page): (target?: TargetOf<Page>, here?: AnyTarget) => void;
  /** Closes all pages too. */
  showTab(tab: PanelTab): void;
}

const nothing = () => null;

/** Outside the panel, as in the gallery of the kit, nothing leads anywhere. */
export const NO_WAYS: Ways = {
  tabs: [],
  socialTabs: { friends: nothing, groups: nothing, notifications: nothing },
  wayTo: () => () => {},
  showTab() {},
};

export const WaysContext = createContext(NO_WAYS);

export const useWays = () => useContext(WaysContext);
