export const timeoff = {
  // A page, and its entry in the menu.
  'timeoff.title': 'Time off',
  // Not shown at present.
  'timeoff.intro': 'Tell Tovrin when you’re off, and I’ll keep your streak safe while you rest.',

  // A dialog of three paragraphs.
  'timeoff.info.p1':
    'Rest is part of a healthy productivity routine, not time stolen from it. Tovrin encourages you to take regular, well-deserved time off. Your streak keeps growing, your charts show a calm rest day instead of an empty one, and Tovrin stays quiet: no nudges, no pressure.',
  'timeoff.info.p2':
    'Regular time off is a weekly rhythm: up to two standing days off. You can correct last week once, by hand; this week and older weeks stay as they are.',
  'timeoff.info.p3':
    'Irregular time off is a one-off leave: a date range you can add before or after the fact. Days you actually did something still count; only the empty days are covered.',

  // Tabs. "Regular" and "Irregular" also stand alone, as labels of days in a calendar.
  'timeoff.tab.regular': 'Regular',
  'timeoff.tab.irregular': 'Irregular',
  'timeoff.tab.calendar': 'Calendar',

  'timeoff.regular.title': 'Regular time off',
  'timeoff.regular.desc':
    'Pick your standing days off, a weekly rhythm Tovrin will respect. A change takes effect from next week, so the week you’re in stays as it is.',
  'timeoff.regular.cap': 'Up to two days a week, from next week.',
  'timeoff.regular.save': 'Save schedule',
  'timeoff.regular.weeksTitle': 'Recent weeks',
  'timeoff.regular.weeksHint':
    'This week shows what your schedule set, so it’s not editable here. You can correct last week once, and then it locks as it was.',
  // Not shown at present.
  'timeoff.regular.editHint': 'Took a different day off? You can set last week right below.',

  // Headings of two weeks, and a badge: is locked.
  'timeoff.week.current': 'This week',
  'timeoff.week.previous': 'Last week',
  'timeoff.week.locked': 'Locked',
  'timeoff.week.correctHint': 'Set last week the way it was, then save.',
  // Tooltips: why a day cannot be changed. They follow its date, in lower case.
  'timeoff.week.onLeave': 'already irregular time off',
  'timeoff.week.hadActivity': 'you were active this day',
  'timeoff.week.saveCorrection': 'Save last week',
  // "Irregular" is the tab.
  'timeoff.week.currentReadonly':
    'Set by your schedule. For a one-off day, add it under Irregular. You can correct this week once it becomes last week.',

  // Not shown at present.
  'timeoff.irregular.title': 'Irregular time off',
  'timeoff.irregular.desc': 'A longer break? Log a period in the past or plan one ahead.',
  'timeoff.irregular.add': 'Add time off',
  // Labels of two dates.
  'timeoff.irregular.from': 'From',
  'timeoff.irregular.to': 'To',
  'timeoff.irregular.notePlaceholder': 'Add a note (optional)',
  'timeoff.irregular.openHint': 'Leave the end date empty for an open-ended break.',
  'timeoff.irregular.pastWarn':
    "Time off entirely in the past is final once saved: you can only edit its note, not the dates, and it can't be deleted. Any days you actually focused on keep their record, and the time off simply wraps around them.",
  'timeoff.irregular.alreadyOff': 'Already time off',
  // Not shown at present.
  'timeoff.irregular.save': 'Save',
  'timeoff.irregular.empty': "No time off logged yet. You'll see your leaves here.",

  // The state of a leave: now, ahead, or over.
  'timeoff.leave.resting': 'Resting',
  'timeoff.leave.planned': 'Planned',
  'timeoff.leave.past': 'Past',
  // In place of the last date: "3 May – ongoing".
  'timeoff.leave.ongoing': 'ongoing',
  // The user speaks: a button that ends the leave.
  'timeoff.leave.endNow': "I'm back",
  'timeoff.leave.edit': 'Edit',
  'timeoff.leave.editNote': 'Edit note',
  'timeoff.leave.datesFixed': 'These dates are set. You can still update the note.',
  'timeoff.leave.endHint':
    "Pick the day you'll be back, or clear it to stay open-ended. The start is locked once a leave is under way.",
  'timeoff.leave.delete': 'Remove',

  // Not shown at present.
  'timeoff.calendar.title': 'Calendar',

  // Buttons that turn the calendar.
  'timeoff.cal.today': 'Today',
  'timeoff.cal.prev': 'Previous',
  'timeoff.cal.next': 'Next',
  'timeoff.cal.view.day': 'Day',
  'timeoff.cal.view.week': 'Week',
  'timeoff.cal.view.month': 'Month',
  'timeoff.cal.view.year': 'Year',
  // What the dots of a day mean: tasks that were done, focus without a task, tasks to come.
  'timeoff.cal.legend.done': 'Done',
  'timeoff.cal.legend.freeFocus': 'Free focus',
  'timeoff.cal.legend.plan': 'Upcoming',
  'timeoff.cal.doneHead': 'Done that day',
  'timeoff.cal.planHead': 'Coming up',
  // {time} = "2h 5m".
  'timeoff.cal.focused': '{time} focused',
  'timeoff.cal.doneCount#one': '{count} done',
  'timeoff.cal.doneCount#other': '{count} done',
  'timeoff.cal.planCount#one': '{count} coming up',
  'timeoff.cal.planCount#other': '{count} coming up',
  'timeoff.cal.empty': 'Nothing on this day.',

  // In a chart, in place of the minutes of a day off.
  'timeoff.chart.rest': 'Time off',

  // A button; then what answers it: the last, in place of the button, when something was logged today before. The hint is
  // not shown at present.
  'timeoff.selfreport.button': 'Mark today as time off',
  'timeoff.selfreport.hint': 'I’ll keep your streak safe and stay quiet all day. Go enjoy it.',
  'timeoff.selfreport.logged': 'Enjoy your day off. Your streak is safe.',
  'timeoff.selfreport.active':
    'Your streak is safe. You’ve already been active today, so the timer and nudges stay on.',

  // Weekdays from Sunday, in seven narrow columns: two or three letters.
  'timeoff.dow.0': 'Sun',
  'timeoff.dow.1': 'Mon',
  'timeoff.dow.2': 'Tue',
  'timeoff.dow.3': 'Wed',
  'timeoff.dow.4': 'Thu',
  'timeoff.dow.5': 'Fri',
  'timeoff.dow.6': 'Sat',

  // The pet speaks, in one short line under itself.
  'timeoff.focus.status': "You're on time off today",
  'timeoff.focus.enjoy': "You're on time off today, go enjoy it buddy!",
  'timeoff.focus.typeRegular': 'Regular day off',
  // {date} is a day and a full month: "12 May".
  'timeoff.focus.typeIrregular': 'Time off until {date}.',
  'timeoff.focus.typeIrregularOpen': "Time off until you're back.",

  // In place of the title above today's list.
  'timeoff.today.prompt': "You're on time off today. Enjoy it!",

  'timeoff.tomorrow.prompt': "Tomorrow you're off. Enjoy it!",
  // A button: there are tasks, or there are none. After it, one of the three lines below stands above the list.
  'timeoff.tomorrow.reveal': 'Show the list anyway',
  'timeoff.tomorrow.reveal.empty': 'Plan something anyway',
  'timeoff.tomorrow.revealed.recurring':
    "Tomorrow you're off, so enjoy it. Even your recurring tasks are taking the day off.",
  'timeoff.tomorrow.revealed.planned':
    "Tomorrow you're off, enjoy it. Afterwards, what you planned waits in History, ready to copy back to Today.",
  'timeoff.tomorrow.revealed.empty': "Tomorrow you're off, so enjoy it. Nothing's planned, and nothing needs to be.",

  // Two lines, one below the other.
  'timeoff.today.empty1': "You're resting today.",
  'timeoff.today.empty2': "Your streak's safe, so go enjoy your day off.",
  // The pet speaks, in a bubble with two buttons through which the user answers.
  'timeoff.greeting': 'Day off today, so go enjoy it. Your streak is safe with me.',
  'timeoff.greeting.ok': 'Thanks',
  'timeoff.greeting.off': "Don't show these",

  // The pet speaks, after a leave. The button is the user's answer.
  'timeoff.welcome.title': 'Welcome back',
  'timeoff.welcome.body':
    'It’s good to see you. Your streak stayed safe the whole time, and your recurring tasks are back. There’s no rush.',
  'timeoff.welcome.ok': 'Good to be back',

  'timeoff.return.title': 'Welcome back',
  // The pet asks, after days without the user.
  'timeoff.return.q#one':
    'Looks like you were away for {days} day. Want me to mark it as time off? Your streak stays safe. No pressure either way.',
  'timeoff.return.q#other':
    'Looks like you were away for about {days} days. Want me to mark that stretch as time off? Your streak stays safe. No pressure either way.',
  // {days} is a list of dates; "one" and "other" go by how many they are.
  'timeoff.return.restNote#one':
    'I can see {days} was already your usual time off. Logging this covers the whole stretch, that day included.',
  'timeoff.return.restNote#other':
    'I can see {days} were already your usual time off. Logging this covers the whole stretch, those days included.',
  'timeoff.return.no': 'No thanks',
  'timeoff.return.yes': 'Mark as time off',
  // A toast.
  'timeoff.return.done': "Done: those days are time off. Glad you're back.",

  // A dialog, opened from a notification; the pet speaks.
  'timeoff.offer.title': 'Time off you can log',
  'timeoff.offer.what':
    'I noticed a quiet stretch and thought I would mention it. Nothing is counted against you. If those days were rest, you can log them and your streak stays safe.',
  'timeoff.offer.rangeLabel': 'The days I noticed',
  // Under two dates.
  'timeoff.offer.days#one': '{days} day',
  'timeoff.offer.days#other': '{days} days',
  'timeoff.offer.declared#one': '{n} of those days is already logged as time off, so it is left out.',
  'timeoff.offer.declared#other': '{n} of those days are already logged as time off, so they are left out.',
  'timeoff.offer.split':
    'Time off you already logged splits this stretch. I will fill in the first part, and you can add the rest the same way.',
  'timeoff.offer.nothing': 'These days are already covered as time off. There is nothing to add.',
  'timeoff.offer.notYet': 'Nothing is saved yet. I will fill the dates in and you decide.',
  'timeoff.offer.go': 'Log these days',

  // Above a form that the dialog has filled in. "Save" is its button common.save.
  'timeoff.prefill.title': 'Filled in from your notification',
  'timeoff.prefill.body':
    'These dates come from the note about your quiet days. Nothing is saved yet. Change them if you like, then Save.',
} as const;
