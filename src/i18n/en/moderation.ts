export const moderation = {
  // Under a field whose text is refused. {reason} is one of the four below: they have to fit before "content", or
  // whatever the sentence has in its place.
  'mod.violation':
    "Tovrin can't use this. It reads as {reason} content, which is against our guidelines. Please edit it to continue.",
  'mod.cat.hate': 'hateful',
  'mod.cat.sexual': 'explicit',
  'mod.cat.harassment': 'harassing or violent',
  'mod.cat.political': 'political',
  // A link that follows the sentence above.
  'mod.appeal': 'Read the guidelines or appeal',
} as const;
