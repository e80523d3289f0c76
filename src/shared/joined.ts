import { localeOf } from './locale';

/** Texts that are put together while the program runs, as the language joins them. */

/** "Ana, Ben, and Cleo". */
export function listed(items: readonly string[], lang: string): string {
  try {
    return new Intl.ListFormat(localeOf(lang)).format(items);
  } catch {
    return items.join(', ');
  }
}

/** The gap between two sentences: nothing in Chinese and Japanese. */
export const sentenceGap = (lang: string): string => (/^(zh|ja)\b/.test(lang) ? '' : ' ');

/** Sentences one after the other, without those that are not said. */
export const sentences = (lang: string, ...said: (string | false | null | undefined)[]): string =>
  said.filter(Boolean).join(sentenceGap(lang));
