const LANGS = [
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

/** The language in force: the one that the user chose, or else the system's; English where the program speaks neither. */
export const langInForce = (setting: unknown, locale: string, speaks: (lang: Lang) => boolean): Lang =>
  [setting, langFromLocale(locale)].filter(isLang).find(speaks) ?? 'en';
