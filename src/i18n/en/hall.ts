export const hall = {
  // A page, and its entry in the menu. Texts and buttons name it so.
  'hall.title': 'Hall of Glory',
  // A button.
  'hall.viewCta': 'View in Hall of Glory',
  // Not shown at present.
  'hall.subtitle': 'Everything you’ve earned so far, and all that’s still ahead.',
  'hall.count': '{n} / {total} earned',
  // A state, as are the next ones: badges that the user or a friend has.
  'hall.earned': 'Earned',
  'hall.achievedOn': 'Achieved on {date} at {time}',
  'hall.achievedOnDate': 'Achieved on {date}',
  'hall.exclusive': 'Founders only',

  'hall.detail.notEarned': 'Not earned yet',
  // How far the user is: "12 of 30", or "2.5 of 5" in hours.
  'hall.detail.progress': '{current} of {goal}',

  // What to do for a badge. {num} can be a fraction where it counts hours, and takes "other" then.
  'hall.goal.focusMinutes#one': 'Focus for {num} minute in total.',
  'hall.goal.focusMinutes#other': 'Focus for {num} minutes in total.',
  'hall.goal.focusMinutes.hours#one': 'Focus for {num} hour in total.',
  'hall.goal.focusMinutes.hours#other': 'Focus for {num} hours in total.',
  'hall.goal.tasks#one': 'Tick off {num} task or step.',
  'hall.goal.tasks#other': 'Tick off {num} tasks and steps.',
  'hall.goal.sessions#one': 'Finish {num} focus session.',
  'hall.goal.sessions#other': 'Finish {num} focus sessions.',
  'hall.goal.streak#one': 'Reach a streak of {num} day.',
  'hall.goal.streak#other': 'Reach a streak of {num} days.',
  // A nudge is a small reminder that the user answers.
  'hall.goal.water#one': 'Answer {num} water nudge to say you drank.',
  'hall.goal.water#other': 'Answer {num} water nudges to say you drank.',
  'hall.goal.activityMinutes#one': 'Log {num} minute of movement.',
  'hall.goal.activityMinutes#other': 'Log {num} minutes of movement.',
  'hall.goal.activityMinutes.hours#one': 'Log {num} hour of movement.',
  'hall.goal.activityMinutes.hours#other': 'Log {num} hours of movement.',
  'hall.goal.restMinutes#one': 'Take breaks for {num} minute in total.',
  'hall.goal.restMinutes#other': 'Take breaks for {num} minutes in total.',
  'hall.goal.restMinutes.hours#one': 'Take breaks for {num} hour in total.',
  'hall.goal.restMinutes.hours#other': 'Take breaks for {num} hours in total.',
  'hall.goal.socialMinutes#one': 'Log {num} minute of real-life time with people.',
  'hall.goal.socialMinutes#other': 'Log {num} minutes of real-life time with people.',
  'hall.goal.socialMinutes.hours#one': 'Log {num} hour of real-life time with people.',
  'hall.goal.socialMinutes.hours#other': 'Log {num} hours of real-life time with people.',
  'hall.goal.sharedFocusMinutes#one': 'Focus with someone else for {num} minute.',
  'hall.goal.sharedFocusMinutes#other': 'Focus with someone else for {num} minutes.',
  'hall.goal.sharedFocusMinutes.hours#one': 'Focus with someone else for {num} hour.',
  'hall.goal.sharedFocusMinutes.hours#other': 'Focus with someone else for {num} hours.',
  'hall.goal.groupRoomMinutes#one': 'Focus in a group room for {num} minute.',
  'hall.goal.groupRoomMinutes#other': 'Focus in a group room for {num} minutes.',
  'hall.goal.groupRoomMinutes.hours#one': 'Focus in a group room for {num} hour.',
  'hall.goal.groupRoomMinutes.hours#other': 'Focus in a group room for {num} hours.',
  'hall.goal.commitmentsKept#one': 'Keep {num} weekly commitment in a study group.',
  'hall.goal.commitmentsKept#other': 'Keep {num} weekly commitments in a study group.',
  'hall.goal.daysTogether#one': 'Open Tovrin on {num} day.',
  'hall.goal.daysTogether#other': 'Open Tovrin on {num} different days.',
  'hall.goal.skiesFinished#one': 'Discover {num} constellation.',
  'hall.goal.skiesFinished#other': 'Discover {num} constellations.',
  'hall.goal.cheersSent#one': 'Send {num} cheer to a friend.',
  'hall.goal.cheersSent#other': 'Send {num} cheers to friends.',
  'hall.goal.timeOffDays#one': 'Declare {num} day off.',
  'hall.goal.timeOffDays#other': 'Declare {num} days off.',
  'hall.goal.plannedGetaways#one': 'Plan {num} getaway ahead of time.',
  'hall.goal.plannedGetaways#other': 'Plan {num} getaways ahead of time.',
  // A leave is time off with dates, over several days.
  'hall.goal.leavesReturned#one': 'Come back from {num} leave.',
  'hall.goal.leavesReturned#other': 'Come back from a leave {num} times.',

  // The small line on top of a celebration.
  'hall.unlocked': 'Achievement unlocked!',
  // Not shown at present, as the next one.
  'hall.share': 'Show my achievements to friends',
  'hall.shareDesc': 'Friends see your earned badges on your growth card.',

  // Kinds of badges: headings, and choices of a menu.
  'achvcat.focus': 'Focus',
  'achvcat.tasks': 'Tasks',
  'achvcat.hydration': 'Hydration',
  'achvcat.move': 'Movement',
  'achvcat.streak': 'Streak',
  'achvcat.friends': 'Co-focus',
  'achvcat.social': 'Social',
  'achvcat.sessions': 'Sessions',
  'achvcat.rest': 'Rest',
  'achvcat.bond': 'Bond',
  // Not shown at present.
  'achvcat.level': 'Level',
  'achvcat.commitment': 'Commitment',
  'achvcat.timeoff': 'Time off',
  'achvcat.founder': 'Founder',
  'achvcat.groups': 'Study groups',
  'achvcat.skies': 'Skies',
  'achvcat.cheers': 'Cheers',

  // What counts for each kind of badge: beside its heading, and in the celebration.
  'achvhow.focus':
    'Minutes you focused with the timer running, added up for good. Stopping early keeps the minutes you did.',
  'achvhow.tasks': 'Tasks and steps you ticked off. Unticking one takes it back.',
  'achvhow.sessions': 'Focus sessions you finished. Finishing counts; how long they were does not.',
  'achvhow.streak':
    'Your longest run of days with at least 15 minutes of focus. A frozen day and a declared day off both keep the run alive.',
  // "Wellbeing" is a tab of the settings.
  'achvhow.hydration': 'Each time you answer a water nudge to say you drank. Nudges are switched on under Wellbeing.',
  'achvhow.move': 'Minutes of movement you logged yourself as physical activity. Your own word is enough.',
  'achvhow.rest':
    'Minutes of breaks you took, whether Tovrin timed them or you logged them yourself. Rest counts as progress here, not as a gap.',
  'achvhow.social': 'Real-life time with people, which you logged yourself. Nothing you do inside the app counts here.',
  'achvhow.friends':
    'Minutes you focused with someone else in the same session: a friend one on one, a matched stranger, or a study room.',
  'achvhow.groups':
    'Minutes you focused while sitting in a group room. Only time actually in the room counts, the same rule the group total uses.',
  'achvhow.commitment':
    'Weekly commitments you kept in a study group: you committed to hours for the week and did at least that many.',
  'achvhow.bond': 'Days you opened Tovrin, counted once a day. A missed day does not reset it.',
  'achvhow.skies': 'Constellations you discovered alone, with a friend, or with a study group.',
  'achvhow.cheers': 'Cheers you sent to friends. One a day per friend counts.',
  'achvhow.timeoff': 'Declared time off: your first rest day, a getaway planned ahead, and coming back after a leave.',
  'achvhow.founder': 'Given to founding testers. Not earned; granted.',
} as const;
