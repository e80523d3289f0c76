import { groupTabFor, resolveStoryDestination } from '../../../../shared/stories/destinations';
import type { StoryDestination } from '../../../../shared/stories/document';
import type { SettingsTab, TargetOf } from '../../store/places';
import { SKY_TABS, SOCIAL_TABS } from '../../store/places';
import type { Ways } from '../panel/ways';
import { TABS } from '../settings/tabs';

/** The pages that buttons of stories lead to. */
type Page = 'settings' | 'customize' | 'constellation' | 'social' | 'templates' | 'hall';

type Places = {
  /** How the page is opened there; `null` where it has no such place yet. */
  [Name in Page]: (destination: StoryDestination, ways: Ways) => TargetOf<Name> | undefined | null;
};

const PLACES: Places = {
  settings({ tab, section }) {
    if (tab === undefined) return undefined;
    const shown = TABS.find(({ id }) => id === tab)?.id satisfies SettingsTab | undefined;
    return shown ? { tab: shown, ...(section === 'signup' && { at: section }) } : null;
  },
  customize: ({ tab }) => (tab === 'free' || tab === 'plus' ? { skin: tab } : undefined),
  constellation({ tab }) {
    const at = SKY_TABS.find((one) => one === tab);
    return at && { at };
  },
  social({ tab, section }, { socialTabs }) {
    if (tab === undefined) return undefined;
    if (tab === 'groups' && socialTabs.groups && section !== undefined && section !== 'list') {
      return { at: groupTabFor(section) ?? 'members', ...(section === 'invite' && { invite: true }), fromStory: true };
    }
    return SOCIAL_TABS.find((one) => one === tab && socialTabs[one]) ?? null;
  },
  templates: () => undefined,
  hall: () => undefined,
};

/** The way to where a button leads, and back to `here` from there. Undefined while there is no such place. */
export function wayOn(
  { page, tab, section }: StoryDestination,
  ways: Ways,
  here: TargetOf<'story'>,
): (() => void) | undefined {
  const destination = resolveStoryDestination(page, tab, section);
  if (!destination) return undefined;
  const name = destination.page as Page;
  const open = ways.wayTo(name) as ((target: unknown, back: unknown) => void) | undefined;
  const target = PLACES[name](destination, ways);
  return open && target !== null ? () => open(target, here) : undefined;
}
