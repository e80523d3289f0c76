import { type Day, dayOfInstant } from '../../../../../shared/days';
import { searchable } from '../../../../../shared/letters';
import type { SkyCatalogue, SkyDay } from '../../../../../shared/sky/sky';
import type { SharedSky } from '../../../store/others/sharedSky';
import { artName, type SkyKind, sharedTitle } from '../words';

/** One night on the wall: a day of one's own, or a sky filled with others. */
export type GalleryTile = {
  key: string;
  kind: SkyKind;
  /** Empty for a shared sky that has not ended. */
  when: Day;
} & ({ day: SkyDay; sky?: undefined } | { sky: SharedSky; day?: undefined });

export interface GalleryFilter {
  q: string;
  /** An empty end is open. */
  from: Day;
  to: Day;
  sort: 'date' | 'rankDesc' | 'rankAsc';
  kind: 'all' | SkyKind;
  profile: 'all' | 'shown' | 'hidden';
}

export const NO_FILTER: GalleryFilter = { q: '', from: '', to: '', sort: 'date', kind: 'all', profile: 'all' };

export const filterActive = ({ q, ...filter }: GalleryFilter): boolean =>
  q.trim() !== '' || Object.entries(filter).some(([name, value]) => value !== NO_FILTER[name as keyof typeof filter]);

const MIN_DOTS = 5;

/** Whether a night of one's own has stars enough for the wall. */
export const galleryWorthy = (dotCount: number): boolean => dotCount >= MIN_DOTS;

/** The day on which a shared sky ended, where the user lives. */
export const tileDate = ({ finishedAt }: SharedSky, zone: string): Day =>
  finishedAt ? dayOfInstant(finishedAt, zone) : '';

const backwards = (one: string, other: string): number => (one < other ? 1 : one > other ? -1 : 0);

/** The newest first; without an end, last. */
export function buildTiles(days: readonly SkyDay[], skies: readonly SharedSky[], zone: string): GalleryTile[] {
  const solo = days.map((day): GalleryTile => ({ key: `s:${day.date}`, kind: 'solo', when: day.date, day }));
  const shared = skies.map(
    (sky): GalleryTile => ({ key: `${sky.category}:${sky.id}`, kind: sky.category, when: tileDate(sky, zone), sky }),
  );
  return [...solo, ...shared].sort((one, other) => backwards(one.when, other.when) || backwards(one.key, other.key));
}

/** The name that the quote of a found day has told. */
export type QuoteName = (date: Day) => string | undefined;

export const tileTitle = ({ day, sky }: GalleryTile, quoteName: QuoteName): string | undefined =>
  day ? artName(day, quoteName(day.date)) : sharedTitle(sky);

const FOUND = 100_000;

/** A found shape comes before any number of stars. */
function tileRank({ day, sky }: GalleryTile): number {
  if (sky) return (sky.state === 'discovered' ? FOUND : 0) + (sky.dotCount ?? 0);
  return (day.perfected ? 2 : day.discovered ? 1 : 0) * FOUND + day.dots.length;
}

/** Until the user chooses, found nights are shown. */
export const profileShown = ({ day, sky }: GalleryTile): boolean =>
  day ? !(day.profileHidden ?? !day.discovered) : sky.showOnProfile === true;

export function applyTileFilter(
  tiles: readonly GalleryTile[],
  { q, from, to, sort, kind, profile }: GalleryFilter,
  quoteName: QuoteName,
  shownOf: (tile: GalleryTile) => boolean = profileShown,
): GalleryTile[] {
  const wanted = searchable(q);
  const says = (text = '') => searchable(text).includes(wanted);
  const found = tiles.filter(
    (tile) =>
      (kind === 'all' || tile.kind === kind) &&
      (profile === 'all' || shownOf(tile) === (profile === 'shown')) &&
      (!from || tile.when >= from) &&
      (!to || tile.when <= to) &&
      (!wanted || says(tileTitle(tile, quoteName)) || says(tile.day?.note)),
  );
  if (sort === 'date') return found;
  const up = sort === 'rankAsc' ? 1 : -1;
  return found.sort((one, other) => up * (tileRank(one) - tileRank(other)) || backwards(one.when, other.when));
}

export const wallDiscovered = (tiles: readonly GalleryTile[]): number =>
  tiles.filter(({ day, sky }) => (day ? day.discovered : sky.state === 'discovered')).length;

/** The service's count may lag behind the skies on the wall. */
export function bannerDiscovered({ discovered, unlocked, endless }: SkyCatalogue, onWall: number): number {
  const most = endless ? Number.POSITIVE_INFINITY : Math.max(unlocked, discovered);
  return Math.min(Math.max(discovered, onWall), most);
}
