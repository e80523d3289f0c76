export const groupGoals = {
  // Not shown at present.
  'groups.goalCardTitle': '{p} focus goal',
  // Tooltips, and read aloud.
  'groups.goalCardTitle.daily': 'Daily focus goal',
  'groups.goalCardTitle.weekly': 'Weekly focus goal',
  'groups.goalCardTitle.monthly': 'Monthly focus goal',

  // A setting: members tell themselves how long they have focused, and the group believes them.
  'groups.selfReport.setting': 'Self-report focus (trust-based)',
  'groups.selfReport.settingHint':
    "Members allocate hours from the day's focus bank instead of sharing real focus data. You're trusting members to report honestly.",
  // Not shown at present, as the next one.
  'groups.selfReport.mine': 'Your self-reported focus',
  'groups.selfReport.contributed': '{h}h contributed',
  // A button; other texts name it. "boardHint" is not shown at present.
  'groups.selfReport.report': 'Self-report focus time',
  'groups.selfReport.boardHint': 'The hours on this board are self-reported.',
  'groups.selfReport.title': 'Self-report focus',
  'groups.selfReport.bankIntro':
    "Give this group the personal focus time + completed tasks you've earned today. It's gone at the end of your day (with a little grace past midnight), so report it before it expires.",
  // Labels of durations.
  'groups.selfReport.available': 'Available',
  'groups.selfReport.givenToday': 'Today',
  'groups.selfReport.givenWeek': 'This week',
  'groups.selfReport.givenMonth': 'This month',
  'groups.selfReport.givenAll': 'All time',
  // Not shown at present, as the next two.
  'groups.selfReport.earned': 'Earned',
  'groups.selfReport.here': 'In this group',
  'groups.selfReport.hours': 'Hours',
  // Units behind two fields: one or two letters.
  'groups.selfReport.h': 'h',
  'groups.selfReport.m': 'm',
  // A tooltip: a press puts all that is available into the fields.
  'groups.selfReport.fillAvailable': 'Use all available',
  'groups.selfReport.over': "That's more than your available focus bank.",
  'groups.selfReport.add': 'Add',
  'groups.selfReport.honesty':
    'This runs on trust: only report time you actually focused or tasks you genuinely finished. It keeps the group meaningful for everyone.',

  'groups.goalsLabel': 'Focus goals (hours)',
  // {weekly} and {daily} are durations; {n} counts members. "wk" is short for week.
  'groups.goals.pledged#one': 'Members pledged {weekly}/wk · {daily}/day ({n} committed)',
  'groups.goals.pledged#other': 'Members pledged {weekly}/wk · {daily}/day ({n} committed)',
  // Short for "hours", in a narrow field.
  'groups.hoursPlaceholder': 'hrs',

  'groups.goal.daily': 'Daily',
  'groups.goal.weekly': 'Weekly',
  'groups.goal.monthly': 'Monthly',
  // A letter for each, before its bar on a group's card; they must differ.
  'groups.goal.short.daily': 'D',
  'groups.goal.short.weekly': 'W',
  'groups.goal.short.monthly': 'M',
  'groups.goal.unset': 'No goal',
  // Not shown at present, as the next one.
  'groups.goal.lastSet': 'Last set on {date}',
  'groups.goal.changeIn': 'You can change it in {when}',
  'groups.goal.reached.daily#one': '{n} day reached',
  'groups.goal.reached.daily#other': '{n} days reached',
  'groups.goal.reached.weekly#one': '{n} week reached',
  'groups.goal.reached.weekly#other': '{n} weeks reached',
  'groups.goal.reached.monthly#one': '{n} month reached',
  'groups.goal.reached.monthly#other': '{n} months reached',
  // {v} = "2h 5m".
  'groups.goal.current': 'Current: {v}',
  'groups.goal.byYou': 'By you: {v}',
  'groups.goal.remaining': '{v} left',
  // In place of the time left.
  'groups.goal.metNow': 'Already reached!',

  // A commitment is what a member promises to themselves for a week.
  'groups.commitment.title': 'My commitment',
  // Not shown at present, as the next one.
  'groups.commitment.askTitle': 'What would you like to commit to this week?',
  'groups.commitment.later': 'Later',
  'groups.commitment.blurb': 'A personal focus target for this week, accountability just for you.',
  // {time} = "2d 3h", here and below.
  'groups.commitment.byEndOfWeek': 'Aim for this by the end of this week ({time} left).',
  // Labels of two bars.
  'groups.commitment.dailyBar': 'Today',
  'groups.commitment.weeklyBar': 'This week',
  'groups.commitment.changeableIn': 'Editable in {time}',
  // Not shown at present, down to reminderNoEmail.
  'groups.commitment.lockedHint': 'You can change it again next week.',
  'groups.commitment.setCta': 'Set your commitment',
  'groups.commitment.reminderOn': 'Weekly reminder is on',
  'groups.commitment.reminderOff': 'Weekly reminder is off',
  'groups.commitment.reminderNoEmail': 'Add an email to your account to get a weekly reminder.',
  'groups.commitment.showToMembers': 'Show my progress to group members',
  'groups.commitment.showToMembersDesc':
    "When on, everyone in the group (including the owner) sees your progress. When off, you only count toward the group's anonymous totals.",
  'groups.commitment.edit': 'Edit commitment',
  // Not shown at present.
  'groups.commitment.alarmsTip': 'Notifications for this group',
  'groups.commitment.notSet': 'No commitment set this week.',
  // Two tabs.
  'groups.commitment.tabCommitment': 'Commitment',
  'groups.commitment.tabPermissions': 'Permissions',
  // Not shown at present.
  'groups.commitment.tabAlarms': 'Alarms',
  'groups.commitment.lockedTitle': "This week's commitment is set.",
  'groups.commitment.permissionsDesc': 'Choose who can see your weekly commitment.',
  'groups.commitment.saveGeneric': 'Save',
  'groups.commitment.saveClose': 'Save & close',
  // A button: asks again next week.
  'groups.commitment.dontShow': "Don't show until next week",
  // Switches, each with a line of explanation. In those the user speaks: "Email me…".
  'groups.commitment.appAlarm': 'App notification',
  'groups.commitment.appAlarmDesc': 'Send an app notification at the start of each week.',
  'groups.commitment.emailAlarm': 'Email reminder',
  'groups.commitment.emailAlarmDesc': 'Email me at the start of each week.',
  'groups.commitment.emailNeedsAccount': 'Add an email in Settings → Account to turn on email reminders.',
  'groups.commitment.notifApp': 'App notification',
  'groups.commitment.notifEmail': 'Email',
  // Headings above the switches.
  'groups.commitment.notifSecReminder': 'Weekly commitment reminder',
  'groups.commitment.notifSecSummary': 'Weekly summary',
  'groups.commitment.notifSecAchievements': 'Group achievements',
  'groups.commitment.notifSummaryAppDesc': "Notify me in-app with Monday's recap of last week.",
  'groups.commitment.notifSummaryEmailDesc': 'Email me the weekly recap.',
  'groups.commitment.notifAchAppDesc': 'Notify me in-app when the group unlocks an achievement.',
  'groups.commitment.notifAchEmailDesc': 'Email me when the group unlocks an achievement.',
  'groups.commitment.notifSecJoined': 'New members',
  'groups.commitment.notifJoinedAppDesc': 'Notify me in-app when someone joins with my invite link or code.',
  // Labels of fields; "h" is short for hours.
  'groups.commitment.dailyLabel': 'Daily (h)',
  'groups.commitment.weeklyLabel': 'Weekly (h)',
  // Not shown at present, as the next two.
  'groups.commitment.save': 'Commit',
  'groups.commitment.skip': 'Skip this week',
  'groups.commitment.change': 'Change',
  // Closes a dialog: a tooltip.
  'groups.commitment.cancel': 'Cancel',
  // Not shown at present, as the next three.
  'groups.commitment.skipped': 'Skipped this week',
  'groups.commitment.committed': 'Committed to {weekly} this week',
  'groups.commitment.committedDaily': '{daily} a day',
  'groups.commitment.done': '{actual} done',
  // A badge: the promise was kept.
  'groups.commitment.kept': 'Kept!',
  // {n} counts members, {total} is a duration: "7.5h".
  'groups.commitment.ownerSummary#one': '{n} committed · {total}/wk pledged',
  'groups.commitment.ownerSummary#other': '{n} committed · {total}/wk pledged',

  'groups.goalCooldownHint':
    'Goals can be changed early in each period: the daily and weekly goals in the first 24 hours of the week, the monthly goal in the first 72 hours of the month. After that they lock until the next period. A group you just created can set its goals any time until the current period ends.',
  // Not shown at present, down to goals.locked.
  'groups.challenge': 'Weekly challenge',
  'groups.goal': 'Goal: {n} hours together',
  'groups.challengeDone': 'Challenge done. Well focused, everyone!',
  'groups.noChallenge': 'No challenge this week.',
  'groups.goalPlaceholder': 'Hours',
  'groups.setGoal': 'Set goal',
  'groups.updateGoal': 'Update goal',
  'groups.leaderboard': 'Leaderboard',
  'groups.leaderboardHint': 'Focus this week. It starts fresh every Monday.',
  'groups.historyTitle': 'Past weeks',
  'groups.weekOf': 'Week of {date}',
  'groups.met': 'Reached',
  'groups.missed': 'Not reached',

  'goals.locked': 'Locked until the next {period}',
  'goals.lockedUntil': 'Editable again in {time}',
} as const;
