/** What the core shows itself, outside the pages. The core holds these in every language, and no others. */
export const core = {
  // In the window's title, after the pet's name: "Pip (Your personal Tovrin)".
  'main.titleSuffix': '(Your personal Tovrin)',
  // Notifications of the system when a focus and when a break is over: a title, and the text below it.
  'main.notify.focusTitle': 'Nice focus! 🌱',
  'main.notify.focusBody': 'Tovrin grew a little. Take a break?',
  'main.notify.breakTitle': 'Break over ☕',
  'main.notify.breakBody': 'Tovrin is ready when you are.',

  // Above the timer, in the tray ("Tovrin: Focus 24:59") and on streams: short words.
  'timer.focus': 'Focus',
  'timer.break': 'Break',
  // Not shown at present.
  'timer.ready': 'Ready',
  // Buttons of the timer, and entries of the tray's menu. An error follows them after a colon.
  'timer.startFocus': 'Start focus',
  'timer.pause': 'Pause',
  'timer.resume': 'Resume',
  'timer.stop': 'Stop',
  // The user speaks: a button, and an entry of the tray's menu, on a day off.
  'timeoff.focus.work': 'Actually, I want to work',

  // Entries of the tray's menu (small icons beside the computer's clock). {name} is the pet. The "companion" is the
  // small window that stays above others.
  'tray.popOut': 'Pop out as companion',
  'tray.switchToWindow': 'Switch to window',
  'tray.show': 'Show {name}',
  'tray.startAtStartup': 'Start {name} at startup',
  'tray.quit': 'Quit {name}',
  // The menu for the size of what is shown, in the Mac's menu bar. A noun.
  'menu.view': 'View',

  // In the system's own box for the question below.
  'quit.native.detail':
    'Closing Tovrin now will cancel your running focus session and the time will not be credited. Are you sure?',
  // A question when the user closes the program during a focus, with two buttons. The system shows it too, with the
  // detail above.
  'quit.title': 'Focus session is still running',
  'quit.body': "Closing Tovrin now cancels it, and the time won't be credited.",
  'quit.quit': 'Quit anyway',
  'quit.keep': 'Keep focusing',
  // A banner at the top of the window, and the system's box when the program is closed all the same, with the buttons
  // recovery.tryAgain and quit.quit.
  'unsaved.title': "Your changes can't be saved right now.",
  'unsaved.body': 'Is the disk full, or locked? Tovrin keeps trying.',

  // A page in place of the window, when that has stopped or does not open.
  'recovery.closed.title': 'Tovrin closed unexpectedly',
  'recovery.closed.body':
    'Its window stopped several times in a row, so Tovrin stopped reopening it on its own. Everything you saved is still on this computer.',
  'recovery.slow.title': 'Tovrin is taking longer than usual to open',
  'recovery.slow.body': 'You can reload it, or start it safely. Everything you saved is still on this computer.',
  // Begins with the name of the button recovery.safe.
  'recovery.safeHint':
    'Start safely opens Tovrin once without backgrounds, soundscapes or stories, and without graphics acceleration if the graphics card was the trouble. The time after that, it opens as usual.',
  'recovery.tryAgain': 'Try again',
  'recovery.reload': 'Reload',
  'recovery.safe': 'Start safely',
  // A link to a file, which the text below calls "that file".
  'recovery.showLog': 'Show the startup log',
  'recovery.logHint':
    'If this keeps happening, send that file to Tovrin support. It lists what Tovrin did while opening, and nothing about you.',

  // A page in the web browser, after a sign-in with Google or Apple.
  'oauth.done.title': "You're signed in",
  'oauth.done.body': 'You can close this tab and return to Tovrin.',

  // The system's dialogs for files: a title, a button, and what this kind of file is called.
  'plan.open.dialogTitle': 'Choose your plan file',
  'plan.open.dialogButton': 'Open',
  'plan.open.dialogFilter': 'Tovrin plan (JSON)',
  'plan.save.dialogTitle': 'Save your plan file',
  'plan.save.dialogButton': 'Save',

  // Lines on a stream, each a short piece without a full stop. {focus} and {brk} are minutes: "2 of 4 · 50/10".
  'overlay.plan': '{n} of {total} · {focus}/{brk}',
  'overlay.room#one': '{group} · {n} focusing now',
  'overlay.room#other': '{group} · {n} focusing now',
  'overlay.focusing#one': '{n} focusing with us now',
  'overlay.focusing#other': '{n} focusing with us now',
  'overlay.goal': '{current} of {goal} min',
  // Stars of a group's sky.
  'overlay.stars#one': '{n} star lit',
  'overlay.stars#other': '{n} stars lit',

  // Titles of rewards: sent to Twitch, where viewers read them, and kept there when the language changes. 45
  // characters at most.
  'twitch.points.cheer': 'Cheer Tovrin',
  'twitch.points.soundscape': 'Pick the next soundscape',
  // Viewers read it on Twitch. Soundscapes are found by their English names: "rain" and "forest" stay as they are.
  'twitch.points.soundscapePrompt': 'Type the soundscape you want, like rain or forest.',
  'twitch.points.hat': 'Give Tovrin a hat for this session',
  // A page in the web browser.
  'twitch.done.title': 'Twitch is connected',
  'twitch.done.body': 'You can close this tab and return to Tovrin.',
  'twitch.done.failTitle': "Twitch wasn't connected",
  'twitch.done.failBody': 'Go back to Tovrin to see why.',
  // Sent to Twitch, as the names of moments in the video: which focus of how many.
  'twitch.marker.focus': 'Focus {n} of {total}',
  'twitch.marker.focusPlain': 'Focus',
} as const;
