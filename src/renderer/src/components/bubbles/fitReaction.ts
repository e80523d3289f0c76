import type { Translate } from '../../../../i18n/translate';

/** Longer ones leave no room for the others. In UTF-16 units. */
const MAX_REACTION_CHARS = 12;

/** Picks the same words for the same card each time. */
function hash(text: string): number {
  let sum = 0;
  for (let at = 0; at < text.length; at += 1) sum = (Math.imul(sum, 31) + text.charCodeAt(at)) | 0;
  return Math.abs(sum);
}

/** A reaction as its button shows it: where the AI was wordy, a short one that means the same. `text` is that of the card. */
export function fitReaction(label: string, at: number, count: number, text: string, t: Translate): string {
  const short = label.trim();
  if (short.length <= MAX_REACTION_CHARS) return short;
  const meaning = at === count - 1 ? 'pos' : at === 0 ? 'neg' : 'neu';
  return t(`fun.react.${meaning}.${((hash(text) + at) % 3) as 0 | 1 | 2}`);
}
