export const journey = {
  // A page. "Journey" has a capital wherever it is meant.
  'journey.title': 'Journey',
  // "Spark" and "Eternal" are title.1 and title.11.
  'journey.intro':
    'Every level lights up your sky. Here is the whole climb (Spark to Eternal) and what each level adds to the scene behind Tovrin.',
  // Read aloud, and a short label.
  'journey.levelN': 'Level {n}',
  // Badges of a stage; "Complete" is a state.
  'journey.hereBadge': 'You are here',
  'journey.lockedBadge': 'Locked',
  'journey.doneBadge': 'Complete',
  // Read aloud only.
  'journey.emptyLoading': 'Charting your Journey…',
  // Not shown at present.
  'journey.footer': 'There’s no rush. Every bit of focus takes you a little further.',
  // Tooltips; what stands in brackets tells what a press does.
  'journey.applyBackground': 'Use this sky as your background',
  'journey.appliedBackground': 'Your current background (click for the theme default)',
  'journey.elementShown': 'Shown in your sky (click to hide)',
  'journey.elementHidden': 'Hidden (click to show in your sky)',
  'journey.viewLarger': 'See it bigger',

  // A celebration: a small line on top, a large title, a text and two buttons. {tier} is one of the words under title.
  'ceremony.tierUp': 'Journey tier reached',
  'ceremony.nowA': "You've reached {tier}",
  'ceremony.blurb': 'Your sky has grown. A new scene rises behind Tovrin, so keep focusing to fill it in.',
  'ceremony.continue': 'Continue',
  'ceremony.applyBackground': 'Use this background',
  // As above, for each level.
  'ceremony.levelUp': 'Level {level} reached',
  'ceremony.discovered': 'A new light joins your sky',
  'ceremony.discoveredBlurb': 'Every level adds a piece to your Journey. Keep going to fill your sky.',
  'ceremony.viewInJourney': 'See it in your Journey',
} as const;
