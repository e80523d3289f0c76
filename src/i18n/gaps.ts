import { type Catalog, UNNAMED } from './translate';

const OTHER = '#other';
const keyOf = (entry: string): string => entry.replace(/#.*/, '');

/** The catalog with English where it has no text. Forms of two languages are never mixed under one key. */
export function fillGaps(catalog: Catalog, english: Catalog): Catalog {
  const has = (key: string) => key in catalog || key + OTHER in catalog;
  return { ...Object.fromEntries(Object.entries(english).filter(([entry]) => !has(keyOf(entry)))), ...catalog };
}

const count = (text: string, mark: string): number => text.split(mark).length - 1;

/** What a text has in common with its English one: placeholders, line breaks and the stars around highlighted words. */
const marks = (text: string): string[] => [
  ...new Set(text.match(/\{\w+\}/g)),
  `${count(text, '\n')} line breaks`,
  `${count(text, '*')} asterisks`,
];

/** What a catalog lacks or does otherwise than English, a line for each fault. English is held against itself. */
export function catalogFaults(lang: string, catalog: Catalog, english: Catalog): string[] {
  const faults: string[] = [];
  const rules = new Intl.PluralRules(lang);
  const forms = rules.resolvedOptions().pluralCategories;
  // French says it of 0 too, Ukrainian of 21.
  const oneIsMore = Array.from({ length: 200 }, (_, n) => n).some((n) => n !== 1 && rules.select(n) === 'one');
  const plural = (key: string) => key + OTHER in english;

  for (const key of new Set(Object.keys(english).map(keyOf))) {
    const wanted = plural(key) ? forms.map((form) => `${key}#${form}`) : [key];
    for (const entry of wanted) if (!(entry in catalog)) faults.push(`${entry} has no text`);
  }

  for (const [entry, text] of Object.entries(catalog)) {
    const key = keyOf(entry);
    const model = english[plural(key) ? key + OTHER : key];
    if (model === undefined || (entry === key && plural(key))) {
      faults.push(`${entry} is no entry`);
      continue;
    }
    if (text.trim() !== text || text === '') faults.push(`${entry} is empty or begins or ends with a blank`);
    const unnamed = (UNNAMED as Record<string, string>)[key];
    const [own, theirs] = [marks(text), marks(model)];
    for (const mark of own) {
      if (!theirs.includes(mark) && mark !== `{${unnamed}}`) faults.push(`${entry} has ${mark}, English has not`);
    }
    // "Checked 1 minute ago": a form that is for 1 alone may leave its number out.
    const lacks = theirs.filter((mark) => !own.includes(mark));
    if (!entry.endsWith('#one') || oneIsMore) for (const mark of lacks) faults.push(`${entry} lacks ${mark}`);
  }
  return faults;
}
