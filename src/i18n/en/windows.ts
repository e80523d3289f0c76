/**
 * Texts for the controls of the window, for popping the companion out and for getting back.
 */
export const windows = {
  'panel.popOut': 'Pop Tovrin out as a floating companion',
  'panel.window.minimize': 'Minimize',
  'panel.window.maximize': 'Maximize',
  'panel.window.restore': 'Restore',
  'panel.window.close': 'Close',

  'companion.startN': 'Start a {n}-minute focus',
  'companion.back': 'Back to the full window',
} as const;
