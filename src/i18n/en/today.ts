export const today = {
  'today.moveToTomorrow': 'Move to Tomorrow',
  'today.moveBlockedRest': 'Today is time off. Enjoy your rest.',
  // The title above the list; then the field's placeholder, its button, and the tooltip while nothing is typed.
  'today.prompt': 'What do you want to do today?',
  'today.add': 'Add an intention…',
  'today.addBtn': 'Add task',
  'today.addBtnHint': 'Type the task title to add',
  // Two lines, one below the other.
  'today.empty1': 'No intentions yet.',
  'today.empty2': 'Add one above, then break it into small steps.',
  'today.loading': "Loading today's tasks…",
  // A small button at the end of a task's steps, in lower case like the steps.
  'today.addStep': 'add a step',
  'today.workingOn': 'Working on: {title}',
  // Entries of a task's or a step's menu, down to today.deleteConfirm; the placeholders stand in fields.
  'today.duplicateTask': 'Duplicate task',
  'today.duplicateStep': 'Duplicate step',
  'today.makeTemplate': 'Make this a recurring task',
  'today.savedTemplateToast': 'Saved "{title}" as a recurring task',
  'today.delete': 'Delete',
  'today.deleteStep': 'Delete step',
  'today.rename': 'Rename',
  'today.renamePlaceholder': 'Task name',
  'today.renameStep': 'Rename step',
  'today.renameStepPlaceholder': 'Step name',
  // Read aloud only: names of the two menus' buttons.
  'today.stepMenu': 'Step options',
  'today.taskMenu': 'Task options',
  'today.deleteConfirm': 'Delete this task?',
  // Tooltips of "2/5" and of "1h 20m" on a task.
  'today.stepsProgress': 'Steps completed',
  'today.totalTime': 'Total planned time',
  // A tooltip.
  'today.historyTitle': 'Look back at past days',
  'today.rolloverNotice':
    'A new day started, so all of yesterday’s tasks moved to History, even unfinished and partly-done ones. Nothing was lost; copy any back to Today from there.',
  // "History" is the page history.title.
  'today.rolloverNoticeAction': 'Open History',
  'today.rolloverNoticeOff': 'Do not show again',
  // Tooltips above the list. "Together": the pet and the user.
  'today.templatesTitle': 'Recurring tasks',
  'today.focusStep': 'Focus on this together',

  'today.focusStep.noTime': 'Set a time first to focus on this',

  'today.howRecording': 'How recording works',
  // A verb: what a press does. So for the next.
  'today.hideCompleted': 'Hide completed',
  'today.showCompleted': 'Show completed',

  // Focus that belongs to no task yet. It has this name, with a capital, in every text.
  'today.unsorted.title': 'Unsorted focus',
  'today.unsorted.balance': '{m} min',
  'today.unsorted.hint':
    'Focus you logged without a task today. Allocate it to a task, or leave it. At the end of the day, whatever is left becomes free focus and clears for tomorrow.',
  'today.unsorted.tooLittle':
    "Not enough Unsorted focus for this task. Add more focus, lower the task's time, or split it into parts you can cover.",
  'today.unsorted.minutes': 'Minutes to allocate',
  // A button. In a menu a task follows: "Allocate: Essay".
  'today.unsorted.allocate': 'Allocate',

  // Tooltips of the minutes on a task that is done.
  'today.credit.edit': 'Edit logged time',
  'today.credit.editBank': 'Edit logged time: this came from Unsorted focus, so adding more draws from it',
  'today.credit.insufficient':
    "That time came from Unsorted focus and you don't have enough to add more. Uncheck it to get the time back first.",

  // Not shown at present.
  'today.unsorted.noTasks': 'No tasks for today yet. Make one for this time below.',
  'today.unsorted.newTask': 'New task for this time',
  'today.unsorted.newTaskPh': 'Name your task',
  // Two tabs side by side, so keep them short: yesterday's minutes with those left to use them, and today's.
  'today.unsorted.yesterday': 'Yesterday {m}m | {t}m left to use it',
  // Not shown at present, as graceHintRest below.
  'today.unsorted.yesterdayRest': 'Yesterday {m}m',
  'today.unsorted.todayTab': 'Today {m}m',
  'today.unsorted.graceHint': "Yesterday's free focus: sort it onto one of yesterday's tasks before it locks.",
  'today.unsorted.graceHintRest': "Yesterday's free focus: sort it onto one of yesterday's tasks whenever you like.",
  'today.unsorted.noGraceTasks': 'No tasks recorded yesterday. Switch to Today, or it stays free focus.',

  'today.suggestSteps': 'Suggest steps with AI',
  // A badge on the task that the tour adds, and its tooltip.
  'today.example': 'Example',
  'today.exampleHint': 'We added this to show you around. Feel free to delete it.',
  // On the button, while the AI works.
  'today.suggesting': 'Thinking…',

  'tomorrow.prompt': "Sketch tomorrow's small steps, the ones that quietly shape your year.",
  'tomorrow.add': 'Plan something for tomorrow…',
  'tomorrow.empty1': 'Nothing planned for tomorrow yet.',
  'tomorrow.empty2': 'Add an intention or wait for your recurring tasks to land here.',
  // Tooltips of what is blocked.
  'tomorrow.cantCheck': "Tomorrow's tasks can't be checked off until they roll into Today.",
  'tomorrow.moveToToday': 'Move to Today',
  'tomorrow.moveBlockedRest': 'Tomorrow is time off. Enjoy your rest.',
  // {link} is a link with the text of filteredPage.tab.recurring, as it stands there.
  'tomorrow.lockedHint': 'This is a recurring task. Open {link} to edit it.',

  // Tooltips: what a press does to the steps of a task.
  'tasks.expand': 'Expand',
  'tasks.collapse': 'Collapse',
  // A heading; a number follows: "Completed · 3".
  'tasks.completedGroup': 'Completed',

  // Toasts, one for each reason why no steps came. "Settings → AI" is the way to a tab.
  'tasks.ai.unavailable': 'AI suggestions are unavailable right now',
  'tasks.ai.reason.off': 'AI is turned off. Switch it on in Settings → AI to use suggestions.',
  'tasks.ai.reason.featureOff': 'AI step suggestions are turned off. Enable them in Settings → AI.',
  'tasks.ai.reason.noKey': 'No API key found for the active AI provider. Add one in Settings → AI.',
  'tasks.ai.reason.notSignedIn': 'Sign in to use Tovrin’s AI. You can do that in Settings → Account.',
  'tasks.ai.reason.quota': 'Daily AI limit reached. Try again tomorrow or use your own key in Settings → AI.',
  'tasks.ai.reason.inactive':
    "This device isn't your active device right now. Try doing something here (add a task, change a setting) and try again.",
  'tasks.ai.reason.busy': "Tovrin's helper is busy right now. Give it a moment and try again.",
  'tasks.ai.reason.unavailable': 'AI is temporarily unavailable. Please try again in a little while.',
  'tasks.ai.reason.refusal': "Tovrin couldn't help with that one. Try rewording the task.",
  'tasks.ai.reason.byoError': 'Your AI provider didn’t respond. Check your key and plan in Settings → AI.',
  'tasks.ai.reason.error': 'Couldn’t reach the AI provider. Check your internet connection and try again.',
  'tasks.ai.atomic': 'This task already looks atomic, no steps needed',
  // One toast is joined of the three: "Added 3 steps · 1 tag reused, 2 new tags created".
  'tasks.ai.added#one': 'Added {n} step',
  'tasks.ai.added#other': 'Added {n} steps',
  'tasks.ai.tagsReused#one': '{n} tag reused',
  'tasks.ai.tagsReused#other': '{n} tags reused',
  'tasks.ai.tagsCreated#one': '{n} new tag created',
  'tasks.ai.tagsCreated#other': '{n} new tags created',
  'tasks.ai.failed': "Couldn't reach the AI. Try again later",

  // The title of a menu, then its four choices.
  'priority.set': 'Set priority',
  'priority.none': 'No priority',
  'priority.low': 'Low',
  'priority.medium': 'Medium',
  'priority.high': 'High',

  'taskColor.set': 'Task colour',
  'taskColor.none': 'No colour',
  // A colour that the user mixes.
  'taskColor.custom': 'Custom',

  // A task's alarm: the title of its menu, tick boxes, and the line under a time that is over.
  'alarm.title': 'Alarm',
  'alarm.preAlarm': 'Remind me 15 min before',
  'alarm.duringFocus': 'Notify during focus sessions',
  'alarm.past': 'Pick a time later than now.',
  // Not shown at present, as the next two.
  'alarm.clear': 'Clear alarm',
  'alarm.ariaOff': 'No alarm (click to set one)',
  'alarm.ariaOn': 'Alarm at {time}',

  // The title and the paragraphs of a dialog. The last stands apart, as a note.
  'trust.title': 'Tovrin trusts you',
  'trust.p1': "You don't need to start a timer to record your progress.",
  'trust.p2':
    "Check off something you've done, even away from the screen, and Tovrin records its focus and energy as if you'd timed it.",
  'trust.p3':
    "Only tasks with a set time affect Tovrin's energy and growth. A task with no time is still an achievement to be proud of. Tovrin cheers it on, but keeps its stats the same.",
  'trust.p4': 'Changed your mind? Unchecking or deleting a task reverts those effects. No pressure, no judgment.',

  // Tooltip of the two numbers beside a project or tag: its recurring tasks, and its tasks in History.
  'counts.tooltip': '{recurring} recurring · {history} in history',
} as const;
