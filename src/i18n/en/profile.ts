export const profile = {
  // Not shown at present.
  'profile.soon': 'Coming soon',
  // Tooltips of buttons on somebody's profile. "They" is one person, in all of these texts.
  'profile.addFriend': 'Add friend',
  'profile.requestPending': 'Request sent',
  'profile.acceptRequest': 'Accept friend request',
  'profile.rejectRequest': 'Reject friend request',
  'profile.gone': 'This account no longer exists.',
  'profile.requestSent': 'Friend request sent.',
  // Not shown at present, as the next two.
  'profile.cheer': 'Cheer them on',
  'profile.cheerHint': 'Send them a few kind words',
  'profile.cofocus': 'Focus together',
  // Toasts.
  'profile.cofocusSent': 'Focus invite sent to {name}.',
  'profile.cheerSent': 'Cheer sent to {name}.',
  // Entries of a menu.
  'profile.mute': 'Mute',
  'profile.unmute': 'Unmute',
  // Not shown at present, down to profile.block.
  'profile.muted': 'Muted {name}.',
  'profile.unmuted': 'Unmuted {name}.',
  'profile.unfriend': 'Unfriend',
  'profile.block': 'Block',
  'profile.unblock': 'Unblock',
  // A toast; the next two stand in place of the profile.
  'profile.blocked': 'Blocked {name}.',
  'profile.blockedByNote': 'This person isn’t available.',
  'profile.peekHiddenNote': 'Full profiles are hidden in public groups. You can show them in Settings → Privacy.',
  // Not shown at present.
  'profile.workingOn': 'Working on {task}',
  // Labels of single figures.
  'profile.daysWithTovrin': 'Days with Tovrin',
  'profile.cofocusStreak': 'Co-focus streak',
  'profile.cofocusTotal': 'Time together',
  'profile.cheersGot': 'They cheered you',
  'profile.cheersGave': 'You cheered them',
  'profile.cofocusOverTime': 'Time co-focused together',

  // Five tabs in a narrow row, three of them further below: one short word each.
  'profile.tab.general': 'General',
  'profile.tab.sky': 'Sky',

  // Whose skies are shown. "On their own": by this person alone.
  'profile.sky.filter.all': 'All constellations',
  'profile.sky.filter.solo': 'On their own',
  'profile.sky.filter.duo': 'With a friend',
  'profile.sky.filter.group': 'With a group',
  'profile.sky.total#one': '{n} constellation',
  'profile.sky.total#other': '{n} constellations',
  // Badges on small pictures, and choices: one short word.
  'profile.sky.kind.solo': 'Solo',
  'profile.sky.kind.duo': 'Duo',
  'profile.sky.kind.group': 'Group',
  'profile.sky.emptyAll': '{name} has no constellations to show yet.',
  'profile.sky.emptyNo.solo': '{name} has no constellations of their own to show yet.',
  'profile.sky.emptyNo.duo': '{name} has no constellations with a friend to show yet.',
  'profile.sky.emptyNo.group': '{name} has no constellations with a group to show yet.',
  'profile.sky.failed': 'Their sky could not be loaded just now.',

  'profile.tab.growth': 'Growth',
  'profile.tab.glory': 'Glories',
  'profile.tab.charts': 'Charts',

  'profile.tabLocked': 'This part of their profile is private.',

  'profile.journey.title': 'Journey of {name}',
  // Read aloud only.
  'profile.journey.loading': 'Charting their Journey…',
  // A badge of a stage.
  'profile.journey.theyAreHere': 'They are here',
  // Not shown at present, down to profile.chartCalendar.
  'profile.journey.workingToward': 'Working toward this',
  'profile.journey.reached': 'Reached',
  'profile.journey.notReached': 'Not reached yet',
  'profile.journey.nothingAtThisLevel': 'Nothing new at this level',

  'profile.chartsEmpty': 'No charts to show yet.',
  'profile.chartCalendar': 'Focus calendar',
  // The title of a chart.
  'profile.whenTheyFocus': 'When they focus',
  // A tick box under a chart.
  'profile.compareSpider': 'Compare with mine',
  // The pet's age: the parts are joined with blanks and stand in {age}: "1y 2mo 3d old".
  'profile.ageY': '{n}y',
  'profile.ageMo': '{n}mo',
  'profile.ageD': '{n}d',
  'profile.ageOld': '{age} old',
  // A badge.
  'profile.focusingNow': 'Focusing',
  // Not shown at present, as the next one.
  'profile.focusingOn': 'Focusing on {task}',
  'profile.chartsCaption': 'Their focus, as they share it.',
  'profile.earnedCount': 'Earned {n} of {total}',
  'profile.allCategories': 'All categories',
  'profile.nCategories#one': '{n} category',
  'profile.nCategories#other': '{n} categories',
  // Not shown at present.
  'profile.notEarned': 'Not earned yet',
  // How near a badge is, in percent.
  'profile.progressPct': '{n}% there',

  'blocked.title': 'Blocked users',
  'blocked.empty': 'You haven’t blocked anyone.',
  'blocked.unblock': 'Unblock',

  // A table in the settings: things in rows, people in three columns with tick boxes.
  'privacy.title': 'Who can see what',
  'privacy.intro':
    'You decide what other people see of you. Tick a box and that group of people can see it; clear it and it’s hidden from them.',

  // Headings of narrow columns: one short word. "Private" and "Public" stand for members of such groups.
  'privacy.ctx.friends': 'Friends',
  'privacy.ctx.privateGroups': 'Private',
  'privacy.ctx.publicGroups': 'Public',

  'privacy.all': 'All profile',
  'privacy.help': 'What do these mean?',

  'privacy.help.title': 'Who can see what',
  // Not shown at present.
  'privacy.help.close': 'Close',
  'privacy.help.contexts':
    'Friends are the people you added. Private stands for members of your private groups, and Public for members of the public groups you’re in.',

  // Names of rows: short. The texts under privacy.tip explain them.
  'privacy.attr.onlineStatus': 'Online status',
  'privacy.attr.petName': 'Pet name',
  'privacy.attr.petCustomization': 'Pet look',
  'privacy.attr.level': 'My level',
  'privacy.attr.streak': 'My streak',
  'privacy.attr.growth': 'My growth',
  'privacy.attr.achievements': 'My achievements',
  'privacy.attr.charts': 'My charts',
  'privacy.attr.skiesSolo': 'My own constellations',
  'privacy.attr.skiesDuo': 'Constellations with a friend',
  'privacy.attr.skiesGroup': 'Constellations with a group',

  'privacy.tip.skiesSolo': 'The constellations you filled on your own. You can still hide single ones.',
  'privacy.tip.skiesDuo': 'The constellations you filled together with a friend.',
  'privacy.tip.skiesGroup': 'The constellations you filled with a study group.',

  // What friends see as the task of this moment.
  'privacy.attr.working': "What I'm working on",
  'privacy.attr.friendRequests': 'Friend requests',

  'privacy.tip.onlineStatus': 'Whether you’re online, and whether you’re focusing right now.',
  'privacy.tip.petName': 'The name you gave your Tovrin pet.',
  'privacy.tip.petCustomization': 'The colours and accessories your Tovrin wears.',
  'privacy.tip.level': 'Your overall level and the stage you’ve reached.',
  'privacy.tip.streak': 'How many days in a row you’ve focused.',
  // The five are named as under track.
  'privacy.tip.growth': 'How your Mind, Body, Discipline, Bond and Social tracks are growing.',
  'privacy.tip.achievements': 'The badges you’ve earned in the Hall of Glory.',
  'privacy.tip.charts': 'Your focus calendar and the other charts, without your task names.',
  // "Online status" is the row above.
  'privacy.tip.working': 'The task you are focusing on right now. Requires Online status to be on.',
  'privacy.tip.friendRequests': 'Whether members of your groups can send you a friend request.',

  // A setting, and the dialog of five paragraphs that explains it.
  'publicProfiles.title': 'Public groups',
  'publicProfiles.label': 'See other members’ full profiles',
  'publicProfiles.help': 'Why are they hidden?',
  'publicProfiles.help.title': 'Full profiles in public groups',
  'publicProfiles.p1':
    'Tovrin is a focus buddy built on trust. We don’t police how honestly people log their focus time or their activities. That’s kind of the point.',
  'publicProfiles.p2':
    'The catch: a personal profile can hold time that people entered themselves, so its numbers say what someone reports, not what a timer saw.',
  'publicProfiles.p3':
    'That’s why public groups hide the full profiles of other members at first. Tick the box to see them, and take the numbers with a pinch of salt.',
  'publicProfiles.p4':
    'A public group’s own focus time is different. It counts only live focus in the group’s room, so nobody climbs the board by typing in “10 hours”.',
  'publicProfiles.p5':
    'Private groups run on the same trust as the rest of Tovrin: you know each other, so full profiles show there as each member allows.',
} as const;
