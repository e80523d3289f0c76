export const moderation = {
  'mod.violation':
    "Tovrin can't use this. It reads as {reason} content, which is against our guidelines. Please edit it to continue.",
  'mod.cat.hate': 'hateful',
  'mod.cat.sexual': 'explicit',
  'mod.cat.harassment': 'harassing or violent',
  'mod.cat.political': 'political',
  'mod.appeal': 'Read the guidelines or appeal',
} as const;
