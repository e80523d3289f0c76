export const groupSessions = {
  // A notification of the system, as groups.roomNotifyBody: without the group's name while the user streams.
  'groups.roomNotifyBodyStreaming': 'Your study group just started focusing together. Join them!',

  'groups.session.create': 'Create session',
  'groups.session.createTitle': 'New focus session',
  'groups.session.none': 'No focus sessions running. Create one above.',
  // In a small ring, over two lines: every word can break in its middle. As short as can be.
  'groups.session.timeless': 'Timeless',
  // A badge: the session that every group has.
  'groups.session.default': 'Default',
  'groups.session.rename': 'Rename',
  // Not shown at present.
  'groups.session.inside': '{n} inside',
  'groups.session.focusingN#one': '{n} focusing',
  'groups.session.focusingN#other': '{n} focusing',
  // In a small ring, under the minutes that have passed: "12m out of 25m".
  'groups.session.outOf': 'out of {m}m',
  'groups.session.del': 'Delete',
  'groups.session.delConfirmTitle': 'Delete this session?',
  'groups.session.delConfirmBody#one': '{n} focusing in “{name}” right now. Deleting it removes them from the session.',
  'groups.session.delConfirmBody#other':
    '{n} focusing in “{name}” right now. Deleting it removes them from the session.',
  // Not shown at present.
  'groups.session.left': 'left',
  // Follows the number of people, after " · ": the time begins when somebody joins.
  'groups.session.notStarted': 'starts on first join',
  'groups.session.join': 'Join',
  // A button: join again. "Here" is a badge: the user is in it.
  'groups.session.joined': 'Rejoin',
  'groups.session.here': 'Here',
  'groups.session.hereTip': "You're focusing in this session",
  'groups.session.joinTitle': 'Join session',
  // Two tabs: focus without a task, or on some.
  'groups.session.joinFree': 'Free focus',
  'groups.session.joinTargeted': 'Targeted focus',
  'groups.session.joinFreeHint':
    'Focus without a task. Time lands in Unsorted focus, where you can sort it onto tasks/subtasks later.',
  'groups.session.joinNoTasks': 'No open tasks to attach.',
  'groups.session.editTime': 'Edit time',
  // On a small button without minutes yet: "+ min".
  'groups.session.min': 'min',
  'groups.session.expand': 'Expand',
  'groups.session.collapse': 'Collapse',
  // Not shown at present.
  'groups.session.joinGo': 'Focus for {m}m',
  // A button; {n} counts tasks.
  'groups.session.joinGoN': 'Focus on {n}',
  // Two kinds of session: with an end, or without one. Also the name of one that has none.
  'groups.session.kind.timed': 'Timed',
  'groups.session.kind.timeless': 'Timeless',
  'groups.session.namePlaceholder': 'Session name',
  'groups.session.range': '15–90 min',
  // In place of the task that somebody works on.
  'groups.session.freeFocus': 'Free focus',
  'groups.session.empty': 'No one inside yet.',
  // {name} has made the session.
  'groups.session.by': 'by {name}',
  // What sessions are sorted by: choices of a menu.
  'groups.session.sort.default': 'Default',
  'groups.session.sort.remaining': 'Time remaining',
  'groups.session.sort.members': 'Members',
  'groups.session.sort.total': 'Total time',
  'groups.session.sort.kind': 'Timeless first',
  'groups.session.sort.name': 'Name',

  // Not shown at present, down to groups.roomLeave.
  'groups.sessions.live': 'Live now',
  'groups.sessions.noneLive': 'No sessions are running.',
  'groups.sessions.recent': 'Recent sessions',

  'groups.roomTitle': 'Focus room',
  'groups.roomNone': 'Nobody is focusing together right now.',
  'groups.roomStart': 'Start a room',
  'groups.roomLive': '{who} started a room · {n} focusing',
  'groups.roomJoin': 'Join the room',
  'groups.roomFocusing': '{n} focusing',
  'groups.roomJoinedHint': 'You’re in the room. Your timer keeps running with everyone else’s.',
  'groups.roomLeave': 'Leave the room',
  'groups.roomNotifyTitle': 'Focus room open',
  'groups.roomNotifyBody': '{group} just started focusing together. Join them!',

  // A question when the user pauses or stops; its buttons stand below.
  'room.leaveTitle': 'Leave the group session?',
  'room.leaveBodyPause':
    "You're in a live group focus room. If you pause, you'll leave the shared session. You can resume your own timer, but it'll count as a solo focus, not shared with the group.",
  'room.leaveBodyStop':
    "You're in a live group focus room. If you stop, you'll leave the shared session and end this timer. Don't worry, the time you've focused already counts towards the group.",
  'room.leavePause': 'Pause & leave',
  'room.leaveStop': 'Stop & leave',
  'room.stay': 'Stay',
  // Not shown at present.
  'room.focusingWith': 'Focusing with {names}',
} as const;
