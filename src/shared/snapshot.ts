import { isRecord, type Json, list, text } from './read';

/**
 * All that the devices of an account share, as one document. The service keeps it as a text under a version number; other
 * clients read and write it too. So its parts stay as they came, also where nobody here knows them, until a part is applied.
 */
export interface SyncSnapshot {
  readonly v: 2;
  /** Whose data this is, as `accountIdentity` says it; empty for a guest. */
  readonly owner?: string;
  /** The parts that the minimal view shows, by kind of client. */
  readonly minimalist?: Json;
  readonly settings?: Json;
  readonly customization?: Json;
  readonly growth?: Json;
  readonly tasks: readonly Named[];
  readonly templates: readonly Named[];
  readonly tags: readonly Named[];
  readonly projects: readonly Named[];
  readonly tagTime?: Json;
  readonly projectTime?: Json;
  readonly ai?: Json;
  readonly deletedTaskIds: readonly string[];
  readonly deletedChunkIds: readonly string[];
  readonly deletedTagIds: readonly string[];
  readonly deletedProjectIds: readonly string[];
  readonly deletedTemplateIds: readonly string[];
  /** Past days. */
  readonly history: readonly Dated[];
  /** Skies. */
  readonly gallery: readonly Dated[];
  readonly deletedGalleryDates: readonly string[];
  readonly deletedMomentIds: readonly string[];
}

export type Named = Json & { readonly id: string };
export type Dated = Json & { readonly date: string };

const having =
  <Key extends string>(key: Key) =>
  (value: unknown): (Json & Record<Key, string>) | undefined =>
    isRecord(value) && text(value[key]) ? (value as Json & Record<Key, string>) : undefined;
const named = having('id');
const dated = having('date');
const word = (value: unknown) => text(value) || undefined;

const LISTS = {
  tasks: named,
  templates: named,
  tags: named,
  projects: named,
  deletedTaskIds: word,
  deletedChunkIds: word,
  deletedTagIds: word,
  deletedProjectIds: word,
  deletedTemplateIds: word,
  history: dated,
  gallery: dated,
  deletedGalleryDates: word,
  deletedMomentIds: word,
};

const MAPS = ['minimalist', 'settings', 'customization', 'growth', 'tagTime', 'projectTime', 'ai'];

/** Every list is there, with what can be merged of it. A map that is none is missing: an empty one comes as a list. */
export function readSnapshot(value: unknown): SyncSnapshot | undefined {
  if (!isRecord(value) || value.v !== 2) return undefined;
  const lists = Object.entries(LISTS).map(([field, read]) => [field, list<unknown>(value[field], read)]);
  const maps = MAPS.map((field) => [field, isRecord(value[field]) ? value[field] : undefined]);
  return { ...value, ...Object.fromEntries([...lists, ...maps]) };
}

/** Undefined for what this version cannot read: it must not be replaced by what is here. */
export function parseSnapshot(payload: string): SyncSnapshot | undefined {
  try {
    return readSnapshot(JSON.parse(payload));
  } catch {
    return undefined;
  }
}
