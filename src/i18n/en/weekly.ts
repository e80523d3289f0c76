export const weekly = {
  // A dialog: a study group's last week.
  'weekly.title': 'Your week in {group} study group',
  // Not shown at present, as the next four.
  'weekly.together': 'Together',
  'weekly.you': 'You',
  'weekly.top': 'Most focused',
  'weekly.goalWeekly': 'Weekly goal of {goal} reached',
  'weekly.goalDaily': 'Daily goal hit {n}/7 days',
  // A heading above the group's new badges.
  'weekly.achievements': 'Earned this week',
  // Labels of two durations.
  'weekly.groupTotal': 'Focused together',
  'weekly.yourContribution': 'Your contribution',
  // Not shown at present, as the next three.
  'weekly.top3': 'You’re in the top 3 this week',
  'weekly.top5': 'You’re in the top 5 this week',
  'weekly.contributed': 'You added {time}',
  'weekly.noContribution': 'You didn’t focus with the group this week. A new one starts fresh.',
  'weekly.chartTitle': "The group's focus this week",
  // What the colours of a chart mean: one short word each.
  'weekly.legendGroup': 'Group',
  'weekly.legendYou': 'You',
  'weekly.legendGoal': 'Goal',
  // Labels of bars and small charts. A goal is the group's, a commitment the user's own.
  'weekly.weeklyGoalLabel': 'Weekly goal',
  'weekly.weeklyCommitmentLabel': 'Weekly commitment',
  'weekly.dailyGoalsLabel': 'Daily goals',
  'weekly.dailyCommitmentsLabel': 'Daily commitments',
  'weekly.groupGoals': 'Group goals',
  // Not shown at present, as the next one.
  'weekly.groupGoalWeekly': 'Weekly goal: {goal}',
  'weekly.groupGoalDaily': 'Daily goal: {goal}, reached on {n}/7 days',
  // Both are durations: "3h 20m / 5h".
  'weekly.goalOf': '{done} / {goal}',
  'weekly.yourCommitment': 'Your commitment',
  // Not shown at present, as the next one.
  'weekly.commitWeekly': 'Weekly commitment: {goal}',
  'weekly.commitDaily': 'Daily commitment: {goal}, reached on {n}/7 days',
  // A tooltip, and a button.
  'weekly.viewGroup': 'View group',
  'weekly.noAccess': 'You no longer have access to this group.',
  'weekly.historyTitle': 'History of your commitments',
  'weekly.historyDaily': 'Daily (last 30 days)',
  'weekly.historyWeekly': 'Weekly (last 24 weeks)',
  // Days or weeks on which the user kept the commitment.
  'weekly.daysReached#one': '{n} day reached',
  'weekly.daysReached#other': '{n} days reached',
  'weekly.weeksReached#one': '{n} week reached',
  'weekly.weeksReached#other': '{n} weeks reached',
  // What the colours of a chart mean: what was promised, and what was done.
  'weekly.legendCommitment': 'Commitment',
  'weekly.legendStudied': 'Studied',
} as const;
