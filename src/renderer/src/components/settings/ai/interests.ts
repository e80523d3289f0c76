import { fold } from '../../../../../shared/letters';
import { cut } from '../../../../../shared/read';

/**
 * The user's interests, as one text and as chips
 *
 * The text is kept: chips joined by a comma and a blank. An older one may be free prose, and is read leniently: a
 * sentence falls into its parts, a short phrase such as "rock and roll" stays whole. A typed text always falls into its
 * parts.
 */

/** More are not kept. */
export const MAX_CHIPS = 12;
export const MAX_CHIP_LEN = 40;
const MAX_INTERESTS_LEN = 300;

/** How people begin to tell what they like. */
const FILLER =
  /^(?:i\s+(?:really\s+)?(?:love|like|enjoy|adore|dig|fancy)|i'?m\s+into|into|my\s+(?:favou?rites?|faves?)(?:\s+are|:)?|favou?rites?:?)\s+/i;
/** Japanese and Chinese have commas of their own. */
const COMMAS = /[,，、\r\n]+/;
const SEPARATOR = /\s*[,，、\r\n;；/|•·]\s*|\s+(?:&|and)\s+/i;

export const cleanChip = (text: string): string => {
  const line = text.split(COMMAS).join(' ').replace(/\s+/g, ' ');
  const bare = line.trim().replace(/^["'“”]+|["'“”]+$/g, '');
  return cut(bare.trim(), MAX_CHIP_LEN).trim();
};

/** Each once, whatever its letters' case, and none that is empty. */
function dedupe(chips: readonly string[]): string[] {
  const seen = new Set(['']);
  return chips.filter((chip) => {
    const plain = fold(chip);
    const isNew = !seen.has(plain);
    seen.add(plain);
    return isNew;
  });
}

const chipsOf = (pieces: readonly string[]): string[] =>
  dedupe(pieces.map((piece) => cleanChip(piece.replace(FILLER, ''))));

export function parseInterests(stored: string): string[] {
  const text = stored.trim();
  const isSentence = text.split(/\s+/).length > 4 || FILLER.test(text);
  const pieces = COMMAS.test(text) ? text.split(COMMAS) : isSentence ? text.split(SEPARATOR) : [text];
  return chipsOf(pieces.map((piece) => piece.trim())).slice(0, MAX_CHIPS);
}

export const chipsFromInput = (typed: string): string[] => chipsOf(typed.trim().split(SEPARATOR));

export const serializeInterests = (chips: readonly string[]): string =>
  cut(dedupe(chips.map(cleanChip)).slice(0, MAX_CHIPS).join(', '), MAX_INTERESTS_LEN);
