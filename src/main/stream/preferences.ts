import type { Preferences } from '../../shared/settings';
import type { Settings } from '../settings';

/** The preferences of this computer that streaming keeps. */
export interface StreamPreferences {
  read(): Preferences;
  save(changed: Preferences): void;
}

export const streamPreferences = (settings: Pick<Settings, 'getSettings' | 'saveSettings'>): StreamPreferences => ({
  read: () => settings.getSettings().prefs,
  save: (changed) => settings.saveSettings({ prefs: { ...settings.getSettings().prefs, ...changed } }),
});
