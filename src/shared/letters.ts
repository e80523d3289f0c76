/** Letters as people see them, in every script: one may be several characters, with marks above and below. */

let segmenter: Intl.Segmenter | undefined;

export function lettersOf(text: string): string[] {
  segmenter ??= new Intl.Segmenter();
  return Array.from(segmenter.segment(text), ({ segment }) => segment);
}

/** Empty for a text that says nothing. */
const firstLetter = (text: string): string => lettersOf(text.trimStart().slice(0, 40))[0] ?? '';

/** The first letter of a name, as a capital: a Turkish i keeps its dot. */
export const initialOf = (name: string, lang: string): string => firstLetter(name).toLocaleUpperCase(lang);

/** The text with a capital at its beginning. */
export const capitalized = (text: string, lang: string): string =>
  initialOf(text, lang) + text.trimStart().slice(firstLetter(text).length);

/** Every run of white space becomes one blank. */
export const collapse = (written: string): string => written.replace(/\s+/g, ' ').trim();

/** Names and titles are the same when they differ only in case and white space. */
export const fold = (written: string): string =>
  // In lower case, İ is an i with a second dot.
  collapse(written).normalize().toLowerCase().replaceAll('i\u0307', 'i');

/**
 * A text without the invisible signs that say where its lines may end. The program's own texts have them for its pages;
 * one that becomes a title or goes elsewhere leaves them behind.
 */
export const withoutBreaks = (written: string): string => written.replace(/[\u00ad\u200b\u2060]/g, '');

/** The form in which texts are searched, and searched for: a capital I may be that of either i. */
export const searchable = (written: string): string => fold(withoutBreaks(written)).replaceAll('ı', 'i');
