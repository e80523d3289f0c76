export const history = {
  // A dialog: its title and five paragraphs. "The + button" and "the recurring button" stand on each task.
  'history.info.title': 'About History',
  'history.info.p1':
    "History is a quiet record of your past days, grouped by the day each task happened. It's a record, not a punishment, so the unfinished ones are nothing to worry about.",
  'history.info.p2':
    "Tasks move here on their own at the end of each day, whether they were done, half-done, or never touched. Days when nothing happened simply aren't listed, so any gaps just mean a quiet day, not a bug.",
  'history.info.p3':
    'The past is frozen. The only things you can still change on a row are its project and its tags, and those edits sync to your other devices.',
  'history.info.p4':
    "The minute numbers are planned lengths, not a stopwatch. They show how long a task was set to take, not how long you actually focused. The one real time is 'free' minutes, which counts timer focus that wasn't tied to any task.",
  'history.info.p5':
    "The + button drops a fresh copy of a task into today, and the recurring button saves it as a recurring task that starts tomorrow. You can filter by project or tag to find things, but there's no way to delete single entries.",

  'history.emptyFiltered': 'Nothing in history for this project / tag yet.',
  'history.emptyFilteredProject': 'Nothing in history for this project yet.',
  'history.emptyFilteredTag': 'Nothing in history for this tag yet.',
  'history.title': 'History',
  // Read aloud only.
  'history.loading': 'Loading…',
  'history.empty1': 'No past days yet.',
  'history.empty2':
    "Each day's tasks get archived here so you can look back. Clone one to today, or save it as a recurring task.",
  // Minutes on tasks, and minutes of focus without a task, in one narrow line.
  'history.daySummary': 'tasks {tasks}m · free {free}m',
  // Parts of one line about a day, joined by " · ": "5 tasks · 2 done · 1 partial · 2 undone". All counts are of tasks.
  'history.dayTotal#one': '{n} task',
  'history.dayTotal#other': '{n} tasks',
  'history.dayFull#one': '{n} done',
  'history.dayFull#other': '{n} done',
  'history.dayPartial#one': '{n} partial',
  'history.dayPartial#other': '{n} partial',
  'history.dayUndone#one': '{n} undone',
  'history.dayUndone#other': '{n} undone',
  // Not shown at present, as the next one.
  'history.steps': '{done}/{total} steps',
  'history.clone': '＋ Today',
  'history.cloneTitle': 'Add a fresh copy to today',
  // Toasts; {title} is a task.
  'history.addedToast': 'Added “{title}” to today',
  'history.savedTemplateToast': 'Saved “{title}” as a recurring task',

  // A panel that searches days. Its labels stand in lower case before their fields; {shown} and {total} count days.
  'history.find.title': 'Find a day',
  'history.find.searchLabel': 'search',
  'history.find.searchPlaceholder': 'a task or a step…',
  'history.find.fromLabel': 'from',
  'history.find.toLabel': 'to',
  'history.find.count': '{shown} of {total}',
  'history.find.clear': 'clear all',

  'history.emptyFind': 'Nothing matches that. Try a wider search or date range.',
} as const;
