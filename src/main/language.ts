import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { core as english } from '../i18n/en/core';
import { isLang, type Lang, langFromLocale, resolveLangWith } from '../i18n/languages';
import { type Catalog, type KeyOf, type Lookup, translator } from '../i18n/translate';
import type { Settings } from './settings';

/** Texts that the core shows itself stand in `core.ts` of each language. */
type CoreKey = KeyOf<keyof typeof english>;

/** The language of what the core shows itself. */
export interface Language {
  getLang(): Lang;
  /** Whoever shows texts refreshes them. */
  setLang(lang: unknown): void;
  /** The user's choice, or the system's language. */
  resolveMainLang(): Lang;
  mt: Lookup<CoreKey>;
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

  function catalogOf(lang: Lang): Catalog {
    if (lang === 'en' || !texts) return english;
    try {
      return JSON.parse(readFileSync(join(texts, `${lang}.json`), 'utf8'));
    } catch {
      return english;
    }
  }

  return {
    getLang: () => current,
    setLang(lang) {
      current = isLang(lang) ? lang : 'en';
      translate = translator(current, catalogOf(current));
    },
    resolveMainLang: () => resolveLangWith(settings.getSettings().prefs.language, langFromLocale(locale())),
    mt: (key, ...vars) => translate(key, ...vars),
  };
}
