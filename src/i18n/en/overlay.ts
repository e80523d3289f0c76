export const overlay = {
  'overlay.title': 'Stream overlay',
  // "Browser Source" is a term of OBS: leave it as OBS has it in this language, or in English.
  'overlay.body':
    'A see-through card for OBS with your Tovrin, the countdown and your plan. In OBS, add a Browser Source and paste the link.',
  'overlay.enable': 'Turn on the overlay',
  // The state of the overlay: it is on.
  'overlay.runningNone': 'On. No OBS source is showing it yet.',
  'overlay.running#one': 'On. {n} OBS source is showing it.',
  'overlay.running#other': 'On. {n} OBS sources are showing it.',
  'overlay.inUse': "Another program on this computer is already using port {port}, so the overlay can't start.",
  'overlay.failed': "The overlay couldn't start. Try turning it off and on again.",
  'overlay.layout': 'Layout',

  // Choices of what the overlay shows.
  'overlay.layout.petTimer': 'Tovrin and timer',
  'overlay.layout.pet': 'Just Tovrin',
  'overlay.layout.bar': 'Timer bar',
  'overlay.layout.group': 'Study room',

  'overlay.copy': 'Copy link',
  // On the button, for a moment.
  'overlay.copied': 'Copied',
  'overlay.newUrl': 'New link',
  'overlay.localOnly': 'The link works only on this computer, and only while Tovrin is open.',
  'overlay.newUrlTitle': 'Make a new link?',
  'overlay.newUrlBody': 'The old link stops working, so an OBS source using it goes blank until you paste the new one.',
  'overlay.newUrlCancel': 'Keep this one',
  'overlay.newUrlConfirm': 'Make a new link',

  // How many blocks of focus and break a stream has.
  'streamPlan.title': 'Your plan',
  // The example is put together as on the overlay: timer.focus, " · ", and overlay.plan.
  'streamPlan.body':
    'Set the blocks you\'re streaming and the overlay shows where you are, like "Focus · 2 of 4 · 50/10".',
  'streamPlan.blocks': 'Blocks',
  'streamPlan.focus': 'Focus (min)',
  'streamPlan.break': 'Break (min)',
  'streamPlan.start': 'Start plan',
  'streamPlan.stop': 'Stop plan',
  // Minutes of focus and of break: "Block 2 of 4 · 50/10".
  'streamPlan.now': 'Block {n} of {total} · {focus}/{brk}',

  'chat.title': 'Chat commands',
  // Commands begin with "!" and stay in English, as do the names of programs.
  'chat.body':
    'Let your chat ask Tovrin: !focus, !streak, !group, !join, !constellation and !tovrin. Works with Nightbot, StreamElements and Fossabot, with no new bot to add.',
  'chat.signIn': 'Sign in to share your status with chat.',
  'chat.error': "Couldn't load your chat settings. Try again in a moment.",
  'chat.handle': 'Your name in chat answers',
  'chat.handleHint': '3 to 25 lowercase letters, numbers or _. Chat sees this name, never your real one.',
  'chat.save': 'Save',
  'chat.saved': 'Saved',
  'chat.enable': 'Share my status with chat',
  'chat.enableHint':
    "Only while this is on, Tovrin tells our server whether you're focusing and how long is left, so your bot can answer. Turning it off deletes that.",
  // A choice of one of the user's groups, or of none.
  'chat.group': 'Study group for !group, !join and !constellation',
  'chat.groupNone': 'None',
  'chat.bot': 'Your chat bot',
  'chat.pasteHint': 'Paste each line into your own chat. Your bot adds the command.',
  'chat.copy': 'Copy',
  'chat.copied': 'Copied',
  'chat.pasteHintFossabot':
    'In your Fossabot dashboard, make a command with each name and paste its line as the response.',
} as const;
