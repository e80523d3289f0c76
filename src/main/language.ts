import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { coreTexts as english } from '../i18n/coreTexts';
import { isLang, type Lang, langInForce } from '../i18n/languages';
import { type Catalog, type KeyOf, type Lookup, type Translate, translator } from '../i18n/translate';
import { listeners } from '../lib/listeners';
import type { Settings } from './settings';

type CoreKey = KeyOf<keyof typeof english>;

/** The language of what the core shows itself. */
export interface Language {
  getLang(): Lang;
  setLang(lang: unknown): void;
  /** Menus and windows refresh their texts on it. */
  onLang(listener: () => void): () => void;
  /** The user's choice, or the system's language. */
  resolveMainLang(): Lang;
  mt: Lookup<CoreKey>;
  /** The texts of a language that somebody else names; English where it has none. */
  textsIn(lang: string): Translate<CoreKey>;
}

interface Needs {
  settings: Pick<Settings, 'getSettings'>;
  locale: () => string;
  /** The folder with a file of texts for each language but English, made by the build. Without it all is English. */
  texts?: string;
}

export function createLanguage({ settings, locale, texts }: Needs): Language {
  let current: Lang = 'en';
  let translate = translator('en', english);
  const changed = listeners();
  const fileOf = (lang: Lang) => join(texts ?? '', `${lang}.json`);
  const speaks = (lang: Lang) => lang === 'en' || (texts !== undefined && existsSync(fileOf(lang)));

  function catalogOf(lang: Lang): Catalog {
    if (lang === 'en') return english;
    try {
      return JSON.parse(readFileSync(fileOf(lang), 'utf8'));
    } catch {
      return english;
    }
  }

  const spoken = (lang: unknown): Lang => (isLang(lang) && speaks(lang) ? lang : 'en');
  const textsOf = (lang: Lang) => translator(lang, catalogOf(lang));

  return {
    getLang: () => current,
    textsIn: (lang) => (lang === current ? translate : textsOf(spoken(lang))),
    setLang(lang) {
      current = spoken(lang);
      translate = textsOf(current);
      changed.call();
    },
    onLang: changed.add,
    resolveMainLang: () => langInForce(settings.getSettings().prefs.language, locale(), speaks),
    mt: (key, ...vars) => translate(key, ...vars),
  };
}
