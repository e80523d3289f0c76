import { isLang, type Lang } from '../../../i18n/languages';
import { loadTexts } from '../../../i18n/load';
import { partialTranslator, type Translate } from '../../../i18n/translate';
import { isZone } from '../../../shared/days';
import { type CategoryId, categoryId, isFileId } from '../../../shared/media/read';
import { DEFAULT_PET_NAME } from '../../../shared/pet/look';
import { PRIVACY_DEFAULTS, type PrivacyMatrix, readPrivacy, readPrivacyOf } from '../../../shared/privacy';
import { clamp, finite, type Json, list, map, own, record, text, whole } from '../../../shared/read';
import { readStoriesSeen, type StoriesSeen } from '../../../shared/stories/seen';
import { firstFrame } from '../start/firstFrame';
import { applyTheme, isThemeId, systemTheme, type ThemeId } from '../start/theme';
import { resolveLang } from '../text';
import type { Slice } from './slice';

export const MIN_MINUTES = 1;
/** The longest focus that is remembered; a single one may run longer. */
export const MAX_FOCUS_MINUTES = 90;
export const MAX_BREAK_MINUTES = 30;
const DEFAULT_FOCUS = 25;
const DEFAULT_BREAK = 5;

/** The parts that minimalist mode still shows, unless the user decides otherwise. */
const MINIMALIST_SHOW_DEFAULTS = {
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

const PINS = ['off', 'full', 'time'] as const;
type PopoutPin = (typeof PINS)[number];

/** A whole number of minutes from 1 on, whatever is given. */
export const minutesWithin = (minutes: unknown, most: number): number => whole(minutes, MIN_MINUTES, most, MIN_MINUTES);

const minutes = (most: number, otherwise: number) => (stored: unknown) => minutesWithin(stored ?? otherwise, most);
const flag = (otherwise: boolean) => (stored: unknown) => (typeof stored === 'boolean' ? stored : otherwise);

function readMinimalistShow(stored: unknown): Readonly<Record<MinimalistItem, boolean>> {
  const items = Object.entries(MINIMALIST_SHOW_DEFAULTS);
  const shown = items.map(([item, otherwise]) => [item, flag(otherwise)(own(record(stored), item))]);
  return Object.fromEntries(shown);
}

/** How long a scene of several stays, in seconds. */
const LOOP_SEC = 60;
export const LOOP_MIN_SEC = 30;
export const LOOP_MAX_SEC = 300;
export const clampLoopSec = (seconds: unknown): number =>
  clamp(Math.round(finite(seconds, LOOP_SEC)) || LOOP_SEC, LOOP_MIN_SEC, LOOP_MAX_SEC);

const ids = (stored: unknown): readonly number[] => list(stored, (id) => (isFileId(id) ? id : undefined));

/** The introductions of single pages. A user from before there were any does not need them. */
const PAGE_TOURS = {
  todayTourSeen: flag(true),
  growthTourSeen: flag(true),
  skyTourSeen: flag(true),
  historyTourSeen: flag(true),
  templatesTourSeen: flag(true),
  projectsTourSeen: flag(true),
  tagsTourSeen: flag(true),
  groupsTourSeen: flag(true),
  groupDetailTourSeen: flag(true),
  timeOffTourSeen: flag(true),
};
export type PageTour = keyof typeof PAGE_TOURS;

/** Every page tour as seen, or as still to be shown. */
export const pageToursSeen = (seen: boolean): Record<PageTour, boolean> =>
  Object.fromEntries(Object.keys(PAGE_TOURS).map((tour) => [tour, seen])) as Record<PageTour, boolean>;

/**
 * How each preference is read, whatever is stored for it: nothing, or what another version wrote, reads as its default. A
 * setting is a line here; `setPreferences` changes it.
 */
const READ = {
  /** The language that the user chose; the one in force is `lang`. */
  language: (stored: unknown): Lang | 'system' => (isLang(stored) ? stored : 'system'),
  theme: (stored: unknown) => (isThemeId(stored) ? stored : systemTheme()),
  /** The theme is light or dark as the system is. */
  followSystemTheme: flag(false),
  /** The zone in which the user's days begin; empty for the system's own. */
  tz: (stored: unknown) => (isZone(stored) ? stored : ''),
  /** The lengths that a free focus and a break are offered with, in minutes. */
  focusLength: minutes(MAX_FOCUS_MINUTES, DEFAULT_FOCUS),
  breakLength: minutes(MAX_BREAK_MINUTES, DEFAULT_BREAK),
  petName: (stored: unknown) => text(stored).trim() || DEFAULT_PET_NAME,
  /** Today's list leaves out what is done. */
  hideCompletedToday: flag(false),
  /** An alarm may sound during a focus, unless its task says otherwise. */
  alarmsDuringFocus: flag(false),
  /** The pet looks as the running period feels. */
  adaptFaceFocus: flag(true),
  adaptFaceBreak: flag(true),
  /** The pet's eyes follow the pointer. */
  eyeTracking: flag(false),
  minimalist: flag(false),
  minimalistShow: readMinimalistShow,
  /** The part that the companion keeps on show while the pointer is away: nothing, its whole bar, or only the time. */
  popoutPin: (stored: unknown): PopoutPin => PINS.find((pin) => pin === stored) ?? 'off',
  streamerMode: flag(false),
  /** The id of the scene that the user chose to have behind the pet. */
  chosenScene: (stored: unknown) => (isFileId(stored) ? stored : null),
  /** Several that take turns there; empty for none. */
  backgroundLoop: ids,
  backgroundLoopSec: clampLoopSec,
  /** The scene goes with the soundscape. */
  syncBgWithTrack: flag(false),
  /** The user wants the theme's own sky. */
  defaultBackdrop: flag(false),
  /** Nothing moves behind the pet. */
  staticBackground: flag(false),
  /** By tier, the sublevels whose things the user does not want to see in its world. */
  journeyHiddenElements: (stored: unknown): Readonly<Record<string, readonly number[]>> =>
    map(stored, (sublevels) => {
      const hidden = ids(sublevels);
      return hidden.length > 0 ? hidden : undefined;
    }),
  /** Closing the window leaves the program in the tray. */
  closeToTray: flag(false),
  crashReports: flag(true),
  discordPresence: flag(false),
  /** Which people see which facts of the user; null until it is known. `setPrivacy` changes it. */
  privacy: (stored: unknown): PrivacyMatrix | null => readPrivacy(stored),
  privacyOf: readPrivacyOf,
  /** The stories that this computer has shown; null until it is known. `markStorySeen` adds to them. */
  storiesSeen: (stored: unknown): StoriesSeen | null => readStoriesSeen(stored),
  /** The version that ran last on this computer; empty for somebody new. */
  lastRunVersion: (stored: unknown) => text(stored),
  /** A group's room shows its pets in place of a list. */
  groupStage: flag(true),
  /** Soundscapes whose category is folded away. */
  musicCollapsedCats: (stored: unknown): readonly CategoryId[] => list(stored, categoryId),
  /** The user knows what a chatbot that gets their plan will read. */
  planPromptNoticeSeen: flag(false),
  /** The user has been welcomed, and led around the panel. */
  onboarded: flag(false),
  tourSeen: flag(false),
  ...PAGE_TOURS,
};

type Saved = { [Field in keyof typeof READ]: ReturnType<(typeof READ)[Field]> };

/** The settings call these otherwise. */
const NAMES = {
  focusLength: 'freeFocusDefault',
  breakLength: 'breakDefault',
  chosenScene: 'background',
  syncBgWithTrack: 'syncBackgroundWithTrack',
};
const nameOf = (field: string): string => own(NAMES, field) ?? field;

export const readPreference = <Field extends keyof Saved>(field: Field, value: unknown): Saved[Field] =>
  (READ[field] as (value: unknown) => Saved[Field])(value);

export const readPreferences = (stored: Json): Saved =>
  Object.fromEntries(Object.entries(READ).map(([field, read]) => [field, read(own(stored, nameOf(field)))])) as Saved;

export interface Preferences extends Saved {
  lang: Lang;
  /** The texts in that language. Until the first of them are loaded, every text is its key. */
  t: Translate;
  /** Changes the language of this run: the core's now, the page's once its texts are there. */
  speak(lang: Lang): Promise<void>;
  /** The user chooses a language, for their other devices too. */
  setLanguage(language: Saved['language']): Promise<void>;
  /** Changes preferences here at once and saves them: at once too, or a moment later when they go on changing. */
  setPreferences(changed: Partial<Saved>): void;
  /** The length that a focus is offered with, here and by the timer. */
  setFocusLength(minutes: number): void;
  /** The zone of the user's days, for their account too. */
  setTz(tz: string): void;
  /** Lengths, tray, reminders and who sees what are as for somebody new. */
  restoreDefaults(): void;
  /** The system's theme is not followed any more. */
  setTheme(theme: ThemeId): void;
  setFollowSystemTheme(follow: boolean): void;
  /** Light or dark, as the system is now. */
  applySystemTheme(): void;
  setMinimalist(on: boolean): void;
  setMinimalistShow(changed: Partial<Saved['minimalistShow']>): void;
  /** Nothing, then the whole bar, then the time. */
  cyclePopoutPin(): void;
  /** On air the companion shows at least the time. */
  setStreamerMode(on: boolean): void;
}

/** Whether minimalist mode, if it is on, leaves the item there: `useTovrin(minimalistAllows('tabs'))`. */
export const minimalistAllows =
  (item: MinimalistItem) =>
  ({ minimalist, minimalistShow }: Pick<Preferences, 'minimalist' | 'minimalistShow'>): boolean =>
    !minimalist || minimalistShow[item];

export const preferences: Slice<Preferences> = (set, get) => {
  let wanted: Lang | undefined;
  let unsaved: Json = {};
  function save(): void {
    // It holds for this run even where it could not be kept.
    window.api.prefs.set(unsaved).catch(() => undefined);
    unsaved = {};
  }
  const setPreferences = (changed: Partial<Saved>) => {
    set(changed);
    for (const [field, value] of Object.entries(changed)) unsaved[nameOf(field)] = value;
    get().saveSoon('preferences', save);
  };
  return {
    ...readPreferences({}),
    // Before anything is known, nobody is led around.
    onboarded: true,
    tourSeen: true,
    privacy: null,
    storiesSeen: null,
    lang: resolveLang('system'),
    t: partialTranslator('en'),
    async speak(lang) {
      const first = wanted === undefined;
      wanted = lang;
      window.api.app.setLang(lang);
      const { t, all } = await loadTexts(lang);
      // A user who changes the language sees all texts change at once; only the first frame comes before the others.
      const now = first ? t : await all();
      // The user may have changed their mind.
      if (wanted !== lang) return;
      set({ lang, t: now });
      if (!first) return;
      firstFrame()
        .then(all)
        .then((t) => wanted === lang && set({ t }))
        .catch(() => undefined);
    },
    async setLanguage(language) {
      const lang = resolveLang(language);
      setPreferences({ language });
      // The chosen language travels; the one in force also follows the system.
      get().schedulePushSync({ settings: ['lang'] }, { settings: { lang } });
      if (get().account?.signedIn) get().sendLocale(lang);
      await get().speak(lang);
    },
    setPreferences,
    setFocusLength(focusLength) {
      setPreferences({ focusLength });
      get().saveSoon('config', () => void window.api.config.set({ focus: get().focusLength }).catch(() => undefined));
    },
    setTz(tz) {
      // The system's own is each device's own, unless it takes the place of a chosen one.
      const isForAll = Boolean(tz || get().tz);
      setPreferences({ tz });
      if (isForAll && get().account?.signedIn) get().sendTz(tz);
    },
    restoreDefaults() {
      setPreferences({ closeToTray: true, breakLength: DEFAULT_BREAK });
      get().setFocusLength(DEFAULT_FOCUS);
      get().setPrivacy(PRIVACY_DEFAULTS);
      get().resetNudges();
    },
    setTheme(theme) {
      applyTheme(theme);
      setPreferences({ theme, followSystemTheme: false });
    },
    setFollowSystemTheme(followSystemTheme) {
      setPreferences({ followSystemTheme });
      if (followSystemTheme) get().applySystemTheme();
    },
    applySystemTheme() {
      const theme = systemTheme();
      applyTheme(theme);
      if (theme !== get().theme) setPreferences({ theme });
    },
    setMinimalist: (minimalist) => setPreferences({ minimalist }),
    setMinimalistShow: (changed) => setPreferences({ minimalistShow: { ...get().minimalistShow, ...changed } }),
    cyclePopoutPin: () =>
      setPreferences({ popoutPin: PINS[(PINS.indexOf(get().popoutPin) + 1) % PINS.length] as PopoutPin }),
    setStreamerMode: (streamerMode) =>
      setPreferences({ streamerMode, ...(streamerMode && get().popoutPin === 'off' && { popoutPin: 'time' }) }),
  };
};
