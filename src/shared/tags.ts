import type { Day } from './days';
import { collapse } from './letters';
import { cut, finite, isRecord, map, own, positive, record, text } from './read';

/** Tags and projects, and the focus that they got. */

export interface Tag {
  id: string;
  name: string;
  color: string;
}

export interface Project {
  id: string;
  name: string;
  color?: string;
  archived?: true;
}

/** The name of a tag or project as it is kept. */
export const nameOf = (value: unknown): string => cut(collapse(text(value)), 40);

/**
 * The colours that pickers offer: indigo, sky, teal, lime, amber, rose, fuchsia, slate, red, orange, green, cyan, blue,
 * violet.
 */
export const TAG_COLORS: readonly string[] = [
  '#7c83ff',
  '#38bdf8',
  '#2dd4bf',
  '#a3e635',
  '#fbbf24',
  '#fb7185',
  '#f0abfc',
  '#94a3b8',
  '#ef4444',
  '#fb923c',
  '#22c55e',
  '#06b6d4',
  '#3b82f6',
  '#8b5cf6',
];

/** Of a tag that was given none. */
export const DEFAULT_TAG_COLOR = '#7c83ff';

export function readTag(entry: unknown): Tag | undefined {
  const { id, name, color } = record(entry);
  return text(id)
    ? { id: text(id), name: nameOf(name), color: text(color, DEFAULT_TAG_COLOR).slice(0, 16) }
    : undefined;
}

/** Most tags, and most projects, that a page can save. */
export const LIBRARY_CAP = 200;

/** The project of every task that names none. It is always there. */
export const DEFAULT_PROJECT_ID = 'default';

/** Earlier versions gave it to the default project, which has none. */
const SEEDED_DEFAULT_PROJECT_COLOR = '#94a3b8';

export function readProject(entry: unknown): Project | undefined {
  const { id, name, color, archived } = record(entry);
  if (!text(id)) return undefined;
  const isSeeded = id === DEFAULT_PROJECT_ID && color === SEEDED_DEFAULT_PROJECT_COLOR;
  return {
    id: text(id),
    name: nameOf(name),
    ...(text(color) && !isSeeded && { color: text(color).slice(0, 16) }),
    ...(Boolean(archived) && { archived: true }),
  };
}

/** The list with that one, which it may have been sent without. */
export const withDefaultProject = (projects: Project[]): Project[] =>
  projects.some(({ id }) => id === DEFAULT_PROJECT_ID)
    ? projects
    : [{ id: DEFAULT_PROJECT_ID, name: 'Default' }, ...projects];

/** Stands for focus without a tag wherever time is counted by tag. */
export const NON_TAG_ID = '_none';

/**
 * Seconds of focus. Below a day lie its tags, below a tag the devices with the seconds that each has counted. Of projects
 * the day holds the projects, and each of them what it got in all (`_total`) and by tag.
 *
 * Devices join their tables by the larger number, so none ever gets smaller: what was taken back stands beside the id that
 * had got it, in a table of the same devices, and `timeLeft` is what to show. Earlier versions carry it along as the time of
 * a tag that is gone.
 */
export interface TimeTable {
  readonly [key: string]: TimeTable | number;
}

const TAKEN = '_taken:';

/** Stands for what was taken back from an id. */
export const takenFrom = (id: string): string => `${TAKEN}${id}`;

/** The table without what was taken back, and without what nothing is left of. */
export const timeLeft = (table: TimeTable, taken?: TimeTable | number): TimeTable =>
  map(table, (below, key) => {
    if (key.startsWith(TAKEN)) return undefined;
    if (!isRecord(below)) return positive(finite(below, 0) - finite(record(taken)[key], 0));
    const left = timeLeft(below as TimeTable, own(table, takenFrom(key)));
    return Object.keys(left).length > 0 ? left : undefined;
  });

/** What time is counted for. */
export interface Labels {
  tags: readonly string[];
  projectId: string;
}

export interface Filed extends Labels {
  seconds: number;
  /** Today, unless it is named. */
  day?: Day;
}

/**
 * What changes when things are filed elsewhere, each of them by its place: their time goes along. In few steps, as each writes
 * documents that have grown for years.
 */
export function refiled(before: readonly Filed[], after: readonly Filed[]): Filed[] {
  const changes = new Map<string, Filed>();
  const add = ({ seconds, ...where }: Filed) => {
    if (seconds === 0) return;
    const key = JSON.stringify(where);
    changes.set(key, { ...where, seconds: seconds + (changes.get(key)?.seconds ?? 0) });
  };
  for (const [at, from] of before.entries()) {
    add({ ...from, seconds: -from.seconds });
    add({ ...from, ...after[at], seconds: from.seconds });
  }
  return [...changes.values()].filter(({ seconds }) => seconds !== 0);
}

export interface TagTotal {
  tagId: string;
  seconds: number;
}

export interface ProjectTotal {
  projectId: string;
  seconds: number;
  tags: TagTotal[];
}

/** The outcome for a list that a page saved: the entries beyond the limit are left out. */
export interface SavedLibrary {
  written: number;
  dropped: number;
}
