export const LANGS = [
  'en',
  'nl',
  'fr',
  'es',
  'pt',
  'pt-BR',
  'it',
  'de',
  'pl',
  'tr',
  'sv',
  'zh',
  'th',
  'id',
  'ko',
  'ja',
  'hi',
  'bn',
  'vi',
  'fi',
  'cs',
  'ro',
  'ms',
  'fil',
  'uk',
] as const;

export type Lang = (typeof LANGS)[number];

export const isLang = (value: unknown): value is Lang => (LANGS as readonly unknown[]).includes(value);

/** The language for a system's locale tag such as `de-AT` or `pt_br`; English where there is none. */
export function langFromLocale(locale: string | null | undefined): Lang {
  const tag = (locale ?? '').toLowerCase();
  // The whole first subtag counts: Konkani (`kok`) is not Korean, and Filipino (`fil`) not Finnish.
  const language = /^[a-z]*/.exec(tag)?.[0];
  if (language === 'pt' && tag.includes('br')) return 'pt-BR';
  if (language === 'tl') return 'fil';
  return isLang(language) ? language : 'en';
}

/** What the user chose, or `fallback` while the choice is "system", missing or a language that Tovrin does not speak. */
export const resolveLangWith = (setting: unknown, fallback: Lang): Lang => (isLang(setting) ? setting : fallback);
