import type { Bounds } from '../bridge/window';
import { isNumber, isRecord, record, text, whole } from '../shared/read';
import {
  type KeptTexts,
  type Preferences,
  readKeptTexts,
  sanitizeConfig,
  type TimerConfig,
  type WindowMode,
} from '../shared/settings';
import type { OpenDocument } from './storage/document';

/** The settings of this installation, for every user alike. */
export interface SettingsDocument {
  mode: WindowMode;
  companionBounds: Bounds | null;
  panelBounds: Bounds | null;
  config: TimerConfig;
  prefs: Preferences;
  kept: KeptTexts;
}

export interface Settings {
  getSettings(): SettingsDocument;
  /** Replaces whole fields: to change one preference, pass all of them. */
  saveSettings(patch: Partial<SettingsDocument>): void;
  /** The zone of the user's days; empty for the system's. */
  readTz(): string;
  /** False while defaults stand in for what the user has chosen: nothing that they may have turned off is sent then. */
  isFound(): boolean;
  /** The settings could not be read until now: those that were answered before were the defaults. */
  onFound(listener: () => void): () => void;
}

/** Only for a new installation: one that has stored preferences keeps exactly those. */
export const DEFAULT_PREFS: Preferences = {
  closeToTray: true,
  defaultBackdrop: true,
  onboarded: false,
  tourSeen: false,
  todayTourSeen: true,
  autoUpdate: 'auto',
  tz: '',
};

export const SETTINGS_FILE = 'tovrin-settings.json';

export function createSettings({ open }: { open: OpenDocument }): Settings {
  const document = open({ file: SETTINGS_FILE, scoped: false, empty: () => clean({}), clean });
  function getSettings(): SettingsDocument {
    const settings = document.read();
    // Whose settings cannot be read just now is no newcomer.
    return document.isFound()
      ? settings
      : { ...settings, prefs: { ...settings.prefs, onboarded: true, tourSeen: true } };
  }
  return {
    getSettings,
    saveSettings(patch) {
      const before = getSettings();
      document.change((stored) =>
        stored === before
          ? { ...stored, ...patch }
          : (changedAgain(stored, before, { ...before, ...patch }) as SettingsDocument),
      );
    },
    readTz: () => text(document.read().prefs.tz),
    isFound: document.isFound,
    onFound: document.onFound,
  };
}

/** Makes the change from `before` to `after` on another value: what it left alone stays, down to the single field. */
function changedAgain(value: unknown, before: unknown, after: unknown): unknown {
  if (!isRecord(value) || !isRecord(before) || !isRecord(after)) return after;
  const changed = Object.keys(after).filter((key) => after[key] !== before[key]);
  return {
    ...value,
    ...Object.fromEntries(changed.map((key) => [key, changedAgain(value[key], before[key], after[key])])),
  };
}

function clean(stored: unknown): SettingsDocument {
  const settings = record(stored);
  const prefs = isRecord(settings.prefs) ? settings.prefs : DEFAULT_PREFS;
  return {
    ...settings,
    mode: settings.mode === 'companion' ? 'companion' : 'panel',
    companionBounds: bounds(settings.companionBounds),
    panelBounds: bounds(settings.panelBounds),
    config: { ...record(settings.config), ...sanitizeConfig(settings.config) },
    // A user from before there was an introduction does not need it.
    prefs: Object.hasOwn(prefs, 'onboarded') ? prefs : { ...prefs, onboarded: true },
    kept: readKeptTexts(settings.kept),
  };
}

const FARTHEST_PIXEL = 1_000_000;

function bounds(stored: unknown): Bounds | null {
  const { x, y, width, height } = record(stored);
  const found = {
    x: whole(x, -FARTHEST_PIXEL, FARTHEST_PIXEL, Number.NaN),
    y: whole(y, -FARTHEST_PIXEL, FARTHEST_PIXEL, Number.NaN),
    width: whole(width, 1, FARTHEST_PIXEL, Number.NaN),
    height: whole(height, 1, FARTHEST_PIXEL, Number.NaN),
  };
  return Object.values(found).every(isNumber) ? found : null;
}
