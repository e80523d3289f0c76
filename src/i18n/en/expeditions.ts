export const expeditions = {
  // An expedition is a sky that two friends or a group fill together. The first text is not shown at present.
  'coop.title': 'Discovery expeditions',
  'coop.duoTitle': 'An expedition with your friend',
  'coop.groupTitle': "Your group's expedition",
  'coop.starsSoFar#one': '{count} star so far',
  'coop.starsSoFar#other': '{count} stars so far',
  'coop.invited': 'Someone invited you on a discovery expedition.',
  // Two buttons: the user answers an invitation.
  'coop.accept': "I'm in",
  'coop.decline': 'Not now',
  // A button: leaves the expedition for now.
  'coop.leave': 'Step away',
  'coop.waitingOnThem': 'Waiting for them to answer',

  // Not shown at present.
  'coop.status.answer': 'Answer the invitation',
  'coop.status.done': 'Your expedition is complete',
  'coop.status.ranOut': 'It ran out of time, but the artwork is yours',
  // Not shown at present.
  'coop.status.takeItBack': 'Take your invitation back',

  // A button: takes an invitation back.
  'coop.withdraw': 'Take it back',
  'coop.youLeft': 'You stepped away. The expedition carries on without you.',

  'coop.group.none': 'No expedition is running for this group.',
  'coop.group.joinedAfter': 'An expedition is running. You joined after it began, so you will be part of the next one.',
  // Other members, beside their pets.
  'coop.group.othersOnline#one': '{n} other online',
  'coop.group.othersOnline#other': '{n} others online',
  'coop.group.othersFocusing#one': '{n} other focusing',
  'coop.group.othersFocusing#other': '{n} others focusing',
  // "One" is an expedition.
  'coop.group.ownerHint': 'You can open one for everyone. It runs for a day.',
  'coop.group.memberHint': "Only the group's owner, or whoever is covering for them, can open one.",
  // A button; it asks first, in a dialog of a title, two texts and a button.
  'coop.group.start': 'Open one for the group',
  'coop.group.startTitle': 'Open an expedition?',
  'coop.group.startBody':
    'One sky for the whole group, open for a day. It grows while members run their focus timer in a group session.',
  'coop.group.startRule': 'One per group per day, and calling it off does not give the day back.',
  'coop.group.startConfirm': 'Open it',
  // A button for the owner; it asks first, as above. {time} = "2h 5m", here and in all texts below.
  'coop.group.callOff': 'Call it off',
  'coop.group.callOffTitle': 'Call off this expedition?',
  'coop.group.callOffBody': 'It ends for everyone, and what you have filled so far will not be discovered.',
  'coop.group.callOffRule': 'Your group cannot start another one for {time}.',
  'coop.group.callOffConfirm': 'Call it off',

  'coop.youLeftStillWatching': 'You can still watch it fill.',

  // Hours and minutes of focus, of all members.
  'coop.group.together': '{h}h {m}m together',
  'coop.group.togetherMinutes': '{m}m together',
  // Follows the stars, after " · ".
  'coop.group.endsIn': 'ends in {time}',
  'coop.group.fillRule': 'It grows while members run their focus timer in a group session. Everyone’s time counts.',
  // A dialog, and the tooltip that opens it. "Discovery museum" is coop.group.museum.
  'coop.group.explainTitle': 'What is an expedition?',
  'coop.group.explainLabel': 'About expeditions',
  'coop.group.explainWhat':
    'Your group fills one night sky together. Somewhere in it is a hidden shape, and every star brings you closer to it.',
  'coop.group.explainEnds':
    'It runs for a day. When the shape is discovered in time, it goes to your Discovery museum.',
  // Not shown at present, as the next one.
  'coop.group.tally#one': 'So far, {n} member contributed {time} and revealed {stars}.',
  'coop.group.tally#other': 'So far, {n} members contributed {time} and revealed {stars}.',
  'coop.group.tallyStars#one': '{count} star',
  'coop.group.tallyStars#other': '{count} stars',
  'coop.group.contribute': 'Contribute to the expedition',
  // Not shown at present.
  'coop.group.history': 'Past expeditions',
  'coop.group.historyEmpty': 'Nothing finished yet.',
  'coop.group.museum': 'Discovery museum',
  // Who made a sky: names, and how many others do not want to be named.
  'coop.group.museumHidden#one': '+{n} not named',
  'coop.group.museumHidden#other': '+{n} not named',
  'coop.group.museumMakers#one': '{names} · +{n} not named',
  'coop.group.museumMakers#other': '{names} · +{n} not named',
  'coop.group.notYours': 'This one finished before you joined.',
  // In place of the sky's name.
  'coop.group.unnamed': 'Not named yet',

  // Not shown at present, as the next two.
  'coop.detail.filledBy': 'Filled by {names}',
  'coop.detail.hiddenOne': 'and 1 more who asked not to be named',
  'coop.detail.hiddenMany#one': 'and {count} more who asked not to be named',
  'coop.detail.hiddenMany#other': 'and {count} more who asked not to be named',
  // After the heading coop.detail.contributors. {names} is a list.
  'coop.detail.namedAndHidden#one': '{names}, and {count} more who asked not to be named',
  'coop.detail.namedAndHidden#other': '{names}, and {count} more who asked not to be named',
  'coop.detail.allHidden#one': '{count} who asked not to be named',
  'coop.detail.allHidden#other': '{count} who asked not to be named',
  'coop.detail.redacted': 'The words on this one were taken down. The stars stay.',
  // Not shown at present.
  'coop.detail.ranOut': 'It ran out of time, but enough was filled to keep the artwork.',
  'coop.detail.lost': 'It ran out of time before the shape came through.',

  'coop.group.starsMinutes#one': '{count} star so far · {min} min',
  'coop.group.starsMinutes#other': '{count} stars so far · {min} min',
  'coop.group.helped#one': '{n} member has helped so far',
  'coop.group.helped#other': '{n} members have helped so far',
  'coop.group.helpedNone': 'Be the first to help.',
  // Among the names of those who helped: the user.
  'coop.group.helperYou': 'You',
  'coop.group.keepHelping': 'Keep helping',

  // A button: goes on with an expedition that the user has left.
  'coop.rejoin': 'Rejoin',
  'coop.group.opening': 'Opening…',

  // A question; its button is coop.leave.
  'coop.stepAway.title': 'Step away from this expedition?',
  'coop.stepAway.body':
    'While you are away the sky stops filling for both of you, and the time you spend away does not count.',
  'coop.stepAway.rule':
    'You can rejoin while the expedition is still running. If you do not come back before its time is up, it will not be discovered.',

  'coop.youLeftCanRejoin': 'You can rejoin while it is still running.',

  // How the group's last expedition ended.
  'coop.group.endedDiscovered': "Your group discovered the last expedition's shape.",
  'coop.group.endedRanOut': 'The last expedition ran out of time.',
  'coop.group.endedCalledOff': 'The last expedition was called off.',
  'coop.group.endedEveryoneLeft': 'Everyone stepped away, so the last expedition ended.',
  'coop.group.nextIn': 'You can open the next one in {time}.',
  'coop.group.nextInCooldown':
    'You stepped away from an expedition a little while ago, so you can open the next one in {time}.',
  'coop.group.memberNextIn':
    "The next one can be opened in {time}. Only the group's owner, or whoever is covering for them, can open one.",

  'coop.detail.noteLabel': 'A note on this one',
  'coop.detail.notePlaceholder': 'something to remember the day by…',
  'coop.detail.undiscovered': 'Not discovered, but small steps worthy of remembrance',
  'coop.detail.noDrawing': 'this sky has no drawing to show',
  'coop.detail.contributors': 'Expeditioners who contributed:',

  // Not shown at present.
  'coop.emptyBody': 'No expedition is running. Ask a friend, and fill a sky together.',
  'coop.groupEmptyBody': 'None of your study groups has an expedition running right now.',
  'coop.openStudyGroups': 'Go to your study groups',
  'coop.groupNoGroups': 'Join or create a study group to go on expeditions together.',
  'coop.groupGuestPitch': 'Study groups fill night skies together. Make a free account to join one.',
  // Not shown at present.
  'coop.askAFriend': 'Ask a friend',
  // A button on a friend, and the title of the dialog that it opens.
  'coop.askForSky': 'Discovery expedition',
  'coop.asked': 'Invited {name} on a discovery expedition.',

  // "Focus together" is the session that cofocus.title names.
  'coop.duoInvite.body':
    "One artwork the two of you fill for a day. It grows while you're in a Focus together session with both timers running.",
  'coop.duoInvite.rules':
    'Your invite waits a while for an answer, then it lapses. Each of you can go on one expedition a day, whether you asked or were asked.',
  'coop.duoInvite.ask': 'Ask {name}',
  // {n} is a duration: "12m".
  'coop.duoInvite.lapsesIn': 'It lapses in {n} if they do not answer.',
  'coop.duoInvite.offlineTitle': '{name} is offline right now',
  'coop.duoInvite.offlineBody':
    'Send the invite anyway? They can accept it when they come back. It waits {time} for an answer, then lapses. Until then you can take it back to ask someone else.',
  'coop.duoInvite.offlineBodyNoTime':
    'Send the invite anyway? They can accept it when they come back. If they do not answer in time, it lapses. Until then you can take it back to ask someone else.',
  'coop.duoInvite.sendAnyway': 'Send anyway',

  'coop.groups.pitch':
    'Your study groups fill a sky together. It grows while members run their focus timer in a group session.',
  // Headings of lists, and the link to all groups.
  'coop.groups.yours': 'Your study groups',
  'coop.groups.allGroups': 'All groups',
  'coop.groups.runningNow': 'Running now',
  'coop.groups.helped#one': '{n} person helped',
  'coop.groups.helped#other': '{n} people helped',
  // Not shown at present, as the next two.
  'coop.groups.discoveredToday': 'Discovered today',
  'coop.groups.ranOutToday': 'Ran out of time today',
  'coop.groups.calledOffToday': 'Called off today',
  'coop.groups.noneToday': 'No expedition yet today',
  'coop.groups.otherGroups': 'Other groups',
  // How a group's last expedition ended, in one short line.
  'coop.groups.lastDiscovered': 'Expedition discovered',
  'coop.groups.lastRanOut': 'Expedition ran out of time',
  'coop.groups.lastCalledOff': 'Expedition called off',
  'coop.groups.nextIn': 'The next one can start in {time}',
  'coop.groups.nextNow': 'The next one can start now',
  // A button.
  'coop.groups.contribute': 'Contribute',

  'coop.duoTitleWith': 'An expedition with {name}',
  'coop.duoTitleStranger': 'An expedition with a stranger',

  'coop.duo.pitch':
    'Pick a friend and fill one sky together for a day. It grows while you focus together with both timers running.',
  // A button; then what a friend's card says, in one short line. {n} is a duration.
  'coop.duo.invite': 'Invite',
  'coop.duo.invitedYou': 'Invited you',
  'coop.duo.inviteSent': 'Invite sent',
  'coop.duo.inviteSentLapses': 'Invite sent, lapses in {n}',
  'coop.duo.withYou': 'On an expedition with you',
  'coop.duo.nextIn': 'Your next expedition opens in {time}',
  // Headings above friends.
  'coop.duo.sectionRunning': 'Your expedition',
  'coop.duo.sectionAll': 'Your friends',
  'coop.duo.sectionInvites': 'Invitations',
  'coop.duo.sectionAvailable': 'Available',
  'coop.duo.sectionOthers': 'Other friends',
  'coop.duo.sectionBusy': 'Not available right now',
  'coop.duo.available': 'Available',
  // Why a friend cannot be asked. {time} is a moment: "18:05", "Tue 18:05" or "12 May".
  'coop.duo.busyLive': 'On an expedition with someone. Available from {time}.',
  'coop.duo.busyLiveNoTime': 'On an expedition with someone.',
  'coop.duo.busyDaily': 'Had an expedition recently. Available from {time}.',
  'coop.duo.busyCooldown': 'Taking a short break from expeditions. Available from {time}.',
  'coop.duo.busyGeneric': 'Not available right now.',
  'coop.duo.waitingOn': "You've asked {name}. Take that back first to invite someone else.",
  'coop.duo.noFriends': 'Expeditions are made with friends. Add one to get started.',
  // In place of the friends.
  'coop.duo.stateLoading': 'Looking for your expeditions…',
  'coop.duo.stateUnknown': "Your expeditions can't be loaded right now. Invites come back once Tovrin answers.",
  'coop.duo.allFriends': 'All friends',
  'coop.duo.youLeft': 'You stepped away, so it has stopped filling for both of you.',
  'coop.duo.partnerLeft': 'Your friend stepped away, so it has stopped filling for both of you.',
  'coop.duo.friendLeft': 'Left your expedition',
  'coop.duo.notOverWith':
    'Your expedition with {name} is not over until its time is up, so you cannot start another one before then.',
  'coop.duo.notOver': 'Your expedition is not over until its time is up, so you cannot start another one before then.',

  // Why an expedition does not begin.
  'coop.refusal.not_ready': 'No expedition is ready just yet. Try again a little later.',
  'coop.refusal.cooldown': 'Give it a moment before starting another.',
  'coop.refusal.daily': "You've already had one today. Another tomorrow.",

  // As the texts without Days and Hours above, for an expedition that does not run for a single day. Change only what
  // tells the time.
  'coop.group.ownerHintDays#one': 'You can open one for everyone. It runs for {n} day.',
  'coop.group.ownerHintDays#other': 'You can open one for everyone. It runs for {n} days.',
  'coop.group.ownerHintHours#one': 'You can open one for everyone. It runs for {n} hour.',
  'coop.group.ownerHintHours#other': 'You can open one for everyone. It runs for {n} hours.',
  'coop.group.startBodyDays#one':
    'One sky for the whole group, open for {n} day. It grows while members run their focus timer in a group session.',
  'coop.group.startBodyDays#other':
    'One sky for the whole group, open for {n} days. It grows while members run their focus timer in a group session.',
  'coop.group.startBodyHours#one':
    'One sky for the whole group, open for {n} hour. It grows while members run their focus timer in a group session.',
  'coop.group.startBodyHours#other':
    'One sky for the whole group, open for {n} hours. It grows while members run their focus timer in a group session.',
  'coop.group.startRuleDays#one': 'One per group every {n} day, and calling it off does not give that time back.',
  'coop.group.startRuleDays#other': 'One per group every {n} days, and calling it off does not give that time back.',
  'coop.group.startRuleHours#one': 'One per group every {n} hour, and calling it off does not give that time back.',
  'coop.group.startRuleHours#other': 'One per group every {n} hours, and calling it off does not give that time back.',
  'coop.group.explainEndsDays#one':
    'It runs for {n} day. When the shape is discovered in time, it goes to your Discovery museum.',
  'coop.group.explainEndsDays#other':
    'It runs for {n} days. When the shape is discovered in time, it goes to your Discovery museum.',
  'coop.group.explainEndsHours#one':
    'It runs for {n} hour. When the shape is discovered in time, it goes to your Discovery museum.',
  'coop.group.explainEndsHours#other':
    'It runs for {n} hours. When the shape is discovered in time, it goes to your Discovery museum.',

  'coop.duoInvite.bodyDays#one':
    "One artwork the two of you fill for {n} day. It grows while you're in a Focus together session with both timers running.",
  'coop.duoInvite.bodyDays#other':
    "One artwork the two of you fill for {n} days. It grows while you're in a Focus together session with both timers running.",
  'coop.duoInvite.bodyHours#one':
    "One artwork the two of you fill for {n} hour. It grows while you're in a Focus together session with both timers running.",
  'coop.duoInvite.bodyHours#other':
    "One artwork the two of you fill for {n} hours. It grows while you're in a Focus together session with both timers running.",
  'coop.duoInvite.rulesDays#one':
    'Your invite waits a while for an answer, then it lapses. Each of you can go on one expedition every {n} day, whether you asked or were asked.',
  'coop.duoInvite.rulesDays#other':
    'Your invite waits a while for an answer, then it lapses. Each of you can go on one expedition every {n} days, whether you asked or were asked.',
  'coop.duoInvite.rulesHours#one':
    'Your invite waits a while for an answer, then it lapses. Each of you can go on one expedition every {n} hour, whether you asked or were asked.',
  'coop.duoInvite.rulesHours#other':
    'Your invite waits a while for an answer, then it lapses. Each of you can go on one expedition every {n} hours, whether you asked or were asked.',

  'coop.duo.pitchDays#one':
    'Pick a friend and fill one sky together for {n} day. It grows while you focus together with both timers running.',
  'coop.duo.pitchDays#other':
    'Pick a friend and fill one sky together for {n} days. It grows while you focus together with both timers running.',
  'coop.duo.pitchHours#one':
    'Pick a friend and fill one sky together for {n} hour. It grows while you focus together with both timers running.',
  'coop.duo.pitchHours#other':
    'Pick a friend and fill one sky together for {n} hours. It grows while you focus together with both timers running.',
  'coop.duo.guestPitch': 'Two friends can fill a night sky together. Make a free account to invite one.',

  'coop.refusal.dailyDays#one': "You've already had one in the last {n} day. Another once it has passed.",
  'coop.refusal.dailyDays#other': "You've already had one in the last {n} days. Another once they have passed.",
  'coop.refusal.dailyHours#one': "You've already had one in the last {n} hour. Another once it has passed.",
  'coop.refusal.dailyHours#other': "You've already had one in the last {n} hours. Another once they have passed.",
  'coop.refusal.pending': "You've already asked someone. Take that back first.",
  'coop.refusal.live': 'You are on an expedition already, so you cannot start another one until this one is concluded.',
  'coop.refusal.liveWith':
    'You are in an active expedition with {name}, so you cannot start another one until this one is concluded.',
  'coop.refusal.unavailable': 'They are not available for a discovery expedition at this moment. Try again later.',
  'coop.refusal.unavailableNamed':
    '{name} is not available for a discovery expedition at this moment. Try again later.',
  'coop.refusal.not_found': "That friend isn't on your list any more.",
  'coop.refusal.empty': "There's nobody in this group yet to fill one with.",
  'coop.refusal.generic': "That didn't work. Try again in a moment.",
} as const;
