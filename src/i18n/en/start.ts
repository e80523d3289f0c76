export const start = {
  // A page in place of all others.
  'crash.title': 'Tovrin hit a snag',
  'crash.body':
    "Something went wrong and the screen couldn't keep going. Nothing you've done is lost. Reloading picks up where you were.",
  // A button, and what it says while it works.
  'crash.reload': 'Reload Tovrin',
  'crash.reloading': 'Reloading…',
  'crash.reported': "The details were sent to us automatically, so you don't need to report it.",

  // Two notices after a start.
  'startup.recovered': 'Tovrin closed unexpectedly and opened again. Everything you saved is still here.',
  // Named as in recovery.safe: "Start safely".
  'startup.safe':
    'Tovrin started safely, without backgrounds, soundscapes or stories. They come back the next time you open it.',

  // "Tovrin" is the service here, not the program.
  'net.unreachable.title': "Can't reach Tovrin",
  'net.unreachable.body':
    "We're having trouble reaching our servers. Please try again in a few moments. We're already on it.",
  'net.unreachable.retry': 'Try again',
  'net.unreachable.offline.title': "You're offline",
  'net.unreachable.offline.body': "Tovrin keeps working, and your changes sync when you're back online.",
  // For users whose data stays on this computer.
  'net.unreachable.offline.bodyLocal':
    "Tovrin keeps working. Anything that needs the internet works again when you're back online.",
  // On a soundscape or a background that is not downloaded. Keep it short.
  'net.needsInternet': 'Needs internet',

  // Too many requests in a short time. "Catching up" is what Tovrin does.
  'error.rate': 'Just a moment, catching up. Give it a few seconds and try again.',
  'error.server':
    'There was a server-related issue. Please try again in a little while. If it keeps happening, let us know.',
  'error.generic': 'Something went wrong.',
  'error.list': "This list can't be read right now. Nothing in it is lost.",
  'error.retry': 'Try again',
  // A banner at the top of the window: the service refuses them.
  'unsent.title': "Your changes don't reach your other devices right now.",
  'unsent.body': 'They are saved on this one. Tovrin keeps trying.',
  // A link beside the button error.retry.
  'error.reportBug': 'Report a bug',
  'error.signInFriends': 'Sign in to use friends.',
  'error.signInGroups': 'Sign in to use study groups.',
  'error.network': 'Could not reach Tovrin. Check your connection and try again.',
} as const;
