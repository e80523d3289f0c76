export const focus = {
  'timer.sessionsToday#one': '{n} session today',
  'timer.sessionsToday#other': '{n} sessions today',
  'timer.start': 'Start · {n}m',
} as const;
