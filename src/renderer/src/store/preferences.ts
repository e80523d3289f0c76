import type { StateCreator } from 'zustand';
import type { Lang } from '../../../i18n/languages';
import { whole } from '../../../shared/read';
import { resolveLang, systemLang } from '../text';

export const MIN_MINUTES = 1;
/** The longest focus that is remembered; a single one may run longer. */
export const MAX_FOCUS_MINUTES = 90;

export interface Preferences {
  lang: Lang;
  /** The length that a free focus is offered with, in minutes. */
  focusLength: number;
}

export const preferences: StateCreator<Preferences> = () => ({ lang: systemLang(), focusLength: 25 });

export async function readPreferences(): Promise<Preferences> {
  const [config, prefs] = await Promise.all([window.api.config.get(), window.api.prefs.get()]);
  const length = prefs.freeFocusDefault ?? config.focus;
  return {
    lang: resolveLang(prefs.language),
    focusLength: whole(length, MIN_MINUTES, MAX_FOCUS_MINUTES, MIN_MINUTES),
  };
}
