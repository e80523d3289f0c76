import { groupTabFor, resolveStoryDestination } from '../../../../shared/stories/destinations';
import type { StoryDestination } from '../../../../shared/stories/document';
import type { TargetOf } from '../../store/places';
import { SETTINGS_TABS, SKY_TABS, SOCIAL_TABS } from '../../store/places';
import type { Ways } from '../panel/ways';

/** The pages that buttons of stories lead to. */
type Page = 'settings' | 'customize' | 'constellation' | 'social' | 'templates' | 'hall';

type Places = {
  /** How the page is opened there. */
  [Name in Page]: (destination: StoryDestination) => TargetOf<Name> | undefined;
};

const PLACES: Places = {
  settings({ tab, section }) {
    const shown = SETTINGS_TABS.find((one) => one === tab);
    return shown && { tab: shown, ...(section === 'signup' && { at: section }) };
  },
  customize: ({ tab }) => (tab === 'free' || tab === 'plus' ? { skin: tab } : undefined),
  constellation({ tab }) {
    const at = SKY_TABS.find((one) => one === tab);
    return at && { at };
  },
  social({ tab, section }) {
    if (tab === 'groups' && section !== undefined && section !== 'list') {
      return { at: groupTabFor(section) ?? 'members', ...(section === 'invite' && { invite: true }), fromStory: true };
    }
    return SOCIAL_TABS.find((one) => one === tab);
  },
  templates: () => undefined,
  hall: () => undefined,
};

/** The way to where a button leads, and back to `here` from there. Undefined for a page that stories do not lead to. */
export function wayOn(
  { page, tab, section }: StoryDestination,
  ways: Ways,
  here: TargetOf<'story'>,
): (() => void) | undefined {
  const destination = resolveStoryDestination(page, tab, section);
  if (!destination) return undefined;
  const name = destination.page as Page;
  const open = ways.wayTo(name) as (target: unknown, back: unknown) => void;
  return () => open(PLACES[name](destination), here);
}
