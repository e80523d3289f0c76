export const minimal = {
  'minimal.queuedNote':
    'Nothing here is lost. Anything held back waits its turn and plays once you tick it again or leave minimalist mode, and it’s in your notifications either way.',
  'minimal.cofocusNote':
    'Co-focus requests are the one thing that isn’t saved for later: they expire in a few minutes, so a replayed one would only send you to a session your friend has given up on.',

  'streamer.title': 'Streamer mode',
  'streamer.body':
    'For when Tovrin is on a stream. Your email, devices, codes, invite links and other people\'s names show as dots, with an eye beside each one to see it and hide it again. Tovrin\'s window title and tray just say "Tovrin", and the pop-out keeps its countdown on screen.',
  'streamer.onAir': 'On air',
  'streamer.onAirHint': 'Streamer mode is on. Click to turn it off.',
  'streamer.onAirOffline': 'Offline',
  'streamer.show': 'Show',
  'streamer.hide': 'Hide',
  'streamer.hidden': 'Hidden while streaming',
} as const;
