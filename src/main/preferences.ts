import type { config, kept, prefs, startup } from '../bridge/settings';
import { listeners } from '../lib/listeners';
import { record } from '../shared/read';
import { type Preferences, readKeptTexts, sanitizeConfig } from '../shared/settings';
import type { System } from '../shell/contract';
import type { HandlersOf } from './bridge/serve';
import type { Settings } from './settings';
import type { PomodoroEngine } from './timer/engine';

interface PreferencesParts {
  settings: Pick<Settings, 'getSettings' | 'saveSettings' | 'onFound'>;
  engine: Pick<PomodoroEngine, 'getConfig' | 'setConfig'>;
  system: Pick<System, 'opensAtLogin' | 'setOpensAtLogin'>;
}

/** The user's settings as pages read and change them. */
export interface UserPreferences {
  config: HandlersOf<typeof config>;
  prefs: HandlersOf<typeof prefs>;
  kept: HandlersOf<typeof kept>;
  startup: HandlersOf<typeof startup>;
  /** A page changed these, and they are saved; or all of them, as they could not be read until now. */
  onPreferences(listener: (patch: Preferences) => void): () => void;
  /** A page changed whether the program opens at log-in. */
  onStartup(listener: () => void): () => void;
}

export function createPreferences({ settings, engine, system }: PreferencesParts): UserPreferences {
  const changes = listeners<[patch: Preferences]>();
  const startupChanges = listeners();
  const chosen = (key: string): string | null => {
    const value = settings.getSettings().prefs[key];
    return typeof value === 'string' ? value : null;
  };
  settings.onFound(() => {
    const { config, prefs } = settings.getSettings();
    engine.setConfig(config);
    changes.call(prefs);
  });
  return {
    config: {
      get: () => engine.getConfig(),
      set([wanted]) {
        const config = sanitizeConfig(wanted);
        settings.saveSettings({ config: { ...settings.getSettings().config, ...config } });
        return engine.setConfig(config);
      },
    },
    prefs: {
      get: () => settings.getSettings().prefs,
      set([changed]) {
        const patch = record(changed);
        const prefs = { ...settings.getSettings().prefs, ...patch };
        settings.saveSettings({ prefs });
        changes.call(patch);
        return prefs;
      },
      initialTheme: () => chosen('theme'),
      initialLang: () => chosen('language'),
    },
    kept: {
      read: () => settings.getSettings().kept,
      write([texts, at]) {
        const { kept } = settings.getSettings();
        const changed = readKeptTexts({ texts, at });
        settings.saveSettings({
          kept: { at: Math.max(kept.at, changed.at), texts: { ...kept.texts, ...changed.texts } },
        });
      },
    },
    startup: {
      get: () => system.opensAtLogin(),
      set([open]) {
        system.setOpensAtLogin(Boolean(open));
        startupChanges.call();
        return system.opensAtLogin();
      },
    },
    onPreferences: changes.add,
    onStartup: startupChanges.add,
  };
}
