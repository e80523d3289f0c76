import { type CoreKey, coreCatalog } from '../i18n/core';
import { isLang, type Lang, langFromLocale, resolveLangWith } from '../i18n/languages';
import { type Translate, translator } from '../i18n/translate';
import type { Settings } from './settings';

/** The language of what the core shows itself. */
export interface Language {
  getLang(): Lang;
  /** Whoever shows texts refreshes them. */
  setLang(lang: unknown): void;
  /** The user's choice, or the system's language. */
  resolveMainLang(): Lang;
  /** Texts that the core shows stand in `i18n/en/core.ts`. */
  mt: Translate<CoreKey>;
}

export function createLanguage(needs: { settings: Pick<Settings, 'getSettings'>; locale: () => string }): Language {
  const english = coreCatalog('en');
  let current: Lang = 'en';
  let translate = translator('en', english);
  return {
    getLang: () => current,
    setLang(lang) {
      current = isLang(lang) ? lang : 'en';
      translate = translator(current, coreCatalog(current), english);
    },
    resolveMainLang: () => resolveLangWith(needs.settings.getSettings().prefs.language, langFromLocale(needs.locale())),
    mt: (key, ...vars) => translate(key, ...vars),
  };
}
