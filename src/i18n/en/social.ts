export const social = {
  // A setting.
  'social.nameOnStream': 'Show my first name on streams',
  'social.nameOnStreamHint':
    "When a study room or co-focus you're in is shown on someone's stream, viewers see only your pet. Turn this on to show your first name too (never your last name).",
  // Not shown at present, with its tooltip.
  'social.button': 'I was with people',

  'social.button.tooltip':
    'Did you spend time with people? Anything counts: a meal, a call, a visit, a chat. Credits the Social track.',
  // Before a number of minutes: for so long the user was with people.
  'social.connected': 'Connected',
  // A page, then its tabs.
  'social.title': 'Social',
  'social.tab.friends': 'Friends',
  'social.tab.groups': 'Study groups',
  'social.offline.banner':
    "You're offline, so this is your last saved data. Reconnect to the internet to see live updates and use social features.",
  'social.offline.reply': 'Reconnect to the internet to reply.',

  // The page of those without an account: a small line on top, a large title, a text, four cards and two buttons.
  'social.landing.eyebrow': 'Tovrin is better with friends',
  'social.landing.title': 'Focus together, grow together',
  'social.landing.subtitle':
    'Create a free account to bring people into your focus world. Keep each other on track and celebrate every win.',
  'social.landing.cofocus.title': 'Focus side by side',
  'social.landing.cofocus.desc': 'Start a live co-focus session with a friend and stay in sync, minute for minute.',
  'social.landing.cheers.title': 'Send a little cheer',
  'social.landing.cheers.desc': 'Nudge friends with encouragements and hype each other up between sessions.',
  'social.landing.groups.title': 'Join study groups',
  'social.landing.groups.desc': 'Focus in shared rooms, set group goals, and discover exciting mysteries together.',
  'social.landing.growth.title': 'Track your bond',
  'social.landing.growth.desc': 'Build streaks together, see who you focus with most, and earn glory as a team.',
  'social.landing.cta': 'Create free account',
  'social.landing.login': 'Log in',
  // Not shown at present.
  'social.landing.ctaNote': 'It’s free, and everything you’ve done so far comes with you.',

  'social.tab.notifications': 'Notifications',

  // A page, and its entry in the menu.
  'friends.title': 'Friends',
  // Not shown at present.
  'friends.signInPrompt': 'Sign in to your Tovrin account (in Settings) to add friends and cheer each other on.',
  // A heading, and the button that copies the code; then what the button says for a moment.
  'friends.yourCode': 'Your invite code',
  'friends.codeHint': 'Share this with a friend so they can add you.',
  'friends.copy': 'Copy',
  'friends.copied': 'Copied!',
  'friends.addTitle': 'Add a friend',
  'friends.addHint': "Enter a friend's invite code to send a request.",
  'friends.manageAccess': 'Privacy settings',
  // A tooltip: more that can be done with this friend.
  'friends.more': 'More',
  'friends.block': 'Block',
  'friends.blockConfirm': 'Block {name}?',

  // What follows when the user blocks somebody: a list under the question. "They" is one person.
  'friends.blockPoint.unfriend': 'You’ll no longer be friends.',
  'friends.blockPoint.profile': 'They won’t be able to see your profile.',
  'friends.blockPoint.request': 'They can’t send you a friend request.',
  'friends.blockPoint.groups':
    'They can’t join any group you own (private or public). You can still join groups they own.',
  'friends.blockPoint.youSee': 'You can still see their profile.',
  'friends.blockPoint.youRequest': 'You won’t be able to send them a friend request either.',
  'friends.blockPoint.cofocusKept':
    'Your shared co-focus history is kept. It’s a record, and it’ll still be there if you ever reconnect.',

  'friends.addPlaceholder': "Enter a friend's code",
  'friends.add': 'Add',
  'friends.requestSent': 'Request sent!',
  'friends.nowFriends': "You're now friends",
  // Not shown at present, as the next one.
  'friends.incoming': 'Friend requests',
  'friends.accept': 'Accept',
  // The button that turns an invitation down.
  'friends.decline': 'Decline',
  'friends.yourFriends': 'Friends',
  'friends.refresh': 'Refresh',
  'friends.noFriends': 'No friends yet. Share your code to get started.',
  // A button on a friend.
  'friends.cheer': 'Cheer them on',
  // Not shown at present, as the next two.
  'friends.cheerSent': 'Cheer sent!',
  'friends.cheerConfirm': 'Send {name} a cheer?',
  'friends.requestsMoved#one': 'You have {n} friend request. See the Notifications tab to accept.',
  'friends.requestsMoved#other': 'You have {n} friend requests. See the Notifications tab to accept.',
  // A tooltip. Read aloud, a name follows.
  'friends.viewProfile': 'View profile',
  // A button, and the dialog that it opens. "These" are the two kinds below.
  'friends.mute': 'Mute',
  'friends.muteHint': 'Stop receiving these from this friend.',
  'friends.muteCheers': 'Mute cheers',
  'friends.muteCofocus': 'Mute co-focus invites',
  'friends.muteSave': 'Save',
  // A button; it asks first.
  'friends.remove': 'Unfriend',
  'friends.removeConfirm':
    'Unfriend {name}? You can add them again later, and your cheer history together is kept. Your personal focus stays too: every hour you spent co-focusing still counts toward your own focus time and sessions.',
  // A heading: requests that nobody has answered yet.
  'friends.pending': 'Pending',
  'friends.cancel': 'Cancel',
  // Not shown at present, as the next one.
  'friends.cheeredYou': '{who} cheered you on',
  'friends.weekMin': '{n} min this week',
  // Tooltips of small figures.
  'friends.weekFocusTip': 'Total focus this week',
  'friends.cofocusTip': 'Total co-focus this week',
  'friends.streakTip': 'Day streak',
  // States of a friend. "Focusing" stands on a small badge.
  'friends.online': 'Online',
  'friends.offline': 'Offline',
  'friends.focusing': 'Focusing',
  // Not shown at present, down to friends.shareMovedToSettings.
  'friends.sharesNothing': 'Keeps their progress private',
  'friends.shareTitle': 'What friends can see',
  'friends.shareHint': 'Choose what you share. Everything else stays with you.',
  'friends.shareLevel': 'My level',
  'friends.shareStreak': 'My streak',
  'friends.shareMinutes': 'My focus time this week',
  'friends.shareTask': 'What I’m working on',
  'friends.shareAchievements': 'My achievements',
  'friends.shareTracks': 'My growth tracks',
  'friends.footer': 'Friends see only what you choose to share.',
  'friends.shareMovedToSettings': 'You choose what friends see in Settings → Privacy.',
  // Under the field for a code.
  'friends.ownCode': 'That is your own code. Share it with a friend instead.',
  'friends.requestWaiting': 'A friend request is waiting for you in Notifications.',
} as const;
