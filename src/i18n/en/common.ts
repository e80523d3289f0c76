export const common = {
  // The button that turns a suggested break down.
  'common.skip': 'Skip',
  // Closes a notice, or puts a request away unanswered.
  'common.dismiss': 'Dismiss',
  'common.renameHint': 'Double-click to rename',
  // Tooltips of the round − and + beside a number of minutes.
  'common.less': 'Less',
  'common.more': 'More',
  'common.close': 'Close',
  // The button that closes a finished dialog, and the tooltip of a tick: this task is done. One word must do for both.
  'common.done': 'Done',
  // Read aloud only.
  'common.loading': 'Loading…',
  'common.cancel': 'Cancel',
  'common.back': 'Back',
  'common.save': 'Save',

  'unit.min': '{n} min',
  // One after the other, as "2h 5m" or "1d 2h", where there is little room: one or two letters.
  'unit.hShort': '{n}h',
  'unit.mShort': '{n}m',
  'unit.sShort': '{n}s',
  'unit.dShort': '{n}d',
  // Hours of focus a day.
  'unit.hPerDay': '{n}h/d',
  // Beside a field with a number of minutes.
  'unit.m': 'm',
  // Under a chart, behind the month: "Mar. W2". Very short.
  'unit.weekShort': 'W{n}',
  'unit.kb': 'KB',

  // Fields and wheels that set a time: tooltips, and names read aloud. AM and PM are choices.
  'time.minutes': 'Minutes',
  'time.hour': 'Hour',
  'time.minute': 'Minute',
  'time.ampm': 'AM/PM',
  'time.am': 'AM',
  'time.pm': 'PM',
  // When something came: small, at the end of a line.
  'time.justNow': 'just now',
  'time.minAgo': '{n}m ago',
  'time.hrAgo': '{n}h ago',
  'time.dayAgo': '{n}d ago',

  'dnd.reorder': 'Drag to reorder',
  // Read aloud only, after a row was moved: its new place among all.
  'dnd.moved': 'Moved to {at} of {total}',

  // Stands where a date would: "from any date, to 12 May".
  'datePicker.anyDate': 'any date',
  // A button: takes the date out of the field.
  'datePicker.clearDate': 'clear',
  'datePicker.prevMonth': 'previous month',
  'datePicker.nextMonth': 'next month',
  // Read aloud only. {label} is the month or year that the calendar shows.
  'datePicker.jumpTo': '{label} (jump to another month or year)',

  // First choice in the list of languages.
  'lang.system': 'System default',
} as const;
