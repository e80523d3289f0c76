export const fun = {
  // Tooltips of "!" and "?" beside a remark that the AI wrote for the pet. The first opens a small form.
  'fun.reportTitle': 'Report this',
  'fun.whyTitle': 'Why am I seeing this?',
  'fun.reportPlaceholder': "What's wrong with this one? (optional)",
  'fun.reportSend': 'Send',
  'fun.reportSending': 'Sending…',
  'fun.reportRetry': 'Retry',
  'fun.reportCancel': 'Cancel',
  'fun.reportThanks': 'Thanks, we’ll take a look.',
  'fun.reportError': "Couldn't send. Check your connection and try again.",

  // The pet speaks: one of the three, by chance. "Fun touches" are named as in ai.funCapLabel.
  'fun.invite.v0': "I'd love to sprinkle in little nods to things you enjoy, so tell me a few?",
  'fun.invite.v1': "Fun touches are on, but I don't know what you like yet. Fancy adding a few?",
  'fun.invite.v2': 'Give me a few things you love and my little asides will actually land.',
  // Three buttons: the user answers.
  'fun.invite.go': "Let's go",
  'fun.invite.ignore': 'Ignore for now',
  'fun.invite.off': 'Turn off',

  // The user's answers to a remark of the pet, on small buttons side by side: against it, undecided, for it. Keep
  // them near 12 characters.
  'fun.react.neg.0': 'Nope',
  'fun.react.neg.1': 'Meh',
  'fun.react.neg.2': 'No way',
  'fun.react.neu.0': 'Maybe',
  'fun.react.neu.1': 'Hmm',
  'fun.react.neu.2': 'Sort of',
  'fun.react.pos.0': 'Nice!',
  'fun.react.pos.1': 'Love it',
  'fun.react.pos.2': 'Yes!',
} as const;
