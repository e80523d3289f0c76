export const prompts = {
  // A card that asks for an opinion, on behalf of the people who make Tovrin.
  'nps.title': 'How’s Tovrin treating you?',
  'nps.desc': 'How likely are you to recommend Tovrin to a friend?',
  // The two ends of a row of numbers from 0 to 10. Keep them short.
  'nps.unlikely': 'Not likely',
  'nps.likely': 'Very likely',
  // In an empty field: the first up to 8, the second from 9 on.
  'nps.commentPlaceholder': 'Anything we could do better? (optional)',
  'nps.commentPromoter': 'What do you love most? (optional)',
  // Not shown at present.
  'nps.skip': 'Not now',
  'nps.submit': 'Send',
  // Takes the place of the card's content, like survey.thanks.
  'nps.thanks': 'Thanks for the feedback!',

  // Not shown at present.
  'survey.skip': 'Not now',
  'survey.submit': 'Send',
  'survey.thanks': 'Thanks, this really helps us shape Tovrin.',

  'survey.pulse.title': 'Quick beta check-in',
  'survey.pulse.q': 'How would you feel if you could no longer use Tovrin?',
  // Three answers to the question above, the user's own words.
  'survey.pulse.very': 'Very disappointed',
  'survey.pulse.somewhat': 'Somewhat disappointed',
  'survey.pulse.not': 'Not disappointed',
  // The label of a field, then what stands in it while it is empty.
  'survey.pulse.missing': 'What’s the one thing you’d miss most, or that’s still missing?',
  'survey.pulse.missingPlaceholder': 'Optional',

  // After days away.
  'survey.churn.title': 'Welcome back',
  'survey.churn.q': 'We noticed you were away for a bit. What got in the way?',
  'survey.churn.placeholder': 'Anything at all, it helps us improve',
} as const;
