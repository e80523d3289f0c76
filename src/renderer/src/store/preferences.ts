import type { Lang } from '../../../i18n/languages';
import type { Translate } from '../../../i18n/translate';
import { own, whole } from '../../../shared/read';
import { DEFAULT_THEME, type ThemeId } from '../start/theme';
import { resolveLang, systemLang, textsIn } from '../text';
import type { Slice } from './slice';

export const MIN_MINUTES = 1;
/** The longest focus that is remembered; a single one may run longer. */
export const MAX_FOCUS_MINUTES = 90;
export const MAX_BREAK_MINUTES = 30;

/** What minimalist mode still shows, unless the user decides otherwise. */
export const MINIMALIST_SHOW_DEFAULTS = {
  petName: false,
  statsPill: false,
  tabs: true,
  logBreak: true,
  notifDot: false,
  bgMotion: false,
  growth: false,
  sky: false,
  glories: false,
  dailyReview: true,
  updates: true,
  surveys: false,
  cheers: false,
  cofocus: false,
  friendRequests: false,
  groups: false,
  otherSocial: false,
};
export type MinimalistItem = keyof typeof MINIMALIST_SHOW_DEFAULTS;

/** What the companion keeps on show while the pointer is away: nothing, its whole bar, or only the time. */
export type PopoutPin = 'off' | 'full' | 'time';

export interface Preferences {
  lang: Lang;
  /** The texts in that language. Until the first ones are loaded, every text is its key. */
  t: Translate;
  theme: ThemeId;
  followSystemTheme: boolean;
  /** The lengths that a free focus and a break are offered with, in minutes. */
  focusLength: number;
  breakLength: number;
  petName: string;
  /** The pet looks as the running period feels. */
  adaptFaceFocus: boolean;
  adaptFaceBreak: boolean;
  /** The pet's eyes follow the pointer. */
  eyeTracking: boolean;
  minimalist: boolean;
  minimalistShow: Readonly<Record<MinimalistItem, boolean>>;
  popoutPin: PopoutPin;
  streamerMode: boolean;
  setMinimalist(on: boolean): void;
  /** Off, then the whole bar, then the time. */
  cyclePopoutPin(): void;
  /** On air the companion shows at least the time. */
  setStreamerMode(on: boolean): void;
}

/** Whether minimalist mode, if it is on, leaves the item there: `useTovrin(minimalistAllows('tabs'))`. */
export const minimalistAllows =
  (item: MinimalistItem) =>
  ({ minimalist, minimalistShow }: Pick<Preferences, 'minimalist' | 'minimalistShow'>): boolean =>
    !minimalist || own(minimalistShow, item) === true;

export const preferences: Slice<Preferences> = (set) => ({
  lang: systemLang(),
  t: textsIn(systemLang()),
  theme: DEFAULT_THEME,
  followSystemTheme: false,
  focusLength: 25,
  breakLength: 5,
  petName: 'Tovrin',
  adaptFaceFocus: true,
  adaptFaceBreak: true,
  eyeTracking: false,
  minimalist: false,
  minimalistShow: MINIMALIST_SHOW_DEFAULTS,
  popoutPin: 'off',
  streamerMode: false,
  setMinimalist: (minimalist) => set({ minimalist }),
  cyclePopoutPin: () =>
    set(({ popoutPin }) => ({ popoutPin: ({ off: 'full', full: 'time', time: 'off' } as const)[popoutPin] })),
  setStreamerMode: (streamerMode) =>
    set(({ popoutPin }) => ({ streamerMode, popoutPin: streamerMode && popoutPin === 'off' ? 'time' : popoutPin })),
});

export async function readPreferences(): Promise<Partial<Preferences>> {
  const [config, prefs] = await Promise.all([window.api.config.get(), window.api.prefs.get()]);
  const lang = resolveLang(prefs.language);
  return {
    lang,
    t: textsIn(lang),
    focusLength: whole(prefs.freeFocusDefault ?? config.focus, MIN_MINUTES, MAX_FOCUS_MINUTES, MIN_MINUTES),
  };
}
