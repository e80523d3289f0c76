import type { FunReaction } from '../../shared/ai/cards';

/** Actions that a message of the fun kind may offer on the page. */
export const FUN_ACTIONS = ['set-interests'] as const;

/** Fewer say nothing about a person's taste. */
const TASTE_MIN_REACTIONS = 12;
const QUOTE_LENGTH = 32;

type Reaction = Pick<FunReaction, 'statement' | 'options' | 'chosen'>;

/** A note on what made the user smile, for the next such message; empty while there is too little to tell. */
export function distillTaste(reactions: readonly Reaction[]): string {
  const classified = reactions.filter(({ options, chosen }) => options.length >= 2 && options.includes(chosen));
  if (classified.length < TASTE_MIN_REACTIONS) return '';
  const liked = classified.filter(({ options, chosen }) => chosen === options.at(-1));
  const disliked = classified.filter(({ options, chosen }) => chosen === options[0]);
  const percentage = Math.round((liked.length / classified.length) * 100);
  const parts = [`liked ${percentage}% of ${classified.length} winks`];
  if (disliked.length > 0) parts.push(`flopped angles to avoid: ${disliked.slice(-2).map(quote).join(', ')}`);
  if (liked.length > 0) parts.push(`landed: ${liked.slice(-1).map(quote).join(', ')}`);
  return parts.join('; ');
}

function quote({ statement }: Reaction): string {
  const line = statement.replace(/\s+/g, ' ').trim();
  const characters = [...line];
  const short = characters
    .slice(0, QUOTE_LENGTH - 1)
    .join('')
    .trimEnd();
  return characters.length > QUOTE_LENGTH ? `"${short}…"` : `"${line}"`;
}
