import type { CannedPack } from './pack';

export const en: CannedPack = {
  encourage: [
    "One small step at a time — you've got this.",
    "Settling in. I'm right here with you.",
    'Nice and steady. Proud of you.',
    "Let's give this block our gentle best.",
    "You showed up — that's the hard part done.",
  ],
  chunks: ['Make a tiny start', 'Do the next small piece', 'Wrap up and check'],
  span: { day: 'day', week: 'week' },
  reflect:
    'Your last {span}: {sessions} sessions, {min} min focused. Nice work — tomorrow, maybe start with the smallest task.',
  summary: {
    noFocus: 'No focus logged yet today — a single 15-minute start counts as a win.',
    strongDay: 'Strong day — {today} minutes focused, at or above your {avg}-minute daily average.',
    someFocus: '{today} minutes focused today; your recent average is {avg} a day.',
    streak: "You're on a {streak}-day streak — keep it gentle and it keeps going.",
    busiest: 'Your focus tends to cluster around {hour} — worth protecting that hour tomorrow.',
    week: "That's {week} minutes this week — small, steady sessions add up.",
  },
};
