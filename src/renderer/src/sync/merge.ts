import { AI_SYNC_KEYS } from '../../../shared/ai/settings';
import { type Json, record } from '../../../shared/read';
import { mergeConstellations } from '../../../shared/sky/merge';
import type { SkyDay } from '../../../shared/sky/sky';
import { remembered } from '../../../shared/sky/takenBack';
import type { Named, SyncSnapshot } from '../../../shared/snapshot';
import { ORDER_KEY, type Unsent } from './ledger';
import { mergeHistory } from './mergeHistory';
import { oneOfEach } from './oneOfEach';
import { agreeOnPlaces, listDay } from './places';

/**
 * Joins this device's documents with the service's. A record that was deleted anywhere stays so; an edit of this device
 * that the service lacks wins; else the service's copy does. Growth, and the time of tags and projects, are the core's to
 * join. Fields that only other clients know are carried along.
 */

const union = <T>(one: readonly T[], other: readonly T[]): T[] => [...new Set([...one, ...other])];

export function mergeSnapshots(own: SyncSnapshot, sent: SyncSnapshot, unsent: Unsent): SyncSnapshot {
  const [local, server] = agreeOnPlaces(own, sent, unsent);
  const deleted = {
    deletedTaskIds: union(local.deletedTaskIds, server.deletedTaskIds),
    deletedChunkIds: union(local.deletedChunkIds, server.deletedChunkIds),
    deletedTagIds: union(local.deletedTagIds, server.deletedTagIds),
    deletedProjectIds: union(local.deletedProjectIds, server.deletedProjectIds),
    deletedTemplateIds: union(local.deletedTemplateIds, server.deletedTemplateIds),
    deletedGalleryDates: union(local.deletedGalleryDates, server.deletedGalleryDates).sort(),
    deletedMomentIds: remembered(union(server.deletedMomentIds, local.deletedMomentIds)),
  };
  const merged = (kind: 'tasks' | 'templates' | 'tags' | 'projects', gone: readonly string[] = []) => ({
    local: local[kind],
    server: server[kind],
    gone: new Set(gone),
    isEdited: (id: string) => unsent.has(kind, id),
    // The order of the tasks is each device's own.
    keepsOrder: kind === 'tasks' || unsent.has(kind, ORDER_KEY),
  });
  const steps = new Set(deleted.deletedChunkIds);
  const served = new Set(server.tasks.map(({ id }) => id));
  const tasks = oneOfEach(mergeLists(merged('tasks')), listDay(local), {
    isEdited: (id) => unsent.has('tasks', id),
    isServed: (id) => served.has(id),
  });
  return {
    ...server,
    v: 2,
    owner: local.owner,
    settings: mergeSettings(local.settings, server.settings, unsent),
    minimalist: mergeMinimalist(local.minimalist, server.minimalist, unsent),
    // The look travels by itself: the one here is only a copy.
    customization: local.customization,
    growth: local.growth,
    tasks: tasks.map((task) => withoutSteps(task, steps)),
    templates: mergeLists(merged('templates', deleted.deletedTemplateIds)),
    tags: mergeLists(merged('tags', deleted.deletedTagIds)),
    projects: mergeLists(merged('projects', deleted.deletedProjectIds)),
    ai: mergeAi(local.ai, server.ai, unsent),
    ...deleted,
    history: mergeHistory(local, server, unsent, steps),
    gallery: mergeConstellations(
      local.gallery as unknown as SkyDay[],
      server.gallery,
      (date) => unsent.has('gallery', date),
      deleted.deletedGalleryDates,
      deleted.deletedMomentIds,
    ) as unknown as SyncSnapshot['gallery'],
  };
}

interface Lists {
  local: readonly Named[];
  server: readonly Named[];
  gone: ReadonlySet<string>;
  isEdited(id: string): boolean;
  /** The order is this device's; otherwise it is the service's. */
  keepsOrder: boolean;
}

/** Records travel whole. Those that only the other side has follow those of the side that gives the order. */
function mergeLists({ local, server, gone, isEdited, keepsOrder }: Lists): Named[] {
  const mine = new Map(local.map((entry) => [entry.id, entry]));
  const theirs = new Map(server.map((entry) => [entry.id, entry]));
  const ids = keepsOrder ? union([...mine.keys()], [...theirs.keys()]) : union([...theirs.keys()], [...mine.keys()]);
  return ids
    .filter((id) => !gone.has(id))
    .map((id) => ((isEdited(id) && mine.get(id)) || theirs.get(id) || mine.get(id)) as Named);
}

function withoutSteps(task: Named, gone: ReadonlySet<string>): Named {
  const { chunks } = task;
  if (!Array.isArray(chunks)) return { ...task, chunks: [] };
  const left = chunks.filter((chunk) => !gone.has(record(chunk).id as string));
  return left.length < chunks.length ? { ...task, chunks: left } : task;
}

/** Earlier clients read these AI preferences among the settings. */
export const AI_IN_SETTINGS = ['persona', 'customPersona', 'features'];

/** The service's record with what was set here and not sent yet. */
function withUnsent(
  base: Json,
  keys: readonly string[],
  unsentValue: (key: string) => { value: unknown } | undefined,
): Json {
  const changed = { ...base };
  for (const key of union(keys, Object.keys(base))) {
    const edited = unsentValue(key);
    if (edited) changed[key] = edited.value;
  }
  return changed;
}

/** The local record names every setting that travels, also one without a value. */
const mergeSettings = (local: Json | undefined, server: Json | undefined, unsent: Unsent): Json =>
  withUnsent(
    server ?? {},
    Object.keys(local ?? {}),
    (key) => unsent.valueOf('settings', key) ?? (AI_IN_SETTINGS.includes(key) ? unsent.valueOf('ai', key) : undefined),
  );

function mergeAi(local: Json | undefined, server: Json | undefined, unsent: Unsent): Json | undefined {
  const merged = withUnsent(server ?? local ?? {}, union<string>(AI_SYNC_KEYS, Object.keys(local ?? {})), (key) =>
    unsent.valueOf('ai', key),
  );
  return server || local || Object.keys(merged).length > 0 ? merged : undefined;
}

/** Each kind of client has its own part. */
function mergeMinimalist(local: Json | undefined, server: Json | undefined, unsent: Unsent): Json {
  const edited = unsent.valueOf('settings', 'minimalist');
  const desktop = edited ? edited.value : (server?.desktop ?? local?.desktop);
  return { ...server, ...(desktop !== undefined && { desktop }) };
}
