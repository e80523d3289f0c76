export const stories = {
  // The title of a list in the settings. A "story" is a short series of pictures with texts, as on social networks.
  'stories.title': 'Stories',
  'stories.archiveHint': 'Short stories about what’s new. Watch any of them again.',
  'stories.none': 'No stories yet. New ones arrive with updates.',
  // Buttons.
  'stories.replay': 'Play again',
  'stories.play': 'Play',

  // Below a story's title, the first two with a date: "Watched · 8 Sept 2026".
  'stories.outcome.completed': 'Watched',
  'stories.outcome.skipped': 'Left early',
  'stories.outcome.unseen': 'Not seen on this computer',

  // Read aloud only: the halves of a story's screen, which go back and on.
  'stories.prev': 'Previous',
  'stories.next': 'Next',
  // Read aloud only: one of the dots below a story, a dot for each screen.
  'stories.slideOf': 'Go to {n} of {total}',
  // Tooltips: what a click does. stories.paused is the state.
  'stories.pause': 'Pause',
  'stories.resume': 'Play',
  'stories.paused': 'Paused',

  // A banner above the panel, with two buttons.
  'stories.banner.body': "Tovrin has a few short stories about what's new in this version.",
  'stories.banner.ignore': 'Ignore',
  'stories.banner.view': 'View',

  // A small badge beside stories.title: {n} stories.
  'stories.unseenCount#one': '{n} not seen',
  'stories.unseenCount#other': '{n} not seen',

  // Read aloud only: names the buttons below, which stand side by side: keep these short.
  'stories.filter.label': 'Show',
  'stories.filter.all': 'All',
  'stories.filter.unseen': 'Not seen',
  // Stories about new versions, and stories for people who come back after a while.
  'stories.filter.whatsNew': 'Updates',
  'stories.filter.return': 'Welcome back',
  'stories.filter.empty': 'No stories match this filter.',

  // Only whoever makes stories sees this one, which shows how they work. Its texts stand large on a picture, as
  // those of all stories below: not much longer than in English.
  'stories.demo.title': 'How stories work',
  'stories.demo.s1.title': 'Welcome to stories',
  'stories.demo.s1.body': 'Now and then, Tovrin has something to show you. It only takes a minute.',
  'stories.demo.s2.title': 'They move on by themselves',
  'stories.demo.s2.body':
    'Each screen holds for a few seconds, then hands over to the next. The bars up top show how far along you are.',
  'stories.demo.s3.title': 'You’re in charge',
  'stories.demo.s3.body': 'Tap the right side to go on and the left side to go back. Hold anywhere to pause.',
  'stories.demo.s3.hint': 'The space bar works too.',
  'stories.demo.night.title': 'Some play at night',
  'stories.demo.night.body': 'A story can have a sky behind it. This one is for looking up.',
  'stories.demo.spark.title': 'And some sparkle',
  'stories.demo.spark.body': 'For the moments that deserve a little extra.',
  'stories.demo.s4.title': 'That’s all there is to it',
  'stories.demo.s4.body': 'You’ll find every story again in Settings, under Stories.',
  // A button.
  'stories.demo.s4.cta': 'Close',

  // Stories of earlier versions, for people who had these, and at the end that of the newest. Each has a title and a
  // few screens: a title, a sentence, sometimes a small hint, and a button (cta). The number is the version that it
  // is about.
  'stories.v0230.title': 'What changed in 0.23.0',
  'stories.v0230.plan-in.title': 'Let your chatbot set up Tovrin',
  'stories.v0230.plan-in.body':
    'It asks you a few questions, then writes your projects, tags and weekly routine. You paste the plan in.',
  'stories.v0230.plan-in.hint': 'You see every change before it happens.',
  'stories.v0230.plan-in.cta': 'Bring in a plan',
  'stories.v0230.plan-out.title': 'Take your plan out again',
  'stories.v0230.plan-out.body': 'Save it as one small file and ask your chatbot for a better version.',
  'stories.v0230.plan-out.hint': 'You decide whether your last 90 days go with it.',
  'stories.v0230.periods.title': 'Tasks that run for part of the year',
  'stories.v0230.periods.body': 'Give a recurring task a start and an end. It comes back only while you need it.',
  'stories.v0230.periods.hint': 'Handy for terms, seasons and courses.',
  'stories.v0230.periods.cta': 'Open recurring tasks',
  'stories.v0230.invite.title': 'Invite people with a link',
  'stories.v0230.invite.body':
    'Every study group has a link of its own. Whoever opens it sees the group first, then decides.',
  'stories.v0230.invite.hint': 'You choose how long it works.',
  'stories.v0230.invite.cta': 'Open study groups',
  'stories.v0230.quiet.title': 'A quieter Tovrin',
  'stories.v0230.quiet.body': 'Minimalist mode leaves just the timer, and whatever else you want to keep.',
  'stories.v0230.popout.title': 'A companion that fits anywhere',
  'stories.v0230.popout.body': 'The pop-out got smaller, and you can pin just the time.',
  'stories.v0230.popout.hint': 'Switch back whenever you like.',
  'stories.v0230.popout.cta': 'Pop Tovrin out',

  'stories.v0240.title': 'What changed in 0.24.0',
  'stories.v0240.sky-friend.title': 'Fill a sky with a friend',
  'stories.v0240.sky-friend.body': 'Go on an expedition together. The sky grows while you both focus.',
  'stories.v0240.sky-friend.cta': 'Ask a friend',
  'stories.v0240.sky-group.title': 'Or with your whole group',
  'stories.v0240.sky-group.body': 'One sky for everyone in the study group, with a shape hidden in it.',
  'stories.v0240.sky-group.hint': 'What you discover goes to the group’s museum.',
  'stories.v0240.sky-group.cta': 'Open study groups',
  'stories.v0240.stranger.title': 'Focus with a stranger',
  'stories.v0240.stranger.body': 'Two pets side by side, nothing to say. You each keep your own timer.',
  'stories.v0240.stranger.hint': 'They never see your real name or photo.',
  'stories.v0240.hall.title': 'A new Hall of Glory',
  'stories.v0240.hall.body': 'New badges to earn, for you and for your study groups.',
  'stories.v0240.hall.hint': 'Everything you earned before still counts.',
  'stories.v0240.hall.cta': 'See my badges',
  'stories.v0240.hall.cta2': 'See my groups',
  'stories.v0240.streak.title': 'Climb your streak',
  'stories.v0240.streak.body': 'Each day you focus, Tovrin steps onto a new pebble.',
  'stories.v0240.streak.hint': 'Days off never make it slip.',
  'stories.v0240.tally.title': 'And a lot of small things',
  'stories.v0240.tally.body': '58 additions, 71 changes, and 128 fixes. The full list stays in the release notes.',
  'stories.v0240.tally.hint': 'Tap a number to see what stands out.',
  // A button: closes the story.
  'stories.v0240.tally.cta': 'Done',
  // Three tabs side by side, each below its number: "58" "Additions". Keep them short.
  'stories.v0240.tally.tab.additions': 'Additions',
  'stories.v0240.tally.tab.changes': 'Changes',
  'stories.v0240.tally.tab.fixes': 'Fixes',
  'stories.v0240.tally.notable.additions': 'Notable additions',
  'stories.v0240.tally.notable.changes': 'Notable changes',
  'stories.v0240.tally.notable.fixes': 'Notable fixes',
  // Lists below the three titles above.
  'stories.v0240.tally.note.additions.1': 'Expeditions with a friend',
  'stories.v0240.tally.note.additions.2': 'Expeditions for study groups',
  'stories.v0240.tally.note.additions.3': 'Focusing with a stranger',
  'stories.v0240.tally.note.additions.4': 'Badges for study groups',
  'stories.v0240.tally.note.additions.5': 'A gallery for your past skies',
  'stories.v0240.tally.note.additions.6': 'Notes and names for each night',
  'stories.v0240.tally.note.additions.7': 'Alarms for single tasks',
  'stories.v0240.tally.note.changes.1': 'Streaks count days with 15 minutes of focus',
  'stories.v0240.tally.note.changes.2': 'Rest days keep your streak safe',
  'stories.v0240.tally.note.changes.3': 'One page for all notifications',
  'stories.v0240.tally.note.changes.4': 'Unsorted focus waits for you until the next day',
  'stories.v0240.tally.note.changes.5': 'Clearer charts',
  'stories.v0240.tally.note.changes.6': 'Privacy settings for each kind of sky',
  'stories.v0240.tally.note.changes.7': 'Faster opening',
  'stories.v0240.tally.note.fixes.1': 'The timer waits while your computer sleeps',
  'stories.v0240.tally.note.fixes.2': 'Tasks no longer come back after you delete them',
  'stories.v0240.tally.note.fixes.3': 'Soundscapes continue after a lost connection',
  'stories.v0240.tally.note.fixes.4': 'The pop-out stays where you put it',
  'stories.v0240.tally.note.fixes.5': 'Recurring tasks arrive on the right day',
  'stories.v0240.tally.note.fixes.6': 'Reminders no longer ring twice',
  'stories.v0240.tally.note.fixes.7': 'Tags keep their colours on every device',

  'stories.v0250.title': 'What changed in 0.25.0',
  'stories.v0250.account.title': 'Sign up right here',
  'stories.v0250.account.cta': 'Create your account',
  'stories.v0250.account.body': 'Create your account inside Tovrin. An email, a code, your name, and you’re in.',
  'stories.v0250.streaming.title': 'Take Tovrin on stream',
  'stories.v0250.streaming.body': 'Show your pet, the countdown and your plan, and let your viewers focus along.',
  'stories.v0250.streaming.cta': 'Open streaming',
  'stories.v0250.reminders.title': 'Looked after while you work',
  'stories.v0250.reminders.body':
    'A sip of water, a stretch, a moment for your eyes. Pick what Tovrin reminds you of, and how often.',
  'stories.v0250.reminders.hint': 'Reminders wait while you focus.',
  'stories.v0250.reminders.cta': 'Choose reminders',
  'stories.v0250.closer.title': 'That’s what’s new',
  // "We" are the user and the pet.
  'stories.v0250.closer.body': 'Thanks for being here. Now, what are we working on?',
  'stories.v0250.closer.hint': 'You can watch this again in Settings.',
  'stories.v0250.closer.cta': 'Let’s go',
} as const;
