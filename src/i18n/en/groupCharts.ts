export const groupCharts = {
  // Titles of charts. "whenFocus" is not shown at present.
  'groups.charts.calendar': 'Focus calendar',
  'groups.charts.overTime': 'Focus over time',
  'groups.charts.whenFocus': 'When members focus',
  'groups.charts.whenFocusAvg': 'When members focus (daily avg)',
  'groups.charts.contributions': 'All-time contributions',
  // Labels of single figures, short; those under tip explain them. "All-hands": everybody took part.
  'groups.charts.teamStreak': 'All-hands',
  'groups.charts.teamLongest': 'Longest all-hands',
  'groups.charts.tip.team': 'Days in a row EVERY member focused. All hands on deck.',
  'groups.charts.tip.teamLongest': 'Your longest-ever run of days every member focused.',
  'groups.charts.totalStreak': 'Target streak',
  'groups.charts.totalLongest': 'Longest target streak',
  // Stands under two numbers: "12/25 min today".
  'groups.charts.todayTarget': 'min today',
  'groups.charts.tip.total': '5 minutes for each member who is not resting. A day everyone took off does not break it.',
  'groups.charts.tip.totalLongest': 'Your longest-ever run of days the group hit its daily total target.',
  'groups.charts.tip.totalToday': 'The group’s minutes so far today vs today’s target (5 min × members).',
  // Choices beside a chart.
  'groups.charts.calMonth': 'Month',
  'groups.charts.calYear': 'Year',
  // At the ends of a scale of colours.
  'groups.charts.less': 'Less',
  'groups.charts.more': 'More',
  'groups.charts.overWeek': 'Weekly',
  'groups.charts.overMonth': 'Monthly',
  'groups.charts.overYear': 'Yearly',
} as const;
