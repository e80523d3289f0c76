export const growth = {
  // A page, and its entry in the menu.
  'growth.title': 'Growth',
  // "All five" are the names under track.
  'growth.balanceHint': 'Grow all five together. Your overall level rises fastest when the aspects are balanced.',
  'growth.energy': 'Energy',
  'growth.lowEnergy': 'Low energy: a break would help',
  'growth.energyHint':
    "Tovrin's energy level: focus sessions and completing tasks drain it; breaks, physical, and social activities fill it.",
  'growth.streakFreeze': 'Streak freeze',
  'growth.streakFreezeHint': 'Protects your personal streak from occasional slips',
  // {link} is a link with the text of the next one, in the form that this sentence wants.
  'growth.streakFreezeTimeOff':
    'Need to take a longer break while preserving your personal and social streaks? Tovrin encourages you to take well-deserved {link}.',
  'growth.streakFreezeTimeOffLink': 'time off',

  'growth.streakToday.title': 'Streak',
  'growth.streakToday.days#one': '{n} day',
  'growth.streakToday.days#other': '{n} days',
  'growth.streakToday.hint': '{min} minutes of focus a day keeps it going',
  // {time} = "15m" or "1h 5m", here and in streakFreezeNext.
  'growth.streakToday.need': '{time} more today to extend it',
  'growth.streakToday.met': 'Today counts. Your streak is safe.',
  'growth.streakToday.rest': 'Rest day. Your streak is safe.',

  // Not shown at present.
  'growth.streakFreezeFull': 'Full: your streak is safe for 2 days off',
  'growth.streakFreezeNext': '{time} to fill next freeze',
  // Not shown at present, as the next one.
  'growth.streakProtected': 'Your streak is protected',
  'growth.dayStreak': 'Day streak',
  // Labels of single numbers, down to growth.tasksDone ("120 / 45"), with growth.focused and growth.sessions. A
  // friend's profile has them too.
  'growth.currentStreak': 'Current streak',
  'growth.bestStreak': 'Best streak',
  'growth.allTime': 'All-time stats',
  'growth.daysTogether': 'Days together',
  'growth.tasksDone': 'Tasks / Subtasks',
  // {stage} is one of the words under title, {rank} a Roman number: "Level 23 - Star III".
  'growth.levelTitle': 'Level {level} - {stage} {rank}',
  // Levels of one stage, in a narrow badge. "Lv" is short for level, as in panel.lv.
  'growth.lvRange': 'Lv {from}–{to}',
  'growth.lvRangeMax': 'Lv {n}+',
  'growth.levelingSystem': 'Journey',
  'growth.noMoreElements': 'No more Journey elements to earn',
  // Not shown at present.
  'growth.levelsTitle': 'Journey levels',
  // "XP" are points; {n} is already formatted.
  'growth.xpInto': '{n} XP',
  'growth.xpToNext': '{n} XP to next',
  'growth.attributes': 'Attributes',
  'growth.attributesHint': 'Tovrin cheers you on to grow all your attributes evenly. A balanced you is a happy you.',
  'growth.focused': 'Focused',
  'growth.sessions': 'Sessions',
  // Not shown at present, as the next one.
  'growth.together': 'Together',
  'growth.steps': '{done} of {total} steps',
  // In place of a level: this is to come.
  'growth.soon': 'Soon',
  'growth.footer': 'Tovrin grows from what you actually do: focus, rest, move, and time with the people you love.',
  // A tooltip, and then the title of the dialog that it opens.
  'growth.howTitle': 'How growth works',
  'growth.howHeading': 'How Tovrin grows',

  'growth.info.p1': 'Tovrin grows from what you actually do: no grinding, just real focus and rest.',
  // The five are named as under track.
  'growth.info.tracks':
    'Each track mirrors a real part of your life: Mind (focus time), Body (movement and wellbeing nudges), Discipline (showing up day after day), Bond (days spent with Tovrin), Social (real-life time with the people you love).',
  'growth.info.energy':
    'Energy is a daily meter: focusing uses it up, breaks and rest restore it. Run low and Tovrin gets tired, a sign to pause.',

  // Stages of the Journey, from first to last: single words. One stands beside the pet's name: "Tovrin (Star III)".
  'title.1': 'Spark',
  'title.2': 'Glimmer',
  'title.3': 'Star',
  'title.4': 'Nova',
  'title.5': 'Asterism',
  'title.6': 'Cluster',
  'title.7': 'Nebula',
  'title.8': 'Galaxy',
  'title.9': 'Supernova',
  'title.10': 'Cosmos',
  'title.11': 'Eternal',

  // Five sides of a life, at the corners of a small chart: one short word each. "Bond" is that with the pet.
  'track.mind': 'Mind',
  'track.body': 'Body',
  'track.discipline': 'Discipline',
  'track.bond': 'Bond',
  'track.social': 'Social',

  // Not shown at present.
  'stage.0': 'Spark',
  'stage.1': 'Droplet',
  'stage.2': 'Sprout',
  'stage.3': 'Companion',
  'stage.4': 'Radiant',
  'stage.5': 'Luminary',

  // Under a picture of the pet that climbs, once a day. "Keep going" is the button that closes it.
  'streakClimb.caption#one': 'Streak extended to {n} day',
  'streakClimb.caption#other': 'Streak extended to {n} days',
  'streakClimb.captionFirst': 'Streak started. Day one.',
  'streakClimb.close': 'Keep going',
  // Read aloud only.
  'streakClimb.a11y': 'Tovrin climbs onto a new pebble',
} as const;
