import type { Lang } from './languages';
import { type Catalog, pluralCategory, UNNAMED } from './translate';

const OTHER = '#other';
const keyOf = (entry: string): string => entry.replace(/#.*/, '');

/** The catalog with English where it has no text. Forms of two languages are never mixed under one key. */
export function fillGaps(catalog: Catalog, english: Catalog): Catalog {
  const has = (key: string) => key in catalog || key + OTHER in catalog;
  return { ...Object.fromEntries(Object.entries(english).filter(([entry]) => !has(keyOf(entry)))), ...catalog };
}

const count = (text: string, mark: string): number => text.split(mark).length - 1;

/** Placeholders that a page cuts the text at: each becomes a link. */
const LINKS = ['{link}', '{terms}', '{privacy}', '{eula}'];

/**
 * The marks that a text shares with its English one: placeholders, links, line breaks, emoji and the stars around
 * highlighted words.
 */
const marks = (text: string): string[] => [
  ...new Set(text.match(/\{\w+\}/g)),
  ...LINKS.filter((link) => count(text, link) > 1).map((link) => `${count(text, link)} times ${link}`),
  ...(text.match(/\p{Regional_Indicator}{2}|\p{Emoji_Presentation}|\p{Extended_Pictographic}\uFE0F/gu) ?? []).sort(),
  `${count(text, '\n')} line breaks`,
  `${count(text, '*')} asterisks`,
];

/** Characters that a language never uses, and what it has in their place. */
const NEVER: readonly [langs: readonly Lang[] | null, characters: RegExp, instead: string][] = [
  [null, /\.\.\./, '…'],
  [['ro'], /[şţŞŢ]/, 'ș and ț with a comma'],
  [['hi', 'bn'], /\.$/, 'a danda'],
  [['th'], /[\u0E00-\u0E7F]{5,}\.$/, 'nothing at the end of a sentence'],
];

/** Names that another program cuts off after so many characters. */
const LONGEST: Readonly<Record<string, number>> = {
  'twitch.points.cheer': 45,
  'twitch.points.soundscape': 45,
  'twitch.points.hat': 45,
};

/** Whether a text for `one` can stand beside other numbers, which it then has to name. */
const oneIsSeveral = (lang: string): boolean =>
  Array.from({ length: 100 }, (_, n) => n).some((n) => n !== 1 && pluralCategory(lang, n) === 'one');

/** The texts that a catalog lacks, a line for each. */
export function missingTexts(lang: string, catalog: Catalog, english: Catalog): string[] {
  const forms = new Intl.PluralRules(lang).resolvedOptions().pluralCategories;
  return [...new Set(Object.keys(english).map(keyOf))]
    .flatMap((key) => (key + OTHER in english ? forms.map((form) => `${key}#${form}`) : [key]))
    .filter((entry) => !(entry in catalog))
    .map((entry) => `${entry} has no text`);
}

/** The faults of a catalog against English, a line for each. English is held against itself. */
export function catalogFaults(lang: string, catalog: Catalog, english: Catalog): string[] {
  const faults: string[] = [];
  const plural = (key: string) => key + OTHER in english;
  const several = oneIsSeveral(lang);
  const never = NEVER.filter(([langs]) => !langs || (langs as readonly string[]).includes(lang));

  for (const [entry, text] of Object.entries(catalog)) {
    const key = keyOf(entry);
    const model = english[plural(key) ? key + OTHER : key];
    if (model === undefined || (entry === key && plural(key))) {
      faults.push(`${entry} is no entry`);
      continue;
    }
    if (text.trim() !== text || text === '') faults.push(`${entry} is empty or begins or ends with a blank`);
    if (text.normalize('NFC') !== text) faults.push(`${entry} is not in Unicode form C`);
    if (text.length > (LONGEST[key] ?? Number.POSITIVE_INFINITY)) {
      faults.push(`${entry} is longer than ${LONGEST[key]} characters`);
    }
    for (const [, characters, instead] of never) {
      if (characters.test(text)) faults.push(`${entry} has ${characters.exec(text)?.[0]}, which is ${instead}`);
    }
    const unnamed = (UNNAMED as Record<string, string>)[key];
    const [own, theirs] = [marks(text), marks(model)];
    for (const mark of own) {
      if (!theirs.includes(mark) && mark !== `{${unnamed}}`) faults.push(`${entry} has ${mark}, English has not`);
    }
    // Where the form is for 1 alone, "Checked 1 minute ago" may leave the number out.
    const lacks = theirs.filter((mark) => !own.includes(mark));
    if (several || !entry.endsWith('#one')) for (const mark of lacks) faults.push(`${entry} lacks ${mark}`);
  }
  return faults;
}
