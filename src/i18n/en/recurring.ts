export const recurring = {
  // A dialog: its title and five paragraphs.
  'templates.info.title': 'About recurring tasks',
  'templates.info.p1':
    'Recurring tasks are the things you do again and again. Set one up once, and a fresh copy lands in Today whenever it’s due.',
  'templates.info.p2':
    'New ones and edits take effect from tomorrow, so today stays as it is. Want it sooner? Add a copy to today from its menu.',
  'templates.info.p3':
    'A task can repeat daily, every few days, on certain weekdays or once a month. New ones start out daily.',
  'templates.info.p4': 'Give it a time of day and its copies arrive with an alarm set for that time.',
  'templates.info.p5':
    'Archiving pauses a recurring task until you bring it back. Deleting removes it for good. Copies you already have stay either way.',

  'templates.emptyFiltered': 'No recurring tasks for this project / tag yet.',
  'templates.emptyFilteredProject': 'No recurring tasks for this project yet.',
  'templates.emptyFilteredTag': 'No recurring tasks for this tag yet.',
  // Toasts; {title} is the task.
  'templates.addedToast': 'Added "{title}" to today',
  // Not shown at present.
  'templates.stepsLabel': 'steps',
  'templates.stepCount#one': '{n} step',
  'templates.stepCount#other': '{n} steps',
  'templates.title': 'Recurring tasks',
  'templates.empty': 'No recurring tasks yet.',
  'templates.addPlaceholder': 'Add a recurring task…',
  'templates.added': 'Added "{title}" to your recurring tasks',
  // Not shown at present.
  'templates.addToday': '＋ Today',
  'templates.addTodayTitle': 'Add to today now',
  // Not shown at present.
  'templates.deleteTitle': 'Delete this recurring task',
  // Entries of a task's menu.
  'templates.archive': 'Archive (stop this recurring task)',
  'templates.unarchive': 'Unarchive (resume this recurring task)',
  // A heading; a number follows: "Archived (2)".
  'templates.archivedSection': 'Archived',
  'templates.archivedBadge': 'Archived · won’t trigger',

  // A question with three buttons. {default} is the Default project's name; if the user gave it another one, then
  // with the note below: "Inbox (default project)".
  'templates.unarchiveInArchived.title': 'This project is archived',
  'templates.unarchiveInArchived.body':
    '“{project}” is archived, so this recurring task can’t become active while it stays in that project. What would you like to do?',
  'templates.unarchiveInArchived.move': 'Move to {default} & unarchive',
  'templates.unarchiveInArchived.clone': 'Keep it archived here, add an active copy to {default}',
  'templates.unarchiveInArchived.cancel': 'Cancel',

  'templates.defaultProjectTag': '(default project)',

  // Four choices side by side: how often a task comes back. "Every N" opens a field for the number of days.
  'rec.daily': 'Daily',
  'rec.everyN': 'Every N',
  'rec.weekly': 'Weekly',
  'rec.monthly': 'Monthly',
  // Not shown at present, as rec.days and rec.onDay.
  'rec.every': 'Every',
  'rec.days#one': 'day',
  'rec.days#other': 'days',
  'rec.onDay': 'On day',
  // {n} is a field with the day of the month.
  'rec.onDayN': 'On day {n}',

  // Clock times at which a task reminds. Its copies, one for each time, all land in Today at the start of the day.
  'rec.times.title': 'Times of day',
  'rec.times.add': 'Add a time',
  'rec.times.empty': 'No times. It lands once, at the start of the day, with no reminder.',
  'rec.times.hint#one': 'Lands {n} time a day, with a reminder.',
  'rec.times.hint#other': 'Lands as {n} separate copies, each with a reminder at its own time.',
  'rec.times.info.title': 'Times of day',
  'rec.times.info.p1':
    'Add a time and this task reminds you then. Add several and you get a separate copy for each one, so you can tick them off one by one.',
  'rec.times.info.p2':
    'Handy for anything you repeat through the day: "Drink water" at 10:00, 14:00 and 18:00 gives you three to tick, not one you keep re-doing.',
  'rec.times.info.p3':
    'Leave it empty and the task simply appears once at the start of each day it is due, and never reminds you.',
  'rec.times.remove': 'Remove time',

  // When a task comes back, as a tooltip. {days} is a list of short weekdays; {day} a day of the month, a bare number
  // in all languages but English.
  'recl.daily': 'Every day',
  'recl.everyOther': 'Every other day',
  // In the editor {n} is a field, with the words around it.
  'recl.everyN#one': 'Every {n} day',
  'recl.everyN#other': 'Every {n} days',
  'recl.weekly': 'Weekly · {days}',
  'recl.weeklyNone': 'Weekly (no days)',
  'recl.monthly': 'Monthly · {day}',
  // Follows the rule where there are many times: "Every day · 5×/day".
  'recl.times': '{n}×/day',

  // From when to when a recurring task runs; {from} and {to} are dates.
  'recur.period.title': 'When it runs',
  'recur.period.alwaysHint': 'Right now this repeats for good. Add a period to give it a start and an end.',
  'recur.period.hint': 'This only repeats during the times below.',
  'recur.period.add': 'Add a period',
  'recur.period.always': 'Always',
  'recur.period.range': '{from} to {to}',
  'recur.period.fromOnly': 'From {from} onwards',
  'recur.period.toOnly': 'Until {to}',
  // Follows a period, after a blank.
  'recur.period.ended': '(finished)',
  'recur.period.remove': 'Remove',
  // Labels of two dates.
  'recur.period.from': 'Starts',
  'recur.period.to': 'Ends',
  'recur.period.openEndHint': 'Leave the end empty and it keeps going until you say otherwise.',

  // Weekdays from Sunday, on round buttons and under bars: one or two letters. The full names are read aloud.
  'wd.0': 'S',
  'wd.1': 'M',
  'wd.2': 'T',
  'wd.3': 'W',
  'wd.4': 'T',
  'wd.5': 'F',
  'wd.6': 'S',
} as const;
