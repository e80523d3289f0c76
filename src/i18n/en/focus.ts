export const focus = {
  'enc.idle': 'Ready. What are we working on?',

  'timer.sessionsToday#one': '{n} session today',
  'timer.sessionsToday#other': '{n} sessions today',
  'timer.start': 'Start · {n}m',
  'timer.less': 'Less (hold to go faster)',
  'timer.more': 'More (hold to go faster)',

  'focus.statusFocusing': 'Focusing…',
  'focus.statusBreaking': 'On a break…',
  'focus.banner.paused': 'Paused',

  'unit.mShort': 'm',
} as const;
