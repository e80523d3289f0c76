export const panel = {
  'tab.focus': 'Focus',
  'tab.today': 'Today',
  'tab.tomorrow': 'Tomorrow',

  'panel.popOut': 'Pop Tovrin out as a floating companion',
  'panel.minimalist': 'Minimalist mode: just the timer',

  'panel.window.minimize': 'Minimize',
  'panel.window.maximize': 'Maximize',
  'panel.window.restore': 'Restore',
  'panel.window.close': 'Close',

  'panel.betaFeedback': 'Report a bug or request a feature',
  'panel.growth': 'See Tovrin’s growth',
  'panel.lv': 'Lv {n}',
  'panel.focusedToday': '{time} focused',
  'panel.doneToday#one': '{n} done',
  'panel.doneToday#other': '{n} done',
  'panel.energyTip':
    'Energy {n}%: focus sessions and completing tasks drain it; breaks, physical, and social activities fill it.',
  'panel.menu': 'Menu',

  'panel.menu.focusNow': 'Focus now',
  'panel.menu.today': "Today's tasks",
  'panel.menu.tomorrow': "Tomorrow's tasks",

  'companion.dragResize': 'Drag to resize',
  'companion.startFocus': 'Start focus',
  'companion.back': 'Back to window',
  'companion.pin.off': 'Keep these controls in view',
  'companion.pin.full': 'Keep only the time in view',
  'companion.pin.time': 'Show controls only on hover',
  'companion.startN': 'Start a focus of {n} min',

  'activeDevice.active': 'This device is active',
  'activeDevice.inactive': 'Another device is active',
  'activeDevice.activeTooltip': 'This is your active device. Encouragement and reflection lines fire from here.',
  'activeDevice.inactiveTooltip':
    'Another device is your active one. Encouragement and reflection lines fire from there.',

  'reflect.title': 'A look back',

  'bubble.encourageOk': 'Thanks!',
} as const;
