import { saysSomething, skyOf } from '../../../shared/past';
import { type Json, record } from '../../../shared/read';
import { sameGrowth, sameMap, sameValue } from '../../../shared/same';
import { remembered } from '../../../shared/sky/takenBack';
import type { SyncSnapshot } from '../../../shared/snapshot';

type Same = (one: unknown, other: unknown) => boolean;

const byKey = (key: string) => (entries: unknown) =>
  Object.fromEntries((entries as readonly Json[]).map((entry) => [String(entry[key]), entry]));

const sameSet: Same = (one, other) => {
  const [mine, theirs] = [new Set(one as string[]), new Set(other as string[])];
  return mine.size === theirs.size && [...mine].every((entry) => theirs.has(entry));
};

const sameTakenBack: Same = (one, other) => sameSet(remembered(one as string[]), remembered(other as string[]));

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
