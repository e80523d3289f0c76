export const groups = {
  // A page, and its entry in the menu.
  'groups.title': 'Study groups',
  'groups.subtitle': 'Focus together, climb a weekly leaderboard, and chase a shared goal.',
  // Not shown at present.
  'groups.signInPrompt': 'Sign in to your Tovrin account (in Settings) to create or join study groups.',
  'groups.createTitle': 'Create a group',
  'groups.createOrJoin': 'Create or join a group',
  'groups.namePlaceholder': 'Group name…',
  'groups.create': 'Create',
  // Not shown at present.
  'groups.joinTitle': 'Join a group',
  'groups.join': 'Join',
  // Not shown at present.
  'groups.yours': 'Your groups',
  'groups.none': "You're not in any group yet. Create one or join with a code.",
  // Not shown at present.
  'groups.memberCount': '{n} members',
  // Members, and how many there can be: "3/12 members".
  'groups.membersCap': '{n}/{cap} members',
  // A small badge, in lower case.
  'groups.owner': 'owner',
  'groups.visibility': 'Visibility',

  // A group's kind, on badges and buttons. In sentences it stands in brackets after the group's name.
  'groups.visibility.private': 'Private',
  'groups.visibility.public': 'Public',
  'groups.visibility.private.hint': 'Invite-only, not discoverable. Up to {cap} members.',
  'groups.visibility.public.hint': 'Anyone can find and join. Up to {cap} members.',

  // The search for public groups.
  'groups.discover.title': 'Public groups',
  'groups.discover.search': 'Search public groups…',
  'groups.discover.go': 'Search',
  'groups.discover.none': 'No public groups found.',
  'groups.discover.join': 'Join',
  // In place of the button "Join": the group has no room.
  'groups.discover.full': 'Full',
  'groups.discover.refresh': 'Refresh',

  // Two tabs.
  'groups.tabs.mine': 'My groups',
  'groups.tabs.public': 'Public groups',

  // A button: opens the group.
  'groups.view': 'View',
  'groups.leaveConfirm': 'Leave “{name}”? You can rejoin later if it stays open.',
  // Small figures on a group's card.
  'groups.onlineCount#one': '{n} online',
  'groups.onlineCount#other': '{n} online',
  'groups.focusingNow#one': '{n} focusing',
  'groups.focusingNow#other': '{n} focusing',

  // What a list is sorted by: choices of a menu.
  'groups.sort.weekly': 'Weekly focus',
  'groups.sort.daily': 'Daily focus',
  'groups.sort.monthly': 'Monthly focus',
  'groups.sort.allTime': 'All-time focus',
  'groups.sort.avgDaily': 'Average daily focus',
  'groups.sort.name': 'Name',
  'groups.sort.joined': 'Date joined',
  'groups.sort.newest': 'Newest',

  'groups.filter.all': 'All',
  'groups.filter.none': 'No groups match this filter.',

  'groups.addFriend': 'Add a friend',
  // States of a member; the last follows after " · ".
  'groups.online': 'Online',
  'groups.offline': 'Offline',
  'groups.focusingLabel': 'Focusing now',

  // Not shown at present.
  'groups.profile.soon': 'Coming soon',
  // {date} and {v} can be "—". {v} = "2h 5m".
  'groups.created': 'Since {date}',
  'groups.avgDaily': '{v}/day avg',

  // Read aloud only: the name of the menu. Its choices follow.
  'groups.discover.sortBy': 'Sort by',
  'groups.discover.sort.members': 'Members',
  'groups.discover.sort.name': 'Name',
  'groups.discover.sort.daily': 'Daily goal',
  'groups.discover.sort.weekly': 'Weekly goal',
  'groups.discover.sort.monthly': 'Monthly goal',
  'groups.discover.sort.created': 'Newest',
  'groups.discover.asc': 'Ascending',
  'groups.discover.desc': 'Descending',
  'groups.discover.perPage': 'Per page',
  'groups.discover.pageOf': 'Page {page} of {total}',

  // Not shown at present.
  'groups.footer': 'Study groups work best when you know each other a little.',
  'groups.back': 'Back',
  'groups.settings': 'Settings',
  'groups.focusingCount#one': '{n} in focus',
  'groups.focusingCount#other': '{n} in focus',
  // Not shown at present.
  'groups.inFocus': 'In focus',

  // A group's tabs, side by side in a narrow row. "Hall of Glory" is named as hall.title.
  'groups.tab.members': 'Members',
  'groups.tab.sessions': 'Focus sessions',
  'groups.tab.sky': 'Sky',
  'groups.tab.charts': 'Charts',
  'groups.tab.achievements': 'Hall of Glory',
  'groups.tab.soon': 'Soon',

  // Labels of a member's minutes, in narrow columns. "Avg" is short for average.
  'groups.member.scope.daily': 'Today',
  'groups.member.scope.weekly': 'Weekly',
  'groups.member.scope.monthly': 'Monthly',
  'groups.member.scope.allTime': 'All-time',
  'groups.member.scope.avgDaily': 'Avg/day',

  'groups.visibility.lockedPrivate': 'Public groups with more than {cap} members can’t become private.',

  // A button, and the title of its question.
  'groups.leave': 'Leave',
  'groups.delete': 'Delete group',
  'groups.deleteConfirm': 'Delete this group for everyone? This cannot be undone.',
  // Not shown at present, as the next two.
  'groups.shareMine': 'Share my focus with this group',
  'groups.shareHint': 'Members see how long you focus, never what on.',
  'groups.private': 'Private',
  'groups.remove': 'Remove from group',

  'groups.member.menu': 'Member options',

  'groups.removeConfirm': 'Remove {name} from this group?',
  // {h} is a duration: "12h 30m".
  'groups.goPublicConfirm#one':
    'Going public removes this group’s self-reported focus ({h} across {n} member) and any achievements it earned. Public groups count only verified in-group focus. This can’t be undone.',
  'groups.goPublicConfirm#other':
    'Going public removes this group’s self-reported focus ({h} across {n} members) and any achievements it earned. Public groups count only verified in-group focus. This can’t be undone.',
  'groups.goPublicConfirmBtn': 'Go public & clear',
  // A badge: is on time off.
  'groups.resting': 'Resting',
  'groups.mode': 'Group mode',

  // Names of two modes. Other texts name them so, with a capital.
  'groups.mode.chill': 'Chill',
  'groups.mode.hardcore': 'Hardcore',
  // What a mode is.
  'groups.mode.chill.hint':
    'Calm and cooperative: no leaderboard, ranks or per-member numbers. Everyone just focuses together.',
  'groups.mode.hardcore.hint':
    'Competitive: a leaderboard, per-member numbers, all-time contributions and every achievement.',
  'groups.mode.toHardcoreConfirm':
    'Switching to Hardcore turns on the leaderboard, ranks and per-member numbers. Every member is notified so they can choose to leave. You can switch back to Chill any time.',
  'groups.mode.toHardcoreConfirmBtn': 'Switch to Hardcore',

  // Tooltips of the choices for a new group.
  'groups.create.private.hint': 'Invite-only and not discoverable. You can change this later.',
  'groups.create.public.hint': 'Anyone can find it and join. You can change this later.',
  'groups.create.chill.hint':
    'Calm and cooperative: no leaderboard, ranks or per-member numbers. You can change this later.',
  'groups.create.hardcore.hint':
    'Competitive: a leaderboard, per-member numbers and every achievement. You can change this later.',

  // {name} is a member, or the last of these texts.
  'groups.actingOwner.note': '{name} is the acting owner while the owner is on time off.',
  'groups.actingOwner.self': "You're the acting owner while the owner is on time off.",
  'groups.actingOwner.you': '{name} is your acting owner while you’re on time off.',
  'groups.actingOwner.someone': 'A member',

  // Not shown at present.
  'groups.privacyNote': 'Members see only what you share with the group.',
  // Follow groups.leaveConfirm where they apply.
  'groups.leaveConfirmSky': 'Your focus will stop adding to the group’s running expedition. The stars you placed stay.',
  'groups.leaveConfirmRoom': 'You are focusing in its room right now, so you will leave the room too.',
  'groups.removedFromGroup': 'You were removed from {group}.',
} as const;
