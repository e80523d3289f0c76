export const panel = {
  // Three tabs side by side at the top of the smallest window: one short word each.
  'tab.focus': 'Focus',
  'tab.today': 'Today',
  'tab.tomorrow': 'Tomorrow',

  // Tooltips of buttons in the title bar.
  'panel.popOut': 'Pop Tovrin out as a floating companion',
  'panel.minimalist': 'Minimalist mode: just the timer',

  // Tooltips of the window's own buttons, as the system calls them. "Restore": back to the smaller size.
  'panel.window.minimize': 'Minimize',
  'panel.window.maximize': 'Maximize',
  'panel.window.restore': 'Restore',
  'panel.window.close': 'Close',

  // Not shown at present.
  'panel.betaFeedback': 'Report a bug or request a feature',
  // A tooltip.
  'panel.growth': 'See Tovrin’s growth',
  // Short for "Level", in narrow places.
  'panel.lv': 'Lv {n}',
  // Both stand in a small pill: short. {time} = "2h 5m"; {n} counts tasks.
  'panel.focusedToday': '{time} focused',
  'panel.doneToday#one': '{n} done',
  'panel.doneToday#other': '{n} done',
  'panel.energyTip':
    'Energy {n}%: focus sessions and completing tasks drain it; breaks, physical, and social activities fill it.',
  'panel.menu': 'Menu',

  // Entries of the menu.
  'panel.menu.focusNow': 'Focus now',
  'panel.menu.today': "Today's tasks",
  'panel.menu.tomorrow': "Tomorrow's tasks",

  // Tooltips of the small window.
  'companion.dragResize': 'Drag to resize',
  // Not shown at present.
  'companion.startFocus': 'Start focus',
  'companion.back': 'Back to window',
  // One button; each text names what the next press does.
  'companion.pin.off': 'Keep these controls in view',
  'companion.pin.full': 'Keep only the time in view',
  'companion.pin.time': 'Show controls only on hover',
  // A tooltip.
  'companion.startN': 'Start a focus of {n} min',

  // Read aloud: a dot beside the pet's name. The longer texts are its tooltips.
  'activeDevice.active': 'This device is active',
  'activeDevice.inactive': 'Another device is active',
  'activeDevice.activeTooltip': 'This is your active device. Encouragement and reflection lines fire from here.',
  'activeDevice.inactiveTooltip':
    'Another device is your active one. Encouragement and reflection lines fire from there.',

  // The title of the pet's short text about the day.
  'reflect.title': 'A look back',

  // The button of the pet's bubble: the user answers.
  'bubble.encourageOk': 'Thanks!',
} as const;
