import type { Day } from '../../../shared/days';
import type { Stretch } from '../../../shared/progression/absence';
import type { Id } from '../../../shared/read';
import type { GroupTab } from '../../../shared/stories/destinations';
import { pageMode } from '../start/mode';
import { handOverPage } from './handover';
import type { Slice } from './slice';

/** The tabs of the panel. */
export type PanelTab = 'focus' | 'today' | 'tomorrow';

/** The full pages, which slide in over the tabs. */
export type PageKey =
  | 'settings'
  | 'growth'
  | 'journey'
  | 'hall'
  | 'timeoff'
  | 'tags'
  | 'projects'
  | 'customize'
  | 'music'
  | 'backgrounds'
  | 'social'
  | 'constellation'
  | 'charts'
  | 'templates'
  | 'history'
  | 'story';

export const TIME_OFF_TABS = ['regular', 'irregular', 'calendar'] as const;
export type TimeOffTab = (typeof TIME_OFF_TABS)[number];

/** The user's own sky, and those with others. */
export const SKY_TABS = ['mine', 'duo', 'group'] as const;
export type SkyTab = (typeof SKY_TABS)[number];

export const SOCIAL_TABS = ['friends', 'groups', 'notifications'] as const;
export type SocialTab = (typeof SOCIAL_TABS)[number];

/** A group on the groups tab, open at one of its own tabs. */
export interface GroupTarget {
  /** Without one it is the first of the user's groups, or of those that they own where others are to be invited. */
  group?: Id;
  at: GroupTab;
  /** Among the achievements: the badge to lead to, which opens itself with `open`. */
  badge?: { id: string; open: boolean };
  /** Where others are invited: in the settings, for a member who runs the group. */
  invite?: true;
  /** The way back leads to the story that has led here, not to the list of groups. */
  fromStory?: true;
}

/** The tabs of the settings, in their order. */
export const SETTINGS_TABS = [
  'general',
  'account',
  'devices',
  'plan',
  'social',
  'wellbeing',
  'stories',
  'ai',
  'minimalist',
  'streaming',
  'advanced',
] as const;
export type SettingsTab = (typeof SETTINGS_TABS)[number];

export interface SettingsTarget {
  tab: SettingsTab;
  /** A place in it: the form that makes an account, what is fun about the AI. */
  at?: 'signup' | 'funTouches';
}

export interface CustomizeTarget {
  skin: 'free' | 'plus';
}

/** The places at which pages can be opened; a page that is not named here has only one way to open. */
interface Targets {
  settings: SettingsTarget;
  history: { date: Day; taskIndex: number };
  customize: CustomizeTarget;
  /** The id of a template. */
  templates: string;
  /** The id of a badge. */
  hall: string;
  /** With a leave, the form that files it is filled in. */
  timeoff: { tab: TimeOffTab; leave?: Stretch };
  constellation: { at: SkyTab | 'gallery' };
  social: SocialTab | GroupTarget;
  /** The world of a tier, or what a level has brought. */
  journey: { tier: number } | { level: number };
  /** The id of a story, and the slide to begin with: the first is 0. */
  story: { id: string; slide?: number };
}
export type AnyTarget = Targets[keyof Targets];
export type TargetOf<Page extends PageKey> = Page extends keyof Targets ? Targets[Page] : undefined;

/** Each request is an object of its own: asked for the same place again, the page goes there again. */
export type PageRequest = { [Page in PageKey]: { page: Page; target?: TargetOf<Page> } }[PageKey];

/** The ways through the panel for code outside its frame: sheets, notices, links. Inside, `useWays` leads. */
export interface Places {
  /** A tab that is asked for. The panel goes there and sets it to null. */
  navTo: PanelTab | null;
  setNavTo(tab: PanelTab | null): void;
  /** A page that is asked for. The panel opens it and sets this to null. The companion has the panel take its place for it. */
  pageRequest: PageRequest | null;
  goToPage<Page extends PageKey>(page: Page, target?: TargetOf<Page>): void;
}

export const places: Slice<Places> = (set) => ({
  navTo: null,
  setNavTo: (navTo) => set({ navTo }),
  pageRequest: null,
  goToPage(page, target) {
    const request = { page, target } as PageRequest;
    if (pageMode() === 'companion') handOverPage(request);
    else set({ pageRequest: request });
  },
});
