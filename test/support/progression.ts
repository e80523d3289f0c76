/*
 * Supplies progression tests with fixed moments, filled-in documents and a complete progression on
 * real files. The small helpers work on values alone, while `startProgression` wires storage,
 * settings, cap, moments and handlers together over one data folder. The caller owns that folder:
 * nothing here deletes it, and starting twice on it acts as a restart.
 */
import { join } from 'node:path';
import { createDeviceId } from '../../src/main/device';
import { createMoments } from '../../src/main/moments/log';
import type { ProgressionDocument } from '../../src/main/progression/document';
import { createFocusCap } from '../../src/main/progression/focusCap';
import { beginGrowth, type Instant } from '../../src/main/progression/growth';
import { progressionHandlers } from '../../src/main/progression/handlers';
import { logGrowth } from '../../src/main/progression/logGrowth';
import { createProgression } from '../../src/main/progression/progression';
import { readDocument } from '../../src/main/progression/seed';
import { createSettings } from '../../src/main/settings';
import type { ProgressionDay } from '../../src/shared/progression/document';
import { startStorage, testSecrets } from './storage';

/**
 * The day that `instantAt` uses for both its date and its clock, so the two agree by default.
 */
export const TODAY = '2026-07-15';

/**
 * Noon has no zone in its text, so it is read in the machine's own zone and falls on `TODAY`
 * there. Overrides are independent: giving only `today: '2026-07-16'` leaves `now` at noon on the
 * 15th.
 */
export const instantAt = (instant: Partial<Instant> = {}): Instant => ({
  now: new Date(`${TODAY}T12:00:00`).getTime(),
  today: TODAY,
  busySince: null,
  idlePerMin: 2,
  overnight: false,
  ...instant,
});

/** A sound document; days may name only what matters to the test. */
export const documentWith = (
  stored: Partial<Omit<ProgressionDocument, 'days'>> & { days?: Record<string, Partial<ProgressionDay>> } = {},
): ProgressionDocument => readDocument({ levelingSeeded: true, ...stored });

/** A change of such a document on a summer's noon; its events are in `news`. */
export const growthOn = (stored: Parameters<typeof documentWith>[0] = {}, instant: Partial<Instant> = {}) =>
  beginGrowth(documentWith(stored), instantAt(instant));

/** Progression with its files, as a start of the program makes it. */
export function startProgression(dataFolder: string, { tz = 'Europe/Amsterdam' } = {}) {
  const storage = startStorage({ dataFolder });
  const settings = createSettings(storage);
  // Saved first, so the zone is already in the settings when `createProgression` receives them.
  settings.saveSettings({ prefs: { tz } });
  const cap = createFocusCap(storage.app);
  const moments = createMoments({ openDocument: storage.open });
  const progression = createProgression({ openDocument: storage.open, settings, scope: storage.scope, cap });
  logGrowth(progression, moments);
  // These secrets are a separate object from the one in the storage, but with the same fixed key,
  // so a later start can decrypt what an earlier one wrote.
  const deviceId = createDeviceId({ app: storage.app, build: { platform: 'linux' }, secrets: testSecrets() });
  const pages = progressionHandlers({ progression, moments, deviceId });
  // Without an argument this is `profiles/guest/tovrin-progression.json` in the data folder;
  // another scope changes only the middle folder.
  const file = (scope = 'guest') => join(dataFolder, 'profiles', scope, 'tovrin-progression.json');
  return { ...storage, cap, moments, progression, deviceId, pages, file };
}
