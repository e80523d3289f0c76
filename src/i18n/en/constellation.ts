export const constellation = {
  // Chosen by how long a shared sky runs, in days or hours; the texts without Days, Hours or Window, further below,
  // are for one of a single day. Change only what tells the time.
  'constellation.info.kindsDays#one':
    'There are three kinds: your own sky, new every day, and the artworks you fill with a friend or with a study group. Those two run for {n} day.',
  'constellation.info.kindsDays#other':
    'There are three kinds: your own sky, new every day, and the artworks you fill with a friend or with a study group. Those two run for {n} days.',
  'constellation.info.kindsHours#one':
    'There are three kinds: your own sky, new every day, and the artworks you fill with a friend or with a study group. Those two run for {n} hour.',
  'constellation.info.kindsHours#other':
    'There are three kinds: your own sky, new every day, and the artworks you fill with a friend or with a study group. Those two run for {n} hours.',
  'constellation.info.duo.bodyDays#one':
    'Ask a friend, and the two of you fill one sky for {n} day. It grows while you’re in a Focus together session with both timers running. Each of you can go on one trip in that time, whether you asked or were asked.',
  'constellation.info.duo.bodyDays#other':
    'Ask a friend, and the two of you fill one sky for {n} days. It grows while you’re in a Focus together session with both timers running. Each of you can go on one trip in that time, whether you asked or were asked.',
  'constellation.info.duo.bodyHours#one':
    'Ask a friend, and the two of you fill one sky for {n} hour. It grows while you’re in a Focus together session with both timers running. Each of you can go on one trip in that time, whether you asked or were asked.',
  'constellation.info.duo.bodyHours#other':
    'Ask a friend, and the two of you fill one sky for {n} hours. It grows while you’re in a Focus together session with both timers running. Each of you can go on one trip in that time, whether you asked or were asked.',
  'constellation.info.duo.endWindow':
    'Find the shape before the expedition closes and it’s discovered. If it runs out of time, you keep the artwork as long as enough of it was lit.',
  'constellation.info.group.bodyDays#one':
    'One sky for a whole study group, open for {n} day. The group’s owner, or whoever is covering for them, opens it, and it grows while members run their focus timer in a group session.',
  'constellation.info.group.bodyDays#other':
    'One sky for a whole study group, open for {n} days. The group’s owner, or whoever is covering for them, opens it, and it grows while members run their focus timer in a group session.',
  'constellation.info.group.bodyHours#one':
    'One sky for a whole study group, open for {n} hour. The group’s owner, or whoever is covering for them, opens it, and it grows while members run their focus timer in a group session.',
  'constellation.info.group.bodyHours#other':
    'One sky for a whole study group, open for {n} hours. The group’s owner, or whoever is covering for them, opens it, and it grows while members run their focus timer in a group session.',

  // A page, and its entry in the menu. A sky is the picture that a day, a friend or a group fills; a constellation is
  // the shape hidden in it.
  'constellation.title': 'Skies',

  // Tabs. "Yours": your own sky.
  'constellation.tab.mine': 'Yours',
  'constellation.tab.duo': 'With a friend',
  'constellation.tab.group': 'In a group',

  // A page with the skies of past days.
  'constellation.galleryLabel': 'Gallery of Greatness',

  // A dialog. {time} is a clock time.
  'constellation.info.title': 'About your constellations',
  'constellation.info.what':
    'Every day has a constellation hidden in its sky. What you do lights its points one by one: a focus session, a finished task, a break, a friend you cheered on.',
  'constellation.info.why':
    'It isn’t a score. Some days you find the shape, many days you don’t, and both are fine. A new one is waiting tomorrow.',
  'constellation.info.kinds':
    'There are three kinds: your own sky, new every day, and the artworks you fill with a friend or with a study group. Those two run for a day.',
  'constellation.info.solo.title': 'Your own sky',
  'constellation.info.solo.body':
    'Your own sky fills as your day goes on. Every kind of moment places stars. Your wellbeing nudges place only a few of each kind, so there’s no need to chase them.',
  'constellation.info.solo.finish':
    'From {time}, if today had at least three kinds of moments and your focus time covers every point still dark, at 10 minutes a point, you can finish the shape once, in starlight.',
  'constellation.info.duo.body':
    'Ask a friend, and the two of you fill one sky for a day. It grows while you’re in a Focus together session with both timers running. Each of you can go on one trip a day, whether you asked or were asked.',
  'constellation.info.duo.end':
    'Find the shape before the day closes and it’s discovered. If it runs out of time, you keep the artwork as long as enough of it was lit.',
  'constellation.info.group.body':
    'One sky for a whole study group, open for a day. The group’s owner, or whoever is covering for them, opens it, and it grows while members run their focus timer in a group session.',
  'constellation.info.group.end':
    'Anyone can step away, and the others carry on. It ends when the shape is found, when its time is up, or when the owner calls it off.',
  'constellation.info.gallery':
    'A sky with five stars or more is kept in your gallery, and you choose which ones appear on your profile.',

  // Not shown at present.
  'constellation.close': 'Close',
  'constellation.back': 'Back',

  // Read aloud only: the state of a sky.
  'constellation.state.building': 'still a secret',
  'constellation.state.discovered': 'discovered',
  'constellation.state.perfected': 'perfected',

  // A celebration: a small line on top, a large title, a button. The lower case of the sky's texts is meant: they are
  // quiet.
  'constellation.celebrate.label': 'a discovery',
  'constellation.celebrate.title': "you found today's constellation",
  'constellation.celebrate.cta': 'See the sky',

  // A card with a button, offered in the evening; then the dialog that explains it. {time} is a clock time.
  'constellation.finish.title': "You've done enough today to finish this shape",
  'constellation.finish.body':
    "Finishing lights its last points in starlight, paid for by today's focus time, and the shape counts as discovered. It's final, and anything you do later still adds to it.",
  'constellation.finish.action': 'Finish the shape',
  'constellation.finish.helpLabel': 'When is this offered?',
  'constellation.finish.helpTitle': 'Finishing your shape',
  'constellation.finish.helpWhen':
    "It's offered once a day at most, from {time}, when three things are true: today had at least three kinds of moments, you focused for 30 minutes or more, and that focus covers every point still dark, at 10 minutes a point.",
  'constellation.finish.helpWhat':
    "Finishing lights all of those points at once in starlight, and today's shape counts as discovered. You never need it: a day you don't finish is never a loss.",
  'constellation.finish.helpAfter':
    "It can't be undone, and it isn't offered again that day. Anything you do afterwards still counts: it lights the smaller points around the shape and can perfect it.",
  'constellation.finish.done':
    "These starlight points were lit with today's focus time. Anything you do now still adds to the shape.",

  // Notices above the sky: a title and a text. "We" are the people behind Tovrin.
  'constellation.notice.offline':
    "we couldn't reach tonight's sky. your day is still being kept safe here, and we'll keep trying",
  'constellation.notice.standIn': 'the sky you see is only standing in for tonight’s. everything you do still counts',
  'constellation.notice.authTitle': "we've lost hold of your account",
  'constellation.notice.authBody': "sign in again and tonight's secret will be waiting where you left it",
  'constellation.notice.notReadyTitle': 'new constellations are being prepared',
  'constellation.notice.notReadyBody':
    "there's no secret to hand out tonight yet, nothing to do with you or your plan. your day keeps gathering its stars, and a sky will be here soon",
  'constellation.notice.exhaustedTitle': "you've discovered every constellation in your sky",
  'constellation.notice.exhaustedDone':
    "that's the whole sky, every last one of them found. rest in that for a moment; we'll keep making more.",
  'constellation.notice.unavailableTitle': 'no secret for tonight',
  'constellation.notice.unavailableBody':
    "there's nothing to reveal just now. your day keeps gathering its stars all the same",

  // One short line within an empty sky.
  'constellation.sky.loading': 'looking up…',
  'constellation.sky.unreachable': "we can't reach tonight's sky",
  'constellation.sky.notReady': 'a new sky is being prepared',
  'constellation.sky.exhausted': "you've found them all",
  'constellation.sky.signedOut': "sign in to see tonight's sky",
  'constellation.sky.empty': 'the sky is still dark',

  // Numbers. A secret is a constellation not yet found.
  'constellation.catalogue.progress': '{discovered} of {total} secrets discovered',
  'constellation.catalogue.endless#one': '{discovered} secret discovered. the sky holds endless mysteries',
  'constellation.catalogue.endless#other': '{discovered} secrets discovered. the sky holds endless mysteries',
  // A small line; the name of the shape follows on the next.
  'constellation.reveal.label': 'you discovered',

  // Not shown at present.
  'constellation.quote.label': 'a thought for the night',
  // The author of a quote, alone. Leave it as it is.
  'constellation.quote.author': '{author}',
  'constellation.quote.unknown': 'Unknown',

  // A heading; then what stands in the empty field. The user writes to themselves.
  'constellation.noteLabel': 'A note for future me',
  'constellation.notePlaceholder': 'what made today, today…',
  'constellation.nameLabel': 'What you call this one',
  // Not shown at present.
  'constellation.showOnProfile': 'Show on my profile',

  // A switch and a choice: the state of a sky.
  'constellation.profile.shown': 'On your profile',
  'constellation.profile.hidden': 'Hidden from your profile',
  'constellation.profile.shownTip':
    'On your profile. Your privacy settings still decide who sees it, and your note is never shown.',
  'constellation.profile.hiddenTip':
    'Hidden from your profile. If you put it up, your privacy settings still decide who sees it.',
  // What that switch says when it is pressed while cloud sync is off: nothing changes then.
  'constellation.profile.syncOff': 'Sync is off. Turn it on to change this.',

  // Badges on small pictures: one word in capitals, with the name of a friend or group.
  'constellation.badge.solo': 'SOLO',
  'constellation.badge.duo': 'DUO with {name}',
  'constellation.badge.duoStranger': 'DUO with a stranger',
  'constellation.badge.duoAlone': 'DUO',
  'constellation.badge.group': 'In {name} GROUP',
  'constellation.badge.groupAlone': 'GROUP',

  // Not shown at present.
  'constellation.showOnProfileHint': 'Your privacy settings still decide who sees it.',
  'constellation.namePlaceholder': 'give this night a name…',
  // Under the field, where the name is refused.
  'constellation.nameProfanity': 'try another name for this one',

  // A button that has the AI write the note, and what it says meanwhile. The others are toasts.
  'constellation.aiNote.cta': 'let Tovrin write it',
  'constellation.aiNote.writing': 'finding the words…',
  'constellation.aiNote.failed': "Tovrin couldn't find the words this time",
  'constellation.aiNote.quota': "you're out of AI for today, but this one will keep until tomorrow",
  'constellation.aiNote.spent': 'this night already has its note',
  'constellation.aiNote.ineligible': 'this night is not in your gallery yet',
  'constellation.aiNote.signedOut': 'sign in and Tovrin can write this one for you',
  'constellation.aiNote.aiOff': 'turn AI on in settings and Tovrin can write this one',
  'constellation.aiNote.busy': 'Tovrin is a bit busy, so try again in a moment',

  // Not shown at present.
  'constellation.artOf': 'Art of {date}',
  // "Saved" tells that it is done; "save" is the button.
  'constellation.noteSaved': 'saved',
  'constellation.saveAction': 'save',
  // Tooltips.
  'constellation.editName': 'rename this one',
  'constellation.editNote': 'edit this note',

  // Controls above the pictures, with short labels. {shown} and {total} count nights.
  'constellation.gallery.columnsTitle': 'how many per row',
  'constellation.gallery.columnsOption': '{count} per row',
  'constellation.gallery.filterTitle': 'find a night',
  'constellation.gallery.searchLabel': 'search',
  'constellation.gallery.searchPlaceholder': 'a name or a note…',
  'constellation.gallery.fromLabel': 'from',
  'constellation.gallery.toLabel': 'to',
  'constellation.gallery.kindLabel': 'kind',
  'constellation.gallery.kindAll': 'all',
  'constellation.gallery.profileLabel': 'on your profile',
  'constellation.gallery.permissions': 'Who can see your skies',
  'constellation.gallery.sortLabel': 'order',
  'constellation.gallery.sortDate': 'newest first',
  'constellation.gallery.sortRankDesc': 'fullest first',
  'constellation.gallery.sortRankAsc': 'quietest first',
  'constellation.gallery.count': '{shown} of {total}',
  'constellation.gallery.clear': 'clear all',
  'constellation.gallery.noMatches': 'no night matches that. try a wider search',

  // Not shown at present.
  'constellation.backToGallery': 'Gallery',
  'constellation.galleryEmpty': 'your gallery is still empty. each night you fill finds its place here',
  // Not shown at present.
  'constellation.memoryTag': 'a memory',

  // What has lit a star, one short line each. {task} is a title, {group} and {friend} are names. The "companion" is
  // the pet.
  'constellation.moment.showUp': 'you showed up',
  'constellation.moment.focus': 'a quiet stretch of focus',
  'constellation.moment.focusTask': 'focus on {task}',
  'constellation.moment.focusGroup': 'focus with {group}',
  'constellation.moment.focusGroupPlain': 'focus in a room together',
  'constellation.moment.coFocus': 'side by side with {friend}',
  'constellation.moment.coFocusPlain': 'side by side with a friend',
  'constellation.moment.break': 'a gentle break',
  'constellation.moment.activity': 'you moved your body',
  'constellation.moment.social': 'time with people',
  'constellation.moment.taskDone': 'finished {task}',
  'constellation.moment.taskDonePlain': 'something crossed off',
  'constellation.moment.subtaskDone': 'a small piece done',
  'constellation.moment.subtaskDoneNamed': 'a small piece done: {task}',
  'constellation.moment.rescue': 'starlight from your focus time',
  'constellation.moment.cheerSent': 'a cheer for {friend}',
  'constellation.moment.cheerSentPlain': 'you cheered a friend on',
  'constellation.moment.cheerReceived': 'a cheer came your way',
  'constellation.moment.nudgeWater': 'a sip of water',
  'constellation.moment.nudgePosture': 'you sat up tall',
  'constellation.moment.nudgeEyeRest': 'you rested your eyes',
  'constellation.moment.nudgeBreathing': 'a slow breath',
  'constellation.moment.nudgeStandUp': 'you stood and stretched',
  'constellation.moment.levelUp': 'your companion levelled up',
  'constellation.moment.levelUpN': 'your companion reached level {level}',
  // Not shown at present.
  'constellation.moment.aspectMilestone': 'your {track} grew',
  // Mind to Social are named as under track.
  'constellation.moment.aspectMilestone.mind': 'your Mind grew',
  'constellation.moment.aspectMilestone.body': 'your Body grew',
  'constellation.moment.aspectMilestone.discipline': 'your Discipline grew',
  'constellation.moment.aspectMilestone.bond': 'your Bond grew',
  'constellation.moment.aspectMilestone.social': 'your Social side grew',
  'constellation.moment.aspectMilestonePlain': 'a part of you grew',
  'constellation.moment.achievement': 'an achievement earned',
  'constellation.moment.energyFull': 'fully restored',

  // The pet speaks, under the sky: ten steps from dark to nearly found.
  'constellation.companion.step0': "a quiet page, and you're here: that's the first light",
  'constellation.companion.step1': 'the sky is still waking up; one small step is plenty',
  'constellation.companion.step2': 'little by little, the dark fills with your day',
  'constellation.companion.step3': "a few lights already, and you're on your way",
  'constellation.companion.step4': "you're finding a rhythm, and the night is warming",
  'constellation.companion.step5': "well past the middle now, and it's glowing",
  'constellation.companion.step6': "something's starting to take shape up there…",
  'constellation.companion.step7': 'the pattern is close, and i can almost see it',
  'constellation.companion.step8': 'so close now, and the sky is holding its breath',
  'constellation.companion.step9': "one more light, and today's secret is yours",
  'constellation.companion.canFinish': "you've done enough to finish it tonight, if you'd like",
  'constellation.companion.discovered':
    "you found it. look what you made of today. this was yours, and it's beautiful; be proud of it. when you're ready, there's always another light to reach for.",
} as const;
