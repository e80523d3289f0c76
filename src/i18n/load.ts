import type { Lang } from './languages';
import { type Catalog, type Translate, translator } from './translate';

/** Two files for each language, made by the build from its catalog, with English where the language has a gap. */
const frames = import.meta.glob<Catalog>('./*/index.ts', { query: '?frame', import: 'catalog' });
const rests = import.meta.glob<Catalog>('./*/index.ts', { query: '?rest', import: 'catalog' });

const read = (files: typeof frames, lang: Lang): Promise<Catalog> =>
  (files[`./${lang}/index.ts`] ?? files['./en/index.ts'])?.() ?? Promise.resolve({});

/** Whether the program speaks the language already. */
export const hasTexts = (lang: string): boolean => `./${lang}/index.ts` in frames;

export interface Texts {
  /** Has what the first frame shows. */
  t: Translate;
  /** Loads the others too. */
  all(): Promise<Translate>;
}

/** Loads the texts of one language, those of the first frame first. */
export async function loadTexts(lang: Lang): Promise<Texts> {
  const frame = await read(frames, lang);
  return {
    t: translator(lang, frame),
    all: async () => translator(lang, { ...frame, ...(await read(rests, lang)) }),
  };
}
