export const focus = {
  // The pet speaks, in one short line under itself: idle with much, middling or little (tired) energy. The others are
  // not shown now.
  'enc.idle': 'Ready. What are we working on?',
  'enc.idleMid': 'Good to go. What should we tackle?',
  'enc.focused': 'Focusing with you. Let’s go',
  'enc.resting': 'Breathe. Stretch. We earned it.',
  'enc.celebrating': 'Yes!! That was a great session',
  'enc.tired': 'Running low, so a little rest would help',

  // Not shown at present.
  'timer.focusLength': 'focus length',
  // Under the dial.
  'timer.sessionsToday#one': '{n} session today',
  'timer.sessionsToday#other': '{n} sessions today',

  // Above the time in a group's session: without an end, or with one that the group has set.
  'timer.session.timeless': 'Timeless',
  'timer.session.timed': 'Time-based',

  // Buttons: begin a focus, or a break, of so many minutes. A tooltip of the small window too.
  'timer.start': 'Start · {n}m',
  'timer.startBreak': 'Break · {n}m',
  // Tooltips of − and + beside the minutes.
  'timer.less': 'Less (hold to go faster)',
  'timer.more': 'More (hold to go faster)',
  'timer.lockedByOther':
    "Another signed-in device is mid-session. Finish it there and we'll unlock here automatically.",
  // A link under the locked timer. It asks first: a title, a text and two buttons.
  'timer.takeOver': 'Cancel that session and start here',

  'timer.takeOver.confirm.title': 'Cancel the other session?',
  'timer.takeOver.confirm.body':
    "Your session on the other device will stop now. Any focus that hadn't credited yet is lost. You'll start fresh here.",
  'timer.takeOver.confirm.ok': 'Cancel and start here',
  'timer.takeOver.confirm.cancel': 'Keep waiting',
  'timer.takeOver.failed': "Couldn't reach the server to cancel that session. Try again in a moment.",

  'timer.remoteCancelled': 'Your session was cancelled from another device.',

  // Toasts. "Unsorted focus" is named as in today.unsorted.title.
  'focus.stop.banked': 'Saved {m} min to Unsorted focus',
  'focus.stop.split': 'Saved {m} min to “{task}”',
  'focus.stop.recovered': 'Saved {m} min from your last session to Unsorted focus',

  // Stored as titles of the two steps that a task is split into; {name} is the task. They keep the language of that
  // moment.
  'focus.split.donePart': '{name} ({m}m done part)',
  'focus.split.remainingPart': '{name} ({m}m remaining part)',

  // A strip on other pages while the timer runs. "Paused" follows its label: "Focusing · Paused".
  'focus.banner.focusing': 'Focusing',
  'focus.banner.onBreak': 'On a break',
  'focus.banner.paused': 'Paused',
  'focus.banner.tooltip': 'Back to focus',
  'focus.banner.cofocus': 'Co-focus session with {name} · {n} min',
  // {kind} is one of the two words below, in lower case for that reason.
  'focus.banner.group': 'Focus session of {name} · {kind}',
  // Not shown at present.
  'focus.banner.groupPre': 'Focus session of',
  'focus.banner.timeless': 'timeless',
  'focus.banner.timed': 'time-based',

  // A task's title follows, after a blank.
  'focus.attachedTo': 'Focusing on:',

  // A button. {first} is the title of a task.
  'focus.checklist.badge#one': '{first} and {n} more',
  'focus.checklist.badge#other': '{first} and {n} more',
  // The title of a dialog, then its two tabs.
  'focus.checklist.title': "Session's Planning",
  'focus.checklist.tabPlan': 'Current plan',
  'focus.checklist.tabToday': "Today's tasks",
  'focus.checklist.bank': 'Unsorted focus: {m} min',
  // Tooltip of a tick box.
  'focus.checklist.markDone': 'Mark done (uses its time from Unsorted focus)',
  // Not shown at present, as the next one.
  'focus.checklist.editTime': 'Edit time',
  'focus.checklist.min': 'min',
  // What stands in an empty field.
  'focus.checklist.addTask': 'Add a task…',
  'focus.checklist.addSubtask': 'Add a subtask…',
  // A toast.
  'focus.checklist.insufficient':
    'Not enough Unsorted focus yet for this task. Keep focusing, or lower its time to fit.',
  // Not shown at present, with the next one.
  'focus.checklist.plan': 'Plan this session',
  'focus.checklist.planEmpty': 'Nothing planned yet. Pick from today’s tasks, or add one here.',
  'focus.checklist.addFrom': 'Add from today',
  'focus.checklist.moveUp': 'Move up',
  'focus.checklist.moveDown': 'Move down',
  'focus.checklist.remove': 'Remove from plan',

  // Not shown at present, as all of focus.done.
  'focus.done.title': 'Focus complete',
  'focus.done.noTimerQ': 'You focused for {m} min. Did you finish “{title}”?',
  'focus.done.creditLabel': 'Minutes to credit',
  'focus.done.creditUnit': 'min',
  'focus.done.markDone': 'Yes, it’s done',
  'focus.done.notDone': 'Not yet',
  'focus.done.notDoneHint': 'The minutes still count. The task stays on your list.',
  'focus.done.overflowBody': '“{title}” is done. Where should the extra {m}m go?',
  'focus.done.toFree': 'Keep it as free focus',
  'focus.done.toNew': 'Put it on a new task',
  'focus.done.newPlaceholder': 'Name the new task…',
  'focus.done.place': 'Place the time',

  // Not shown at present.
  'focus.detach': 'Detach',
  'focus.detachTooltip': 'Detach the timer from this task',
  // One short line under the pet. {who} is the other person's name, or eight dots on a stream.
  'focus.statusFocusing': 'Focusing…',
  'focus.statusWith': 'Focusing with {who}',
  'focus.partnerLeft': '{who} left the session. Your focus carries on.',
  'focus.partnerLost': "{who}'s app stopped answering. Your focus carries on.",
  'focus.statusBreaking': 'On a break…',

  // Toasts about a group's session. "Rejoin" is the button focus.rejoin.rejoin.
  'focus.sessionGone.named': '“{group}” was deleted by the owner. Your focus continues and your time is saved.',
  'focus.sessionGone.generic':
    'That focus session is no longer available. Your focus continues and your time is saved.',
  'focus.sessionGone.removed':
    'You were removed from “{group}” by the owner. Your focus continues and your time is saved.',
  'focus.sessionGone.network':
    'Lost your connection. You left the group session, but your focus continues and your time is saved.',
  'focus.sessionGone.busy':
    "Couldn't reach the server just now, but the session is still there. Give it a moment and tap rejoin again.",

  // Not shown at present, with the next one.
  'focus.inGroup': 'Focusing in {group}',
  'focus.inGroupPre': 'Focusing in',

  // Not shown at present, as focus.village.list, room and toStage.
  'focus.village.toList': 'Show as a list',
  'focus.village.list': 'List view',
  // {name} is a group.
  'focus.village.inGroup': 'Focusing in {name}',
  // Tooltips of one button: show who is here as a list, or as pets in a room.
  'focus.village.listMode': 'List mode',
  'focus.village.roomMode': 'Room mode',
  'focus.village.room': 'Room view',
  'focus.village.toStage': 'Show the room',

  'focus.inGroupTip': "Open this group's focus sessions",
  // Read aloud only. {names} is a list of names.
  'focus.withMembers': 'with {names}',

  // Alone in a group's room, with a task or without. Nothing follows.
  'focus.roster.aloneWorking': 'Alone working on…',
  'focus.roster.aloneFree': 'Alone free focusing…',
  // So many more people than fit.
  'focus.roster.more': '+{n}',
  'focus.roster.openTip': 'See everyone in this room',
  'focus.roster.title': 'In this room ({n})',
  // Not shown at present.
  'focus.roster.close': 'Close',
  // In place of the user's own name, in the list.
  'focus.roster.you': 'you',

  // A cycle is one focus of a session with several. {t} = "2h 5m".
  'focus.cycle.done': 'Cycle {n} done',
  'focus.cycle.total': '{t} focused this session',
  // The pet asks, in one short line under itself; two buttons answer.
  'focus.cycle.shortBreak': 'Take a break of {m} min?',
  'focus.cycle.longBreak': 'Time for a longer break?',
  'focus.cycle.breakMins': '{m} min',
  'focus.cycle.take': 'Take break',
  'focus.cycle.keep': 'Keep focusing',
  // Toasts.
  'focus.cycle.expiredLeft':
    'You left the study room in {group} after the break went unanswered. You can rejoin from the study group.',
  'focus.cycle.expiredLeftGeneric':
    'You left the study room after the break went unanswered. You can rejoin from the study group.',

  // Buttons, but for "over": that is what the pet says above them.
  'focus.rejoin.rejoinNow': 'Rejoin {group} now',
  'focus.rejoin.over': 'Break over. Ready for the next cycle?',
  'focus.rejoin.rejoin': 'Rejoin {group}',
  'focus.rejoin.leave': 'Leave session',

  // Not shown at present.
  'focus.andOthers': 'and {n} more',
} as const;
