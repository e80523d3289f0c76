import { own } from '../read';
import type { StoryDestination } from './document';

/** Where the buttons of stories lead, and for whom they are there. */

export interface StoryViewer {
  signedIn: boolean;
}
export const viewerOf = (account: { signedIn?: unknown } | null | undefined): StoryViewer => ({
  signedIn: account?.signedIn === true,
});

const HOLDS: Readonly<Record<string, (viewer: StoryViewer) => boolean>> = {
  signedOut: ({ signedIn }) => !signedIn,
  signedIn: ({ signedIn }) => signedIn,
};
export const STORY_WHEN = Object.keys(HOLDS);

/** Whether somebody is shown what has this condition. */
export const storyWhenHolds = (when: string | null | undefined, viewer: StoryViewer): boolean =>
  when == null || (own(HOLDS, when)?.(viewer) ?? false);

export const GROUP_TABS = ['members', 'sessions', 'sky', 'charts', 'achievements'] as const;
export type GroupTab = (typeof GROUP_TABS)[number];

/** By page, its tabs with the places in them; a page without tabs is one view. */
const STORY_TARGETS: Readonly<Record<string, Readonly<Record<string, readonly string[]>>>> = {
  settings: {
    general: [],
    account: ['signup'],
    devices: [],
    social: [],
    wellbeing: [],
    stories: [],
    ai: [],
    minimalist: [],
    streaming: [],
    advanced: [],
  },
  customize: { free: [], plus: [] },
  constellation: { mine: [], duo: [], group: [] },
  social: { friends: [], groups: ['list', ...GROUP_TABS, 'invite'], notifications: [] },
  templates: {},
  hall: {},
};

/** Places that not everybody has. */
const ONLY_FOR = [
  { page: 'settings', tab: 'account', section: 'signup', when: ['signedOut'], who: 'someone signed out' },
] as const;

/** The place that a button really opens: an unknown tab or section costs only itself, an unknown page the button. */
export function resolveStoryDestination(page: string, tab?: string, section?: string): StoryDestination | undefined {
  const tabs = own(STORY_TARGETS, page);
  if (!tabs) return undefined;
  const sections = tab === undefined ? undefined : own(tabs, tab);
  if (!sections) return { page };
  return section !== undefined && sections.includes(section) ? { page, tab, section } : { page, tab };
}

const named = (...places: readonly (string | undefined)[]): string =>
  places.flatMap((place) => (place === undefined ? [] : `"${place}"`)).join(' > ');

/** Why a button would not land exactly where it says. */
export function problemsWithDestination({ page, tab, section }: StoryDestination): string[] {
  const tabs = own(STORY_TARGETS, page);
  if (!tabs)
    return [`"${page}" is not a page a story button can open (add it to STORY_TARGETS, with a view that opens on it)`];
  const problems: string[] = [];
  const ids = Object.keys(tabs);
  const all = ids.join(', ');
  if (ids.length > 0 && tab === undefined)
    problems.push(`"${page}" has tabs (${all}); name the one the screen is about`);
  else if (ids.length > 0 && tab !== undefined && !ids.includes(tab))
    problems.push(`"${page}" has no "${tab}" tab (it has ${all})`);
  else if (ids.length === 0 && tab !== undefined) problems.push(`"${page}" is a single view; it has no "${tab}" tab`);

  const sections = (tab !== undefined && own(tabs, tab)) || [];
  const place = named(page, tab);
  const has = sections.join(', ');
  if (sections.length > 0 && section === undefined) problems.push(`${place} has sections (${has}); name one`);
  else if (sections.length > 0 && section !== undefined && !sections.includes(section))
    problems.push(`${place} has no "${section}" section (it has ${has})`);
  else if (sections.length === 0 && section !== undefined) problems.push(`${place} has no sections; drop "${section}"`);
  return problems;
}

/** Why a button would be shown to people who do not have its place. */
export const problemsWithAudience = ({ page, tab, section }: StoryDestination, when?: string): string[] =>
  ONLY_FOR.flatMap((place) => {
    const isThere = place.page === page && place.tab === tab && place.section === section;
    if (!isThere || place.when.some((one) => one === when)) return [];
    const wanted = place.when.map((one) => `'${one}'`).join(' or ');
    return `${named(place.page, place.tab, place.section)} exists only for ${place.who}; give the button when: ${wanted}`;
  });

export const groupTabFor = (section: string | undefined): GroupTab | undefined =>
  GROUP_TABS.find((tab) => tab === section);

/** Which of the user's groups, in their order, such a button opens. */
export function pickStoryGroup<Id>(
  groups: readonly { id: Id; isOwner: boolean }[],
  section: string | undefined,
): Id | undefined {
  if (section === 'list') return undefined;
  return groups.find(({ isOwner }) => isOwner || section !== 'invite')?.id;
}
