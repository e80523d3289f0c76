export const charts = {
  // A page, and its entry in the menu.
  'charts.title': 'Charts',
  // Read aloud only.
  'charts.summary.loading': 'Reading your week…',
  // Under a text in which the AI sums up the week.
  'charts.summary.daily': 'Tovrin’s daily read (refreshes tomorrow).',

  // Tooltips, then a dialog with stars and two fields.
  'charts.feedback.button': 'Give feedback about this summary',
  'charts.feedback.edit': 'Edit your feedback for today',
  'charts.feedback.title': 'How was today’s summary?',
  'charts.feedback.liked': 'What did you like? (optional)',
  'charts.feedback.improve': 'What could be added or improved? (optional)',
  'charts.feedback.submit': 'Send feedback',
  'charts.feedback.saved': 'Thanks! You can edit this until tomorrow.',
  'charts.feedback.failed': 'Couldn’t save. Sign in and try again.',

  'charts.noData': 'No data yet. Focus a little and it shows up here.',
  // Titles of charts; with "Hint", the line that explains one.
  'charts.heatmap': 'Focus calendar',
  // {v} = "2h 5m".
  'charts.totalFocus': '{v} total',
  // At the ends of a scale of colours, in lower case.
  'charts.less': 'less',
  'charts.more': 'more',
  'charts.trend': 'Focus over time',
  // Choices beside a chart: one short word each.
  'charts.day': 'Day',
  'charts.week': 'Week',
  'charts.month': 'Month',
  'charts.year': 'Year',
  'charts.timeOfDay': 'When you focus',
  'charts.timeOfDayHint': 'Your focus minutes by hour of the day.',

  // As the texts without "their", on somebody else's profile.
  'charts.timeOfDayHint.their': 'Their focus minutes by hour of the day.',
  'charts.energyHint.their': 'Their daily energy across the last two weeks (focus drains it, rest restores it).',
  'charts.balanceHint.their': 'How their all-time focus and rest time compare.',

  'charts.byTag': 'By tag',
  'charts.byProject': 'By project',
  'charts.nonTagged': 'Non-tagged',
  // Not shown at present, down to charts.totalAllTime.
  'charts.streakTitle': 'Streak',
  'charts.streakBest': 'Best: {n}',
  'charts.streakHint': 'Each square is a day in the last four weeks; filled means you focused.',
  'charts.currentStreak': 'Current streak',
  'charts.longestStreak': 'Longest streak',
  'charts.avgDaily': '{v} a day on average',
  'charts.totalAllTime': '{v} in total',

  // Choices beside a chart. "Avg" is short for average.
  'charts.hourMode.avg': 'Daily avg',
  'charts.hourMode.total': 'All-time',

  'charts.energyTitle': 'Energy over time',
  'charts.energyHint': 'Your daily energy across the last two weeks (focus drains it, rest restores it).',
  'charts.balanceTitle': 'Activity composition',
  'charts.balanceHint': 'How your all-time minutes split across focus, rest, physical activity, and social time.',
  // Parts of a chart: one short word each.
  'charts.balanceFocus': 'Focus',
  'charts.balanceRest': 'Rest',
  'charts.balancePhysical': 'Physical',
  'charts.balanceSocial': 'Social',
  // Not shown at present, as the next two.
  'charts.bestTitle': 'Your best time',
  'charts.bestHint': 'The hours in which you focus the most.',
  'charts.bestEmpty': 'Focus on a few more days and your best time shows up here.',
  'charts.nudgesTitle': 'Wellbeing nudges',
  'charts.nudgesHint': 'How you respond to your wellbeing nudges (water, posture, eye rest…) over the last 30 days.',
  // What the user did with a nudge: followed it, turned it down, or did not answer.
  'charts.nudgesDone': 'Honoured',
  'charts.nudgesNo': 'Declined',
  'charts.nudgesIgnored': 'Ignored',
  'charts.emptyAll':
    'No charts yet. They draw themselves as soon as you start focusing, ticking off tasks with a set time and logging what you did.',
  'charts.nudgesEmpty': 'No nudges yet. Enable them in the Wellbeing settings to start tracking.',
  // Below the charts: the first for users whose devices sync.
  'charts.footer': 'Charts update as you focus, and sync across your devices.',
  'charts.footerLocal': 'Charts update as you focus.',
} as const;
