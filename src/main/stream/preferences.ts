import type { Preferences } from '../../shared/settings';
import type { Settings } from '../settings';

/** The preferences of this computer that streaming keeps. */
export interface StreamPreferences {
  read(): Preferences;
  /** False while defaults stand in for them. */
  isFound(): boolean;
  save(changed: Preferences): void;
}

export const streamPreferences = (
  settings: Pick<Settings, 'getSettings' | 'saveSettings' | 'isFound'>,
): StreamPreferences => ({
  read: () => settings.getSettings().prefs,
  isFound: settings.isFound,
  save: (changed) => settings.saveSettings({ prefs: { ...settings.getSettings().prefs, ...changed } }),
});
