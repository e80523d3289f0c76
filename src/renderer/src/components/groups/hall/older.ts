import type { Json } from '../../../../../shared/read';
import { text } from '../../../../../shared/read';

/** What a service answers that has no hall of badges yet: fewer achievements, in sections of its own. */
export const OLD_CATEGORIES = ['general', 'goals', 'focus'] as const;
export type OldCategory = (typeof OLD_CATEGORIES)[number];

/** Those that count what each member does. */
export const OLD_CHILL_HIDDEN: readonly string[] = ['allHands', 'inSync', 'allIn'];

/** No category of badges is called so: these have the common icon and colours. */
export const oldCategoryId = (section: OldCategory): string => `old-${section}`;

export const oldSectionOf = ({ category }: Json): OldCategory =>
  OLD_CATEGORIES.find((section) => section === text(category)) ?? 'general';
