/**
 * Holds the English texts for two modes that change what Tovrin shows: minimalist mode, under
 * 'minimal.', and streamer mode, under 'streamer.'. An item has its label under a plain key and
 * its explanation under the same key with "Desc", so the two are edited as a pair. Several texts
 * promise behavior, such as that achievements wait and play later while co-focus requests expire,
 * and must change along with it. The social texts also count their neighbors: "all five below"
 * includes "Everything else", while "the four above" leaves it out, so one more tick box there
 * makes them six and five. No text here has a placeholder.
 */
export const minimal = {
  // A setting that hides most of the panel. Each item is a tick box with a line of explanation.
  'minimal.title': 'Minimalist mode',
  'minimal.intro':
    'A quieter Tovrin for when you just want the timer. Tick anything you’d like to keep while it’s on. Everything else steps out of the way.',
  'minimal.enable': 'Turn on minimalist mode',
  'minimal.enableDesc': 'Turn it on and off here, or from the icon in the top bar.',

  'minimal.group.screen': 'What stays on screen',
  'minimal.group.screenDesc': 'Parts of the panel that minimalist mode can tuck away.',
  'minimal.group.motion': 'Movement in the background',
  'minimal.group.motionDesc': 'Everything that drifts, falls or floats behind Tovrin.',

  // “Freeze background motion” and Backgrounds are named as on their own page.
  'minimal.freezeNote':
    'Not the same as “Freeze background motion” in Backgrounds: that holds things still but leaves them there. This takes them away. The two work independently.',
  'minimal.item.bgMotion': 'Show motions',
  'minimal.item.bgMotionDesc':
    'Weather and effects over your background, the slow drift of the picture itself, and the pieces you’ve unlocked for your sky. Unticked they are gone entirely, through a focus session and a break too. Your background picture stays.',

  'minimal.group.interrupt': 'What can still interrupt you',
  'minimal.group.interruptDesc': 'Anything that arrives on its own and takes a strip of the screen.',
  'minimal.group.social': 'People',
  'minimal.group.socialDesc': 'Anything that reaches you because of somebody else.',

  'minimal.queuedNote':
    'Levels, skies and achievements aren’t lost. They wait their turn and play once you tick them again or leave minimalist mode.',
  'minimal.cofocusNote':
    'Co-focus requests are the one thing that isn’t saved for later: they expire in a few minutes, so a replayed one would only send you to a session your friend has given up on.',

  'minimal.item.petName': 'Tovrin’s name and level',
  'minimal.item.petNameDesc': 'The name and stage above the timer.',
  'minimal.item.statsPill': 'Today’s focus and tasks',
  'minimal.item.statsPillDesc': 'The little pill with minutes focused and tasks done.',
  // The tabs are those of tab.focus, tab.today and tab.tomorrow.
  'minimal.item.tabs': 'Focus, Today and Tomorrow tabs',
  'minimal.item.tabsDesc':
    'Hiding these keeps you on Focus: it’s the only way back, so Tovrin won’t leave you on another tab without one.',
  'minimal.item.logBreak': 'Log a break or activity',
  'minimal.item.logBreakDesc': 'The bar along the bottom of the Focus screen.',
  'minimal.item.notifDot': 'Notification dot',
  'minimal.item.notifDotDesc':
    'The small red dot on the menu button. Your notifications still arrive either way. This is just whether the dot appears.',
  'minimal.item.growth': 'Growth',
  'minimal.item.growthDesc': 'Levelling up, and reaching a new stage.',
  'minimal.item.sky': 'Skies',
  'minimal.item.skyDesc': 'Finishing the day’s constellation.',
  // The page hall.title.
  'minimal.item.glories': 'Hall of Glory',
  'minimal.item.gloriesDesc': 'Unlocking an achievement.',
  'minimal.item.dailyReview': 'Daily review',
  'minimal.item.dailyReviewDesc': 'Tovrin’s short look back at how the day went.',
  'minimal.item.updates': 'App updates',
  'minimal.item.updatesDesc':
    'The bar that says a new version is ready to restart into. The update still downloads and installs when you quit. This is only the bar.',
  'minimal.item.surveys': 'Feedback requests',
  'minimal.item.surveysDesc': 'The occasional question about how Tovrin is going for you.',
  'minimal.item.social': 'Everything from people',
  // "Five" are the tick boxes from cheers to "Everything else".
  'minimal.item.socialDesc': 'Ticks or clears all five below at once.',
  'minimal.item.cheers': 'Cheers from friends',
  'minimal.item.cheersDesc': 'Tovrin brings a friend’s cheer over as it arrives.',
  'minimal.item.cofocus': 'Co-focus requests',
  'minimal.item.cofocusDesc': 'An invitation to focus together, which you can accept or turn down.',
  'minimal.item.friendRequests': 'Friend requests',
  'minimal.item.friendRequestsDesc': 'Someone asking to be friends.',
  'minimal.item.groups': 'Study groups',
  'minimal.item.groupsDesc': 'Group invitations, and rooms opening up.',
  'minimal.item.otherSocial': 'Everything else',
  'minimal.item.otherSocialDesc':
    'Anything social that doesn’t fit the four above. Quiet today. It’s here so new kinds arrive already respecting your choice.',

  'streamer.title': 'Streamer mode',
  // "Dots": a hidden name shows as ••••••••. The pop-out is the small window.
  'streamer.body':
    'For when Tovrin is on a stream. Your email, devices, codes, invite links and other people\'s names show as dots, with an eye beside each one to see it and hide it again. Tovrin\'s window title and tray just say "Tovrin", and the pop-out keeps its countdown on screen.',
  // A small badge at the top of the panel. Offline it reads "On air · Offline". Keep both short.
  'streamer.onAir': 'On air',
  'streamer.onAirHint': 'Streamer mode is on. Click to turn it off.',
  'streamer.onAirOffline': 'Offline',
  'streamer.onAirOfflineHint': 'Streamer mode is on, and you’re offline. Click to turn it off.',
  // Tooltips of the eye beside a hidden value.
  'streamer.show': 'Show',
  'streamer.hide': 'Hide',
  // Read aloud only, in place of the dots.
  'streamer.hidden': 'Hidden while streaming',
} as const;
