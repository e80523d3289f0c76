import type { Tovrin } from '../../store/index';
import type { PageRequest, PanelTab } from '../../store/places';
import { type MinimalistItem, minimalistAllows } from '../../store/preferences';
import type { IconName } from '../kit/icons';

export interface MenuEntry {
  icon: IconName;
  title:
    | `panel.menu.${'focusNow' | 'today' | 'tomorrow'}`
    | `${'projects' | 'tags' | 'templates' | 'history' | 'growth' | 'constellation' | 'charts' | 'hall' | 'timeoff'}.title`
    | `${'friends' | 'groups' | 'notif' | 'customize' | 'music' | 'bg' | 'settings'}.title`;
  to: { tab: PanelTab } | PageRequest;
  /** The number of news there. */
  count?: (state: Tovrin) => number;
}

/** The news on the tabs of the social page. */
export const SOCIAL_NEWS = {
  groups: ({ liveRooms }: Tovrin) => liveRooms,
  notifications: ({ unseenNews, groupInvites, linkInvite }: Tovrin) =>
    unseenNews + groupInvites.length + Number(linkInvite !== null),
};

/** The panel's menu, group by group. */
export const MENU: readonly (readonly MenuEntry[])[] = [
  [
    { icon: 'focus_now', title: 'panel.menu.focusNow', to: { tab: 'focus' } },
    { icon: 'today', title: 'panel.menu.today', to: { tab: 'today' } },
    { icon: 'tomorrow', title: 'panel.menu.tomorrow', to: { tab: 'tomorrow' } },
  ],
  [
    { icon: 'projects', title: 'projects.title', to: { page: 'projects' } },
    { icon: 'tags', title: 'tags.title', to: { page: 'tags' } },
    { icon: 'recurring', title: 'templates.title', to: { page: 'templates' } },
    { icon: 'history', title: 'history.title', to: { page: 'history' } },
  ],
  [
    { icon: 'growth', title: 'growth.title', to: { page: 'growth' } },
    { icon: 'constellation', title: 'constellation.title', to: { page: 'constellation' } },
    { icon: 'charts', title: 'charts.title', to: { page: 'charts' } },
    { icon: 'hall_glory', title: 'hall.title', to: { page: 'hall' } },
  ],
  [{ icon: 'time_off', title: 'timeoff.title', to: { page: 'timeoff' } }],
  [
    { icon: 'friends', title: 'friends.title', to: { page: 'social', target: 'friends' } },
    {
      icon: 'groups',
      title: 'groups.title',
      to: { page: 'social', target: 'groups' },
      count: SOCIAL_NEWS.groups,
    },
    {
      icon: 'notifications',
      title: 'notif.title',
      to: { page: 'social', target: 'notifications' },
      count: SOCIAL_NEWS.notifications,
    },
  ],
  [
    { icon: 'customize', title: 'customize.title', to: { page: 'customize' } },
    { icon: 'music', title: 'music.title', to: { page: 'music' } },
    { icon: 'backgrounds', title: 'bg.title', to: { page: 'backgrounds' } },
  ],
  [
    {
      icon: 'settings',
      title: 'settings.title',
      to: { page: 'settings' },
      count: ({ storiesUnseen }) => storiesUnseen,
    },
  ],
];

/**
 * Whether the menu holds something new that may draw the eye. News of a page that the user has opened themselves always
 * may.
 */
export function hasNews(state: Tovrin): boolean {
  const { unseenNews, liveRooms, groupInvites, linkInvite, storiesUnseen } = state;
  const allows = (item: MinimalistItem) => minimalistAllows(item)(state);
  if (!allows('notifDot')) return false;
  return (
    linkInvite !== null ||
    storiesUnseen > 0 ||
    (unseenNews > 0 && allows('cheers')) ||
    (liveRooms + groupInvites.length > 0 && allows('groups'))
  );
}
