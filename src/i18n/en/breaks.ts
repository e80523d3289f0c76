export const breaks = {
  // The pet asks, in one short line under itself. "Start break" answers it.
  'break.suggest': 'Nice work! Take a break?',
  'break.suggestLong': 'Nice work! Take a long break?',
  'break.start': 'Start break',

  // Not shown at present.
  'selfbreak.button': 'I took a break',
  // Before a number of minutes: for so long the user has rested.
  'selfbreak.rested': 'Rested',
  // The button that records it; a verb.
  'selfbreak.log': 'Log',
  // Not shown at present.
  'selfbreak.cancel': 'Cancel',

  // Not shown at present, as startbreak.start and drawer.logTitle.
  'startbreak.button': 'Take a break',
  'startbreak.start': 'Start',

  // The bar at the foot of the focus screen.
  'drawer.log': 'Log a break or activity',
  'drawer.logTitle': 'Take a break · log activity',
  // Four tabs side by side: short words. "Physical" and "Social" are kinds of activity.
  'drawer.tab.break': 'Break',
  'drawer.tab.activity': 'Physical',
  'drawer.tab.social': 'Social',
  'drawer.tab.timeoff': 'Time off',
  // What counts, for each tab; the note follows all of them.
  'drawer.explain.break':
    'A break is anything that refreshes you: a quick clip, some fresh air, a coffee or tea. If you feel a little lighter after, it counts.',
  'drawer.explain.activity':
    'Any movement counts: the gym, a sport, a run, a home workout, yoga, a plank, even walking or cycling to the shop, a swim or a chill stroll.',
  'drawer.explain.social':
    'Any time with your people: family, friends, colleagues, even your dog, cat, or other pet. In person, or a quick message, call, or video chat all count too.',
  'drawer.explain.timeoff':
    'Resting is showing up too. Marking a day as time off keeps your streak safe and tells Tovrin to go quiet: no nudges, no pressure. Go enjoy it.',
  'drawer.explain.note': 'What matters is that you did it, not how much. Tovrin perks up either way.',

  // Not shown at present, with its tooltip.
  'activity.button': 'Log physical activity',
  'activity.button.tooltip': 'Did you move? Anything counts: walk, gym, sport, dance. Credits the Body track.',
  // Before a number of minutes: for so long the user has moved.
  'activity.moved': 'Moved',

  'toast.activityLogged': 'Activity logged · {n} min · energy restored',
  'toast.breakLogged': 'Break logged · {n} min · energy restored',
  'toast.socialLogged': 'Social time logged · {n} min · energy restored',

  'selfReport.info.title': 'Your self-report focus',
  'selfReport.info.what':
    "This is your self-report focus, the personal focus time and finished tasks you've earned today. It counts toward the day you earned it, so it's cleared at the end of your day (with a little grace past midnight).",
  // “Self-report focus time” is a button of the group: groups.selfReport.report.
  'selfReport.info.where':
    'You can give it to a private study group that runs on the honour system. Open one below and use “Self-report focus time” to add your hours before they expire.',
  'selfReport.info.groupsTitle': 'Groups you can report to',
  // On a group: {name} owns it.
  'selfReport.info.owner': 'by {name}',
  'selfReport.info.none': "You're not in a study group that accepts self-reported focus yet.",
  // Not shown at present.
  'selfReport.info.close': 'Close',
} as const;
