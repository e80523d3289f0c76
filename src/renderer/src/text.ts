import { start } from '../../i18n/en/start';
import { type Lang, langInForce } from '../../i18n/languages';
import { hasTexts, loadTexts } from '../../i18n/load';
import { type Translate, translator } from '../../i18n/translate';

export const resolveLang = (setting: unknown): Lang => langInForce(setting, navigator.language, hasTexts);

/** The texts of the crash screen, which are there when nothing else can be loaded. */
export const crashTexts: Translate = translator('en', start);

/** The same in the user's language, if it can be had. */
export const loadCrashTexts = async (lang: Lang): Promise<Translate> => (await loadTexts(lang)).t;
