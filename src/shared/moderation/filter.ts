import { harassment } from './terms/harassment';
import { hate } from './terms/hate';
import { political } from './terms/political';
import { sexual } from './terms/sexual';

/**
 * Keeps names and texts that other people or an AI get to see free of a few words. The lists meet 25 languages without their
 * accents: a term must be no ordinary word in any of them, and nobody's name.
 */
const LEXICON = { hate, sexual, harassment, political };

export interface ModerationHit {
  /** The list's, or a word of the service's own. */
  category: string;
  /** The word that was found, as the lists write it; empty when the service has found it. */
  term: string;
}

/** Characters that stand for a letter, though only inside a word. */
const LOOKALIKES: Readonly<Record<string, string>> = {
  '@': 'a',
  '4': 'a',
  '3': 'e',
  '1': 'i',
  '!': 'i',
  '0': 'o',
  '5': 's',
  $: 's',
  '7': 't',
};

const PATTERNS = Object.entries(LEXICON).map(([category, terms]) => {
  // Of two that begin alike, the longer one is meant.
  const longestFirst = [...terms].sort((one, other) => other.length - one.length);
  return { category, pattern: new RegExp(`(?<![a-z0-9])(?:${longestFirst.join('|')})(?![a-z0-9])`) };
});

/** The text as the lists are written: small letters without accents, digits, and single blanks. */
function normalize(text: string): string {
  // Letters of other alphabets of the kind 𝐁 have no small form until they are decomposed.
  const plain = text
    .normalize('NFKD')
    .toLowerCase()
    .replace(/[\u0300-\u036f]/g, '');
  const spelled = plain.replace(/(?<=[a-z0-9])[@431!05$7](?=[a-z0-9])/g, (sign) => LOOKALIKES[sign] ?? sign);
  return spelled.replace(/[^a-z0-9]+/g, ' ').trim();
}

/** The first thing wrong with a text; null when it is fit for others. */
export function classify(text: string): ModerationHit | null {
  const normal = normalize(text);
  for (const { category, pattern } of PATTERNS) {
    const [term] = pattern.exec(normal) ?? [];
    if (term) return { category, term };
  }
  return null;
}

export const isClean = (text: string): boolean => classify(text) === null;

export function firstViolation(...texts: readonly string[]): ModerationHit | null {
  for (const text of texts) {
    const hit = classify(text);
    if (hit) return hit;
  }
  return null;
}
