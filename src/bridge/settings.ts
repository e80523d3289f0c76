import type { KeptTexts, Preferences, TimerConfig } from '../shared/settings';
import type { TimerSnapshot } from '../shared/timer';
import { blocking, event, notice, request } from './operation';

export const config = {
  get: request<() => TimerConfig>('config:get'),
  set: request<(config: TimerConfig) => TimerSnapshot>('config:set'),
};

export const prefs = {
  get: request<() => Preferences>('prefs:get'),
  set: request<(patch: Preferences) => Preferences>('prefs:set'),
  /** The first paint needs the theme that the window's ground was made from. */
  initialTheme: blocking<() => string | null>('prefs:initialTheme'),
  /** The crash screen cannot wait for a store that may be what broke. */
  initialLang: blocking<() => string | null>('prefs:initialLang'),
};

/** A copy of what pages leave for each other in the browser's storage, which a hard end makes old. */
export const kept = {
  read: blocking<() => KeptTexts>('kept:read'),
  /** Null for what is gone; `at` is that of the last change. */
  write: notice<(changed: KeptTexts['texts'], at: number) => void>('kept:write'),
};

/** Opening the program at log-in: a setting of the operating system. */
export const startup = {
  get: request<() => boolean>('startup:get'),
  set: request<(open: boolean) => boolean>('startup:set'),
  onChanged: event<(open: boolean) => void>('startup:changed'),
};
