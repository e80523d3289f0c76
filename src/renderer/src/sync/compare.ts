import { type Json, list, record } from '../../../shared/read';
import { remembered } from '../../../shared/sky/takenBack';
import type { SyncSnapshot } from '../../../shared/snapshot';
import { saysSomething } from './mergeHistory';
import { sameCounts, sameMap, sameValue } from './same';

type Same = (one: unknown, other: unknown) => boolean;

const byKey = (key: string) => (entries: unknown) =>
  Object.fromEntries((entries as readonly Json[]).map((entry) => [String(entry[key]), entry]));

const sameSet: Same = (one, other) => {
  const [mine, theirs] = [new Set(one as string[]), new Set(other as string[])];
  return mine.size === theirs.size && [...mine].every((entry) => theirs.has(entry));
};

const sameTakenBack: Same = (one, other) => sameSet(remembered(one as string[]), remembered(other as string[]));

/** Fields that each device keeps for itself make no difference. */
function sameGrowth(one: unknown, other: unknown): boolean {
  const shared = ({ dayRolledAt, graceDay, ...growth }: Json) => growth;
  return sameCounts(shared(record(one)), shared(record(other)));
}

/**
 * The moments that lit the day, and the words that were written on it. The lines, and the places of the stars, follow
 * from that.
 */
const skyOf = ({ lines, dots, ...day }: Json): Json => ({
  ...day,
  dots: list(dots, (dot) => {
    const { id, ts, type, color, rescued, meta } = record(dot);
    return { id, ts, type, color, rescued, meta };
  }),
});

const tasks = (entries: unknown) =>
  byKey('id')((entries as SyncSnapshot['tasks']).map((task) => (task.chunks ? task : { ...task, chunks: [] })));
const past = (days: unknown) => byKey('date')((days as SyncSnapshot['history']).filter(saysSomething));
const skies = (days: unknown) => byKey('date')((days as SyncSnapshot['gallery']).map(skyOf));

export const samePast: Same = (one, other) => sameValue(past(one), past(other));

type Skies = Pick<SyncSnapshot, 'gallery' | 'deletedGalleryDates' | 'deletedMomentIds'>;

export const sameSkies = (one: Skies, other: Skies): boolean =>
  sameSet(one.deletedGalleryDates, other.deletedGalleryDates) &&
  sameTakenBack(one.deletedMomentIds, other.deletedMomentIds) &&
  sameValue(skies(one.gallery), skies(other.gallery));

const SAME: Record<string, Same> = {
  owner: () => true,
  customization: () => true,
  settings: sameMap,
  minimalist: sameMap,
  ai: sameMap,
  growth: sameGrowth,
  tagTime: sameMap,
  projectTime: sameMap,
  tasks: (one, other) => sameValue(tasks(one), tasks(other)),
  history: samePast,
  gallery: (one, other) => sameValue(skies(one), skies(other)),
  deletedTaskIds: sameSet,
  deletedChunkIds: sameSet,
  deletedTagIds: sameSet,
  deletedProjectIds: sameSet,
  deletedTemplateIds: sameSet,
  deletedGalleryDates: sameSet,
  deletedMomentIds: sameTakenBack,
};

/** Whether the devices of an account would make the same of both. */
export function snapshotsEqual(one: SyncSnapshot, other: SyncSnapshot): boolean {
  const [mine, theirs] = [record(one), record(other)];
  return [...new Set([...Object.keys(mine), ...Object.keys(theirs)])].every((field) =>
    (SAME[field] ?? sameValue)(mine[field], theirs[field]),
  );
}
