import { texts } from 'virtual:texts';
import type { Lang } from './languages';
import { type Catalog, partialTranslator, type Translate, translator } from './translate';

type Part = 'frame' | 'rest';

/** Whether the program speaks the language already. */
export const hasTexts = (lang: string): boolean => Object.hasOwn(texts, lang);

/** English stands in for a language that is not spoken yet, or whose file cannot be loaded. */
async function read(lang: Lang, part: Part): Promise<Catalog> {
  const [own, english] = [texts[lang], texts.en];
  const loaded = (await own?.[part]().catch(() => undefined)) ?? (await english?.[part]());
  return loaded?.catalog ?? {};
}

export interface Texts {
  /** Has what the first frame shows. */
  t: Translate;
  /** Loads the others too. */
  all(): Promise<Translate>;
}

/** Loads the texts of one language, those of the first frame first. */
export async function loadTexts(lang: Lang): Promise<Texts> {
  const frame = await read(lang, 'frame');
  return {
    t: partialTranslator(lang, frame),
    all: async () => translator(lang, { ...frame, ...(await read(lang, 'rest')) }),
  };
}
