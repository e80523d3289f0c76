export const focus = {
  'enc.idle': 'Ready. What are we working on?',
  'enc.idleMid': 'Good to go. What should we tackle?',
  'enc.focused': 'Focusing with you. Let’s go',
  'enc.resting': 'Breathe. Stretch. We earned it.',
  'enc.celebrating': 'Yes!! That was a great session',
  'enc.tired': 'Running low, so a little rest would help',

  'timer.focusLength': 'focus length',
  'timer.sessionsToday#one': '{n} session today',
  'timer.sessionsToday#other': '{n} sessions today',

  'timer.session.timeless': 'Timeless',
  'timer.session.timed': 'Time-based',

  'timer.start': 'Start · {n}m',
  'timer.startBreak': 'Break · {n}m',
  'timer.less': 'Less (hold to go faster)',
  'timer.more': 'More (hold to go faster)',
  'timer.lockedByOther':
    "Another signed-in device is mid-session. Finish it there and we'll unlock here automatically.",
  'timer.takeOver': 'Cancel that session and start here',

  'timer.takeOver.confirm.title': 'Cancel the other session?',
  'timer.takeOver.confirm.body':
    "Your session on the other device will stop now. Any focus that hadn't credited yet is lost. You'll start fresh here.",
  'timer.takeOver.confirm.ok': 'Cancel and start here',
  'timer.takeOver.confirm.cancel': 'Keep waiting',
  'timer.takeOver.failed': "Couldn't reach the server to cancel that session. Try again in a moment.",

  'timer.remoteCancelled': 'Your session was cancelled from another device.',

  'focus.stop.banked': 'Saved {m} min to Unsorted focus',
  'focus.stop.split': 'Saved {m} min to “{task}”',
  'focus.stop.recovered': 'Saved {m} min from your last session to Unsorted focus',

  'focus.split.donePart': '{name} ({m}m done part)',
  'focus.split.remainingPart': '{name} ({m}m remaining part)',

  'focus.banner.focusing': 'Focusing',
  'focus.banner.onBreak': 'On a break',
  'focus.banner.paused': 'Paused',
  'focus.banner.tooltip': 'Back to focus',
  'focus.banner.cofocus': 'Co-focus session with {name} · {n} min',
  'focus.banner.group': 'Focus session of {name} · {kind}',
  'focus.banner.groupPre': 'Focus session of',
  'focus.banner.timeless': 'timeless',
  'focus.banner.timed': 'time-based',

  'focus.attachedTo': 'Focusing on:',

  'focus.checklist.badge#one': '{first} and {n} more',
  'focus.checklist.badge#other': '{first} and {n} more',
  'focus.checklist.title': "Session's Planning",
  'focus.checklist.tabPlan': 'Current plan',
  'focus.checklist.tabToday': "Today's tasks",
  'focus.checklist.bank': 'Unsorted focus: {m} min',
  'focus.checklist.markDone': 'Mark done (uses its time from Unsorted focus)',
  'focus.checklist.editTime': 'Edit time',
  'focus.checklist.min': 'min',
  'focus.checklist.addTask': 'Add a task…',
  'focus.checklist.addSubtask': 'Add a subtask…',
  'focus.checklist.insufficient':
    'Not enough Unsorted focus yet for this task. Keep focusing, or lower its time to fit.',
  'focus.checklist.plan': 'Plan this session',
  'focus.checklist.planEmpty': 'Nothing planned yet. Pick from today’s tasks, or add one here.',
  'focus.checklist.addFrom': 'Add from today',
  'focus.checklist.moveUp': 'Move up',
  'focus.checklist.moveDown': 'Move down',
  'focus.checklist.remove': 'Remove from plan',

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

  'focus.detach': 'Detach',
  'focus.detachTooltip': 'Detach the timer from this task',
  'focus.statusFocusing': 'Focusing…',
  'focus.statusWith': 'Focusing with {who}',
  'focus.partnerLeft': '{who} left the session. Your focus carries on.',
  'focus.partnerLost': "{who}'s app stopped answering. Your focus carries on.",
  'focus.statusBreaking': 'On a break…',

  'focus.sessionGone.named': '“{group}” was deleted by the owner. Your focus continues and your time is saved.',
  'focus.sessionGone.generic':
    'That focus session is no longer available. Your focus continues and your time is saved.',
  'focus.sessionGone.removed':
    'You were removed from “{group}” by the owner. Your focus continues and your time is saved.',
  'focus.sessionGone.network':
    'Lost your connection. You left the group session, but your focus continues and your time is saved.',
  'focus.sessionGone.busy':
    "Couldn't reach the server just now, but the session is still there. Give it a moment and tap rejoin again.",

  'focus.inGroup': 'Focusing in {group}',
  'focus.inGroupPre': 'Focusing in',

  'focus.village.toList': 'Show as a list',
  'focus.village.list': 'List view',
  'focus.village.inGroup': 'Focusing in {name}',
  'focus.village.listMode': 'List mode',
  'focus.village.roomMode': 'Room mode',
  'focus.village.room': 'Room view',
  'focus.village.toStage': 'Show the room',

  'focus.inGroupTip': "Open this group's focus sessions",
  'focus.withMembers': 'with {names}',

  'focus.roster.aloneWorking': 'Alone working on…',
  'focus.roster.aloneFree': 'Alone free focusing…',
  'focus.roster.more': '+{n}',
  'focus.roster.openTip': 'See everyone in this room',
  'focus.roster.title': 'In this room ({n})',
  'focus.roster.close': 'Close',
  'focus.roster.you': 'you',

  'focus.cycle.done': 'Cycle {n} done',
  'focus.cycle.total': '{t} focused this session',
  'focus.cycle.shortBreak': 'Take a break of {m} min?',
  'focus.cycle.longBreak': 'Time for a longer break?',
  'focus.cycle.breakMins': '{m} min',
  'focus.cycle.take': 'Take break',
  'focus.cycle.keep': 'Keep focusing',
  'focus.cycle.expiredLeft':
    'You left the study room in {group} after the break went unanswered. You can rejoin from the study group.',
  'focus.cycle.expiredLeftGeneric':
    'You left the study room after the break went unanswered. You can rejoin from the study group.',

  'focus.rejoin.rejoinNow': 'Rejoin {group} now',
  'focus.rejoin.over': 'Break over. Ready for the next cycle?',
  'focus.rejoin.rejoin': 'Rejoin {group}',
  'focus.rejoin.leave': 'Leave session',

  'focus.andOthers': 'and {n} more',
} as const;
