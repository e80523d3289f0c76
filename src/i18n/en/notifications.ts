export const notifications = {
  // A button on a notification.
  'notif.timeOffOffer.action': 'See the days',
  // The system's notification of a task's alarm; {title} is the task. It has the three buttons below.
  'notif.scheduled.body': 'Time to start: {title}',
  'notif.scheduled.preBody': 'In 15 minutes: {title}',

  'notif.action.ok': 'OK!',
  'notif.action.ignore': 'Ignore',
  'notif.action.turnOff': 'Turn off alarm for this task',

  'notif.focusHeld.title': 'Alarms during your focus session',
  // {tasks} is a list, one task a line: it stays on a line of its own.
  'notif.focusHeld.body': 'These task alarms came up while you were focusing:\n{tasks}',

  // A page, and its entry in the menu.
  'notif.title': 'Notifications',
  'notif.empty':
    'Nothing yet. Cheers from friends, co-focus invitations, and invitations to join a group will show up here.',
  // Not shown at present, as the next two.
  'notif.unread': 'Unread',
  'notif.noUnread': 'Nothing unread.',
  'notif.read': 'Read',
  'notif.loadingMore': 'Loading more…',
  'notif.requests': 'Friend requests',
  // Stands under a name, as the rest of the sentence, in lower case.
  'notif.wantsFriend': 'wants to be your friend',
  'notif.accept': 'Accept',
  'notif.reject': 'Reject',
  // Not shown at present.
  'notif.history': 'Earlier',
  // Notifications, one line each, most without a full stop. {name} is a person, {group} a group; on a stream a person
  // is eight dots.
  'notif.nowFriends': 'You and {name} are now friends',
  // {name} is a group. "Hardcore" is groups.mode.hardcore.
  'notif.groupModeHardcore': '{name} switched to Hardcore mode',
  'notif.groupMemberJoinedLink': '{name} joined {group} using your invite link',
  'notif.groupMemberJoinedCode': '{name} joined {group} using your group code',
  'notif.generic': 'You have a new notification',
  'notif.coopDuoRequest': '{name} invited you on a discovery expedition',
  // "Is in": takes part.
  'notif.coopDuoAccepted': '{name} is in. Your expedition has started',
  'notif.coopDuoUnavailable': '{name} is not available for a discovery expedition right now',
  'notif.coopPartnerLeft': '{name} stepped away from your expedition',
  'notif.coopGroupStarted': '{name} started an expedition for the group',
  'notif.coopGroupStartedNamed': '{name} started an expedition for {group}',
  'notif.coopGroupCancelled': 'The expedition for {group} was called off',
  'notif.coopGroupCancelledPlain': "Your group's expedition was called off",
  'notif.coopDiscoveredDuo': 'Your expedition is complete',
  'notif.coopDiscoveredGroup': "Your group's expedition is complete",
  'notif.coopFailedKept': 'Your expedition ran out of time, but you placed enough to keep the artwork',
  'notif.coopFailed': 'Your expedition ran out of time',
  'notif.cofocusInvite': '{name} invited you to focus together',
  'notif.cofocusAccepted': '{name} accepted, so join the session',
  'notif.cofocusWaiting': '{name} is waiting for you to join',
  'notif.cofocusStarted': 'You started co-focusing with {name}',
  'notif.cofocusNoShow': '{name} didn’t join in time',
  'notif.cofocusNoReply': '{name} didn’t reply to your co-focus invite',
  'notif.cofocusRejected': '{name} declined your co-focus invite',
  'notif.selfReportExpiry': 'You have {n} min of focus to self-report to a group before it expires.',
  // {when} = "2026-03-04 18:05".
  'notif.selfReportExpiresAt': 'Expires {when}.',
  'notif.selfReportExpired': 'Expired {when}, no longer available to report.',
  // A button.
  'notif.selfReportDetails': 'More details',
  // {name} is a group, down to notif.ownerTransferred. {ach} is a badge.
  'notif.commitReminder': 'New week in {name}. Set your commitment.',
  'notif.groupAchievement': '{name} earned an achievement: {ach}!',
  'notif.weeklySummary': 'Your week in {name} study group is ready.',
  'notif.goalReminder': "Fresh start in {name}. Set or update the group's goals while the window's open.",
  // "Auto" is the choice groups.delegateAuto.
  'notif.fallbackReset':
    'Your chosen successor for {name} is no longer available, so ownership reset to Auto. Pick a new one anytime.',
  'notif.ownerTransferred': "You're now the owner of {name}, because the previous owner left.",
  // {reply} is one of the texts under cheer.reply, with its emoji.
  'notif.cheerReplied': '{name} replied to your cheer: {reply}',
  'notif.cheerIgnored': "{name} saw your cheer but didn't reply",
  // A button.
  'notif.view': 'View',
  // {subject} is that of the e-mail; the button below opens it.
  'notif.mailCopy': 'We emailed you: {subject}',

  'notif.mailCopy.read': 'Read it',

  // A button.
  'notif.viewSummary': 'View summary',
  // {why} is one of the texts under cofocus.reason.
  'notif.cofocusRejectedWhy': '{name} declined: {why}',
  'notif.cofocusLonger': '{name} declined and asked for a longer session ({n}m)',
  'notif.cofocusShorter': '{name} declined and asked for a shorter session ({n}m)',

  // What the list shows: choices side by side, so keep them short.
  'notif.filter.all': 'All',
  'notif.filter.cheers': 'Cheers',
  'notif.filter.cofocus': 'Co-focus',
  'notif.filter.groups': 'Study groups',
  'notif.filter.friends': 'Friends',

  'notif.coopDiscoveredGroupNamed': 'The expedition for {group} is complete',
  // {name} is the name of a badge, {n} how many more.
  'notif.groupBadge': '{group} earned {name}',
  'notif.groupBadgeMore#one': '{group} earned {name} and {n} more',
  'notif.groupBadgeMore#other': '{group} earned {name} and {n} more',

  // A dialog with an e-mail; "us" are the people behind Tovrin.
  'mail.copy.title': 'From us',
  'mail.copy.sentTo': 'Sent to {email}',
  'mail.copy.replyNote': 'If a reply is needed, you can send it to us from your email.',
  'mail.copy.expired': 'This one is old enough that we no longer keep a copy. It was still sent.',
  'mail.copy.failed': "We couldn't fetch this one. Try again in a moment.",
  'mail.copy.empty': 'There was nothing to show from this one.',
} as const;
