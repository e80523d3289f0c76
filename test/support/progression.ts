import type { ProgressionDocument } from '../../src/main/progression/document';
import { beginGrowth, type Instant } from '../../src/main/progression/growth';
import { readDocument } from '../../src/main/progression/seed';
import type { ProgressionDay } from '../../src/shared/progression/document';

export const TODAY = '2026-07-15';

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

/** A change of such a document on a summer's noon; what it told is in `news`. */
export const growthOn = (stored: Parameters<typeof documentWith>[0] = {}, instant: Partial<Instant> = {}) =>
  beginGrowth(documentWith(stored), instantAt(instant));
