import type { Bounds } from '../bridge/window';
import type { Preferences, TimerConfig, WindowMode } from '../shared/settings';

export interface SettingsDocument {
  mode: WindowMode;
  companionBounds: Bounds | null;
  panelBounds: Bounds | null;
  config: TimerConfig;
  prefs: Preferences;
}

export interface Settings {
  getSettings(): SettingsDocument;
  saveSettings(patch: Partial<SettingsDocument>): void;
  /** The zone of the user's days; empty for the system's. */
  readTz(): string;
}
