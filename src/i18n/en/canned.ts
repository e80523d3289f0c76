/** What the pet says where no AI answers. Only the core reads these. */
export const canned = {
  // Kind words during a focus.
  'canned.encourage.1': "One small step at a time — you've got this.",
  'canned.encourage.2': "Settling in. I'm right here with you.",
  'canned.encourage.3': 'Nice and steady. Proud of you.',
  'canned.encourage.4': "Let's give this block our gentle best.",
  'canned.encourage.5': "You showed up — that's the hard part done.",

  // The steps of any task, from the first to the last. They are stored as the user's own.
  'canned.step.1': 'Make a tiny start',
  'canned.step.2': 'Do the next small piece',
  'canned.step.3': 'Wrap up and check',

  // Looks back at yesterday or at the past week. {span} is one of the two words below, in the form that it needs here.
  'canned.reflect':
    'Your last {span}: {sessions} sessions, {min} min focused. Nice work — tomorrow, maybe start with the smallest task.',
  'canned.span.day': 'day',
  'canned.span.week': 'week',

  // One of the first three, then up to two of the others: sentences of one summary. {today}, {avg} and {week} are minutes.
  'canned.summary.noFocus': 'No focus logged yet today — a single 15-minute start counts as a win.',
  'canned.summary.strongDay': 'Strong day — {today} minutes focused, at or above your {avg}-minute daily average.',
  'canned.summary.someFocus': '{today} minutes focused today; your recent average is {avg} a day.',
  // From 2 days on.
  'canned.summary.streak': "You're on a {streak}-day streak — keep it gentle and it keeps going.",
  // {hour} as "09:00".
  'canned.summary.busiest': 'Your focus tends to cluster around {hour} — worth protecting that hour tomorrow.',
  'canned.summary.week': "That's {week} minutes this week — small, steady sessions add up.",
} as const;
