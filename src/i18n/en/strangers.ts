export const strangers = {
  // A button. Where it cannot be used, the reason from stranger.blocked follows in its tooltip, after a colon.
  'stranger.lobby.start': 'Focus with a stranger',
  'stranger.lobby.minutes': '{minutes} min',

  'stranger.length.title': 'How long do you want to sit?',
  'stranger.length.body':
    'This sets your own timer. You are matched with whoever is waiting, however long they are sitting for. When one of you finishes, we look for someone else.',
  'stranger.length.confirm': 'Find someone',
  'stranger.length.confirmResting': "Yes, I'm working today",
  // Not shown at present.
  'stranger.length.restBody': 'Today is one of your days off. Going ahead makes it a working day.',

  'stranger.blocked.queued': 'You are already waiting for someone.',
  'stranger.blocked.sitting': 'You are already focusing with a stranger.',
  'stranger.blocked.friend': 'You are focusing with a friend right now. Finish with them first.',
  'stranger.blocked.room': 'You are in a study room right now. Leave the room first.',
  'stranger.blocked.break': 'You are on a break. Once it is over, you can find someone.',
  'stranger.blocked.timeOff': 'Today is one of your days off. Say you are working today to find someone.',
  'stranger.blocked.offline': 'There is no connection right now, so we cannot find anyone for you.',
  // A button: opens what is going on.
  'stranger.blocked.open': 'Show me',

  'stranger.intro.body':
    'We pair you with another person who is waiting. You each keep your own timer and focus side by side: two pets, nothing to say.',
  'stranger.intro.guest':
    'You do not need an account. They will not see your name or your pet: they see a random pet with a made-up name, and your country.',
  // "Public" is privacy.ctx.publicGroups, "Settings > Privacy" the way to a tab.
  'stranger.intro.account':
    'They see your country, and your pet and its name if you show those to Public in Settings > Privacy. A friend sees what friends see. Never your real name or photo.',
  'stranger.intro.continue': 'Continue',

  // For guests without an account: a title and a text. It speaks of the connection, and blames nobody.
  'stranger.limit.minute.title': 'Too many tries from this connection',
  'stranger.limit.minute.body':
    'There have been a lot of tries from this connection in the last minute, so new ones are paused for a moment.',
  'stranger.limit.day.title': "That is today's guest limit",
  'stranger.limit.day.body':
    'Guests can start only so many sessions a day from one connection, and this connection has used them all.',
  'stranger.limit.waiting.title': 'Several guests are already waiting from here',
  'stranger.limit.waiting.body':
    'A few guests on this connection are already waiting in the queue, and only so many can wait at once.',
  // Follows the text above, as a sentence of its own. {when} = "in 5 minutes".
  'stranger.limit.clears': 'It should clear {when}.',
  'stranger.limit.invite': 'A free account is not held to this limit, so you can keep going.',
  // Follows the sentence before it.
  'stranger.limit.have': 'Already have an account?',
  'stranger.limit.create': 'Create a free account',
  'stranger.limit.notNow': 'Not now',

  'stranger.length.focusing': 'Your focus keeps running. Whoever we find joins you in it.',

  // {name} is a pet's, down to the end of the file. "They" is one person.
  'stranger.match.title': '{name} is here',
  'stranger.match.body': 'Join when you are ready. Neither timer starts until you are both in.',
  'stranger.match.theyJoined': 'They are already in, waiting for you.',
  'stranger.match.join': 'Join',
  // A button: somebody else, please.
  'stranger.match.decline': 'Not this one',
  'stranger.match.waitingFor': 'Waiting for {name} to join…',

  'stranger.wait.title': 'Looking for someone…',
  'stranger.wait.body': 'We will put you together with the next person who is waiting.',
  // Not shown at present.
  'stranger.wait.elapsed': 'Waiting for {time}',
  'stranger.wait.cancel': 'Stop waiting',

  'stranger.expired.title': 'Nobody turned up this time',
  'stranger.expired.body': 'Keep waiting for someone, or focus on your own.',
  // Two buttons.
  'stranger.expired.again': 'Keep waiting',
  'stranger.expired.solo': 'Focus alone',

  // Not shown at present.
  'stranger.sitting.waitingForThem': 'Waiting for them to join…',
  'stranger.sitting.leave': 'Leave',

  // A button; it opens a dialog, which sends the report with "Never match me…".
  'stranger.report.action': 'Report',
  'stranger.report.title': 'Report this person',
  'stranger.report.body':
    'Tell us what went wrong. We look at the sessions, not just the names, so this helps even when neither of you has an account.',
  'stranger.report.neverAgain': 'Never match me with them again',
  'stranger.report.neverAgainAccount': 'We will keep you apart on your account, wherever you sign in.',
  // Not shown at present.
  'stranger.report.sent': 'Your report was sent. Thank you.',

  'stranger.partner.reconnecting': '{name} dropped out for a moment. Their seat is being held.',
  'stranger.partner.gone': '{name} has left. Your timer keeps running.',
  // Follows "has left".
  'stranger.partner.searching': 'Looking for someone else to join you.',
  'stranger.partner.searchingOff': 'Finishing this one on your own.',

  // Two states of one button.
  'stranger.replacement.stop': 'Finish alone',
  'stranger.replacement.start': 'Find me someone else',

  // A button, and its dialog. A "sitting" is the time that two strangers focus together.
  'stranger.extend.action': 'Add time',
  'stranger.extend.done#one': 'Added {minutes} minute to your timer. We are looking for someone for afterwards.',
  'stranger.extend.done#other': 'Added {minutes} minutes to your timer. We are looking for someone for afterwards.',
  'stranger.extend.doneSeat#one':
    'Added {minutes} minute to this sitting. You have no focus running here, so no timer moved.',
  'stranger.extend.doneSeat#other':
    'Added {minutes} minutes to this sitting. You have no focus running here, so no timer moved.',
  'stranger.extend.hint': 'Only your own timer moves. Nobody can change yours, and you cannot change theirs.',
  'stranger.extend.refused': 'We could not add the time. Your timer is back where it was.',
  'stranger.extend.donePartial': 'Added what your timer had room for. It is at its longest now.',
  'stranger.extend.atMax': 'Your timer is already at its longest, so there is no time left to add.',

  // {time} = "1:30".
  'stranger.partner.heldFor': '{name} dropped out for a moment. Their seat is being held for {time}.',

  'stranger.extend.picker.room#one': 'You can add {minutes} more minute.',
  'stranger.extend.picker.room#other': 'You can add up to {minutes} more minutes.',
  // Read aloud only.
  'stranger.extend.picker.slider': 'Minutes to add',
  'stranger.extend.picker.confirm#one': 'Add {minutes} minute',
  'stranger.extend.picker.confirm#other': 'Add {minutes} minutes',
  'stranger.extend.capReason': 'This session is at its longest ({minutes} minutes), so no more time can be added.',

  'stranger.report.left': 'You left the session and your report was sent. Thank you.',
  'stranger.report.leaves': 'Sending this report also ends your session with them.',
  'stranger.refuse.generic': 'That did not work. Try again in a moment.',
} as const;
