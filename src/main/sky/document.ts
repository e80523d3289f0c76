import { type Day, isDay } from '../../shared/days';
import { isRecord, list, map, record } from '../../shared/read';
import { readSkyDay } from '../../shared/sky/read';
import type { SkyDay } from '../../shared/sky/sky';
import { isTakenBackEntry, remembered } from '../../shared/sky/takenBack';

/** All skies of a user. A day that was deleted is in none of them. */
export interface SkyDocument {
  readonly days: Readonly<Record<Day, SkyDay>>;
  /** Days whose discovery the service has not heard of yet. */
  readonly pendingRetire: readonly Day[];
  /** Days whose discovery was celebrated on this device. */
  readonly celebrated: readonly Day[];
  /** Skies that the user has deleted on any device. */
  readonly deletedDates: readonly Day[];
  /** Moments that were taken back, as `shared/sky/takenBack.ts` tells them; the newest last. */
  readonly deletedMomentIds: readonly string[];
}

const MAX_TOMBSTONES = 4_000;

const days = (value: unknown): Day[] => list(value, (day) => (isDay(day) ? day : undefined));
const unique = <T>(values: readonly T[]): T[] => [...new Set(values)];

const deletedDays = (value: unknown): Day[] => unique(days(value)).sort().slice(-MAX_TOMBSTONES);

const takenBack = (value: unknown): readonly string[] =>
  remembered(unique(list(value, (entry) => (isTakenBackEntry(entry) ? entry : undefined))));

/** Makes a sound document of whatever the file held. */
export function readSkies(stored: unknown): SkyDocument {
  const skies = record(stored);
  const deletedDates = deletedDays(skies.deletedDates);
  const deleted = new Set(deletedDates);
  return {
    ...skies,
    days: map(skies.days, (day, date) =>
      isRecord(day) && !deleted.has(date) ? readSkyDay({ ...day, date }) : undefined,
    ),
    pendingRetire: days(skies.pendingRetire),
    celebrated: days(skies.celebrated),
    deletedDates,
    deletedMomentIds: takenBack(skies.deletedMomentIds),
  };
}

export const withDay = (skies: SkyDocument, day: SkyDay): SkyDocument => ({
  ...skies,
  days: { ...skies.days, [day.date]: day },
});

/** Adds skies that were deleted on another device; the days themselves are the caller's. */
export function withDeletedDates(skies: SkyDocument, told: unknown): SkyDocument {
  const known = new Set(skies.deletedDates);
  if (days(told).every((date) => known.has(date))) return skies;
  const deletedDates = deletedDays([...skies.deletedDates, ...days(told)]);
  const pendingRetire = skies.pendingRetire.filter((date) => !deletedDates.includes(date));
  return { ...skies, deletedDates, pendingRetire };
}

/** Adds moments that were taken back, and answers those that nobody here had heard of. */
export function withTakenBack(skies: SkyDocument, told: unknown): { skies: SkyDocument; fresh: string[] } {
  const known = new Set(skies.deletedMomentIds);
  const fresh = takenBack(told).filter((entry) => !known.has(entry));
  if (fresh.length === 0) return { skies, fresh };
  return { skies: { ...skies, deletedMomentIds: takenBack([...skies.deletedMomentIds, ...fresh]) }, fresh };
}
