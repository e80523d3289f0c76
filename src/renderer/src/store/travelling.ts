/**
 * The preferences that follow the user to every device, by the names that they travel under. This table decides which
 * changes are noticed, sent, taken over and set back at a change of user; how each is read, and its default, stands
 * with the preferences.
 */
export const TRAVELLING = {
  petName: 'petName',
  focusLength: 'focusLength',
  breakLength: 'breakLength',
  minimalist: 'minimalistShow',
} as const;
