export const twitch = {
  'twitch.title': 'Twitch',
  'twitch.body':
    'Connect your channel so the Tovrin bot can post when a focus block or break starts, add stream markers, and your pet can cheer along with your viewers.',
  'twitch.signIn': 'Sign in to Tovrin to connect Twitch.',
  'twitch.connect': 'Connect Twitch',
  'twitch.connecting': 'Finish connecting in your browser…',
  'twitch.cancel': 'Cancel',
  'twitch.disconnect': 'Disconnect',
  // {login} is an account: "@name", or dots on a stream.
  'twitch.connectedAs': 'Connected as {login}',
  'twitch.notReady': "Twitch isn't available right now. Try again later.",
  'twitch.broken': 'Twitch needs you to connect again.',
  'twitch.botNotReady': "The Tovrin bot isn't set up yet",
  // "/mod {bot}" is typed as it stands.
  'twitch.modTip': "Type /mod {bot} in your chat once, so Tovrin's bot can post.",
  'twitch.modCopy': 'Copy',
  'twitch.modCopied': 'Copied',
  'twitch.botHeld': "Twitch held the bot's last message. Type /mod {bot} in your chat.",

  // A state of the user's stream.
  'twitch.status.live': 'Your stream is live.',
  'twitch.status.offline': 'Waiting for you to go live.',

  // Switches. Follows, subs, raids and Bits are terms of Twitch, as are Channel Points, Affiliate and Partner: as
  // Twitch has them in this language.
  'twitch.sw.chatFocus': 'Chat post when a focus block starts',
  'twitch.sw.chatBreak': 'Chat post when a break starts',
  'twitch.sw.markers': 'Stream marker at each focus block',
  'twitch.sw.reacts': 'Pet reacts to follows, subs, raids and Bits',

  'twitch.points.title': 'Channel Points rewards',
  'twitch.points.body': 'Each reward is added to your channel when you turn it on and removed when you turn it off.',
  'twitch.points.soundscapeHint': 'Viewers type what they want. If nothing matches, they get their points back.',
  'twitch.points.hatHint': 'One of the hats you already own, for this stream only. Nothing is saved.',
  'twitch.points.needAffiliate': 'Channel Points need Twitch Affiliate or Partner',
  'twitch.points.failed': "Twitch wouldn't create this reward. Turn it off and on to try again.",

  'twitch.err.denied': "Twitch wasn't connected. You declined, or Twitch cancelled the request.",
  'twitch.err.scopes': 'Not every permission was granted. Connect again and allow them all.',
  'twitch.err.alreadyLinked': 'That Twitch account is already connected to another Tovrin account.',
  'twitch.err.timeout': "Twitch didn't answer in time. Try again.",
  'twitch.err.generic': "Twitch couldn't be connected. Try again.",
} as const;
