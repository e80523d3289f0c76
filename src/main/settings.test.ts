/*
 * Checks the settings document on real files in a temporary folder: what an odd or partial file is
 * cleaned to, how a patch is merged, and what is answered while the stored settings cannot be
 * read. Each test gets its own folder, and every `start` opens new storage on it, so a second
 * `start` shows what the first one left in the folder.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { startStorage, temporaryFolder, testSecrets } from '../../test/support/storage';
import { createSettings, DEFAULT_PREFS, type SettingsDocument } from './settings';

let folder: ReturnType<typeof temporaryFolder>;

beforeEach(() => {
  folder = temporaryFolder();
});
afterEach(() => folder.remove());

const start = () => createSettings(startStorage(folder));
/**
 * What a missing or empty file comes to. The rows below name only the top-level fields that differ
 * from it, because the spread in the check replaces whole fields.
 */
const fresh = {
  mode: 'panel',
  companionBounds: null,
  panelBounds: null,
  config: { focus: 25 },
  prefs: DEFAULT_PREFS,
  kept: { at: 0, texts: {} },
};

test.each<[string, unknown, unknown]>([
  ['nothing', undefined, fresh],
  ['no record', [], fresh],
  ['preferences of an older version', { prefs: { theme: 'dusk' } }, { prefs: { theme: 'dusk', onboarded: true } }],
  ['preferences of a newer version', { prefs: { onboarded: false, x: [1] } }, { prefs: { onboarded: false, x: [1] } }],
  ['no preferences', { mode: 'companion', later: 1 }, { mode: 'companion', later: 1, prefs: DEFAULT_PREFS }],
  ['wrong kinds', { mode: 'tiny', config: 5, prefs: 'none', panelBounds: 'left' }, fresh],
  ['a focus without a length', { config: { focus: null, later: 1 } }, { config: { focus: 25, later: 1 } }],
  [
    'odd texts of pages',
    { kept: { at: 'late', texts: { a: 'b', c: null, d: 5 } } },
    { kept: { at: 0, texts: { a: 'b', c: null } } },
  ],
  ['a focus too long', { config: { focus: 500 } }, { config: { focus: 180 } }],
  [
    'places',
    { panelBounds: { x: -8.4, y: 0, width: 620, height: 864 }, companionBounds: { x: 1, y: 1, width: 360 } },
    { panelBounds: { x: -8, y: 0, width: 620, height: 864 }, companionBounds: null },
  ],
])('a file that holds %s', (_, stored, expected) => {
  // The first row stores `undefined`, so no file exists at all. The empty list of the second is
  // truthy and does get written.
  if (stored) writeFileSync(join(folder.dataFolder, 'tovrin-settings.json'), JSON.stringify(stored));
  expect(start().getSettings()).toEqual({ ...fresh, ...(expected as Partial<SettingsDocument>) });
});

test('saving replaces the named fields and keeps the rest', () => {
  const settings = start();
  const panelBounds = { x: 1, y: 2, width: 700, height: 900 };
  // `prefs` is replaced as a whole, so the present ones are spread in before the zone is added.
  settings.saveSettings({ panelBounds, prefs: { ...settings.getSettings().prefs, tz: 'Asia/Tokyo' } });
  settings.saveSettings({ mode: 'companion' });
  expect(settings.readTz()).toBe('Asia/Tokyo');
  expect(start().getSettings()).toEqual(settings.getSettings());
  expect(start().getSettings()).toMatchObject({ mode: 'companion', panelBounds, prefs: { autoUpdate: 'auto' } });

  // With nothing spread in, the zone is gone, and `readTz` falls back to empty even after a new
  // start.
  settings.saveSettings({ prefs: {} });
  expect(start().readTz()).toBe('');
});

test('whose settings cannot be read just now is not welcomed as a newcomer, and has them unchanged later', () => {
  // Both are false in the file, so that the `true` answered during the failure cannot be mistaken
  // for what is stored.
  const prefs = { onboarded: false, tourSeen: false };
  start().saveSettings({ prefs });
  const secrets = testSecrets();
  secrets.works = false;
  const storage = startStorage({ ...folder, secrets });
  const settings = createSettings(storage);
  expect(settings.getSettings().prefs).toMatchObject({ onboarded: true, tourSeen: true });
  settings.saveSettings({ prefs: { ...settings.getSettings().prefs, theme: 'dusk' } });
  secrets.works = true;
  storage.unsaved.saveNow();
  expect(settings.getSettings().prefs).toEqual({ ...prefs, theme: 'dusk' });
});
