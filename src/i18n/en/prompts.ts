export const prompts = {
  'nps.title': 'How’s Tovrin treating you?',
  'nps.desc': 'How likely are you to recommend Tovrin to a friend?',
  'nps.unlikely': 'Not likely',
  'nps.likely': 'Very likely',
  'nps.commentPlaceholder': 'Anything we could do better? (optional)',
  'nps.commentPromoter': 'What do you love most? (optional)',
  'nps.skip': 'Not now',
  'nps.submit': 'Send',
  'nps.thanks': 'Thanks for the feedback!',

  'survey.skip': 'Not now',
  'survey.submit': 'Send',
  'survey.thanks': 'Thanks, this really helps us shape Tovrin.',

  'survey.pulse.title': 'Quick beta check-in',
  'survey.pulse.q': 'How would you feel if you could no longer use Tovrin?',
  'survey.pulse.very': 'Very disappointed',
  'survey.pulse.somewhat': 'Somewhat disappointed',
  'survey.pulse.not': 'Not disappointed',
  'survey.pulse.missing': 'What’s the one thing you’d miss most, or that’s still missing?',
  'survey.pulse.missingPlaceholder': 'Optional',

  'survey.churn.title': 'Welcome back',
  'survey.churn.q': 'We noticed you were away for a bit. What got in the way?',
  'survey.churn.placeholder': 'Anything at all, it helps us improve',
} as const;
