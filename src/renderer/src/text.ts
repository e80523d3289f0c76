import { catalog as en } from '../../i18n/en/index';
import { type Lang, langFromLocale, resolveLangWith } from '../../i18n/languages';
import { type Translate, translator } from '../../i18n/translate';

export const systemLang = (): Lang => langFromLocale(navigator.language);

export const resolveLang = (setting: unknown): Lang => resolveLangWith(setting, systemLang());

/** The page's texts in a language. So far there are only English ones. */
export const textsIn = (lang: Lang): Translate => translator(lang, en);
