import type { Day } from '../days';
import { collapse, fold } from '../letters';
import { isColor } from '../pet/colorMath';
import { isRecord, type Json, text } from '../read';
import { DEFAULT_PROJECT_ID, LIBRARY_CAP, NON_TAG_ID, type Project, type Tag } from '../tags';
import type { Priority } from '../tasks';
import type { Template } from '../templates';

/**
 * The document in which projects, tags and recurring tasks leave the program and come back. It is read by two: the program,
 * and a chatbot that writes it. Rows name each other by name, since a chatbot knows no ids; `ref` is the id of a row that is
 * there already.
 */
export interface PlanDocument {
  /** The marker of a plan. */
  tovrin: { plan: typeof PLAN_VERSION };
  generatedAt: Day;
  projects: PlanEntry[];
  tags: PlanEntry[];
  recurring: PlanTask[];
  /** For the chatbot only: the past is never read back. */
  history?: PlanHistorySummary;
}

export interface PlanEntry {
  name: string;
  color?: string;
  archive?: true;
  ref: string;
}

export interface PlanTask {
  title: string;
  project?: string;
  tags?: string[];
  color?: string;
  minutes?: number;
  priority?: Priority;
  repeat?: PlanRepeat;
  periods?: PlanPeriod[];
  steps?: PlanStep[];
  archive?: true;
  ref: string;
}

export interface PlanStep {
  title: string;
  minutes?: number;
  tags?: string[];
}

export interface PlanPeriod {
  from?: Day;
  to?: Day;
  repeat?: PlanRepeat;
  minutes?: number;
  priority?: Priority;
}

/** `at` holds times of day; the task comes once for each. */
export type PlanRepeat = (
  | { every: 'day' }
  | { every: 'days'; n: number }
  | { every: 'week'; weekdays: string[] }
  | { every: 'month'; day: number }
) & { at?: string[] };

/** The last months in figures. Each list is there only when it holds something. */
export interface PlanHistorySummary {
  from: Day;
  to: Day;
  days?: { date: Day; focusMinutes: number; done: number }[];
  projects?: { name: string; minutes: number }[];
  tags?: { name: string; minutes: number }[];
  recurring?: { title: string; scheduled: number; done: number }[];
}

/** The user's rows of all three kinds, in the user's order. */
export interface PlanLibrary {
  readonly projects: readonly Project[];
  readonly tags: readonly Tag[];
  readonly templates: readonly Template[];
}

export const PLAN_VERSION = 1;
export const PLAN_NAME_MAX = 40;
export const PLAN_TITLE_MAX = 200;
export const PLAN_MINUTES = { min: 1, max: 90 } as const;
export const PLAN_EVERY_N = { min: 2, max: 60 } as const;
export const PLAN_MONTH_DAY = { min: 1, max: 31 } as const;
export const PLAN_LIBRARY_CAP = LIBRARY_CAP;
/** Of a file, and of a pasted text. */
export const PLAN_FILE_MAX_BYTES = 1_048_576;

/** They mean something of their own, so no new row takes one. */
export const PLAN_RESERVED_IDS: readonly string[] = [DEFAULT_PROJECT_ID, NON_TAG_ID, '_total'];

/** In the order of their numbers. */
export const PLAN_WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
export const PLAN_WEEKDAY_LIST = 'mon, tue, wed, thu, fri, sat, sun';

export const isPriority = (value: unknown): value is Priority =>
  value === 'low' || value === 'medium' || value === 'high';

export const isWithin = (value: unknown, { min, max }: { min: number; max: number }): value is number =>
  Number.isInteger(value) && (value as number) >= min && (value as number) <= max;

/** Days compare as text; both ends belong to a period, and one that is not given is open. */
export const periodsOverlap = (one: { from?: Day; to?: Day }, other: { from?: Day; to?: Day }): boolean =>
  !(one.from && other.to && one.from > other.to) && !(other.from && one.to && other.from > one.to);

/** Whether rows have changed, come or gone. Their order says nothing. */
export function rowsMoved(was: readonly { id: string }[], now: readonly { id: string }[]): boolean {
  if (was === now) return false;
  const there = new Map(now.map((row) => [row.id, row]));
  return was.length !== now.length || was.some((row) => !there.has(row.id) || !same(row, there.get(row.id)));
}

const isNothing = (value: unknown): boolean => value === undefined || (Array.isArray(value) && value.length === 0);

/**
 * Whether two rows, or two fields of them, say the same: colours in either case are equal, an empty list is none, and the
 * order of keys means nothing.
 */
export function same(one: unknown, other: unknown): boolean {
  if (one === other || (isNothing(one) && isNothing(other))) return true;
  if (isColor(one) && isColor(other)) return one.toLowerCase() === other.toLowerCase();
  if (Array.isArray(one) && Array.isArray(other)) {
    return one.length === other.length && one.every((entry, at) => same(entry, other[at]));
  }
  if (!isRecord(one) || !isRecord(other)) return false;
  return Object.keys({ ...one, ...other }).every((key) => same(one[key], other[key]));
}

/** The kinds of rows, in the order in which they are read, written and shown. */
export const PREVIEW_TABS = ['projects', 'tags', 'recurring'] as const;
export type PlanKind = (typeof PREVIEW_TABS)[number];

export interface PlanRows {
  projects: Project;
  tags: Tag;
  recurring: Template;
}

export const libraryRows = <Kind extends PlanKind>(library: PlanLibrary, kind: Kind): readonly PlanRows[Kind][] =>
  (kind === 'recurring' ? library.templates : library[kind as 'projects' | 'tags']) as readonly PlanRows[Kind][];

/**
 * The rows of a document that may hold anything. A value that is no row keeps its place, so that places still match.
 */
export const docRows = (value: unknown): Json[] =>
  Array.isArray(value) ? value.map((row) => (isRecord(row) ? row : {})) : [];

export const docName = ({ name }: Json): string => collapse(text(name));
export const docTitle = ({ title }: Json): string => text(title).trim();
export const docRef = ({ ref }: Json): string | undefined => text(ref).trim() || undefined;

/** A task without a project is in the default one. */
export const normProjectId = (id: string | undefined): string | undefined =>
  id === DEFAULT_PROJECT_ID ? undefined : id;

const NORMAL: { [Kind in PlanKind]: (row: PlanRows[Kind]) => unknown } = {
  projects: ({ name, color, archived }) => ({ name: fold(name), color, archived: archived || undefined }),
  tags: ({ name, color }) => ({ name: fold(name), color }),
  recurring: ({ title, chunks, projectId, archived, minutes, recurrence, tags, priority, color, periods }) => ({
    ...{ minutes, recurrence, tags, priority, color, periods },
    title: fold(title),
    steps: chunks.map((step) => ({ title: step.title.trim(), minutes: step.minutes, tags: step.tags })),
    project: normProjectId(projectId),
    archived: archived || undefined,
  }),
};

/** Whether an import would see no difference. */
export const sameRow = <Kind extends PlanKind>(kind: Kind, one: PlanRows[Kind], other: PlanRows[Kind]): boolean =>
  one === other || same(NORMAL[kind](one), NORMAL[kind](other));

export const labelOf = (row: PlanRows[PlanKind]): string => ('title' in row ? row.title : row.name);

/** Rows by their names or titles. Titles may repeat: one leads to its rows in turn. */
export function byLabel(rows: readonly PlanRows[PlanKind][]) {
  const ids = new Map<string, string[]>();
  for (const row of rows.toReversed()) {
    const alike = ids.get(fold(labelOf(row)));
    if (alike) alike.push(row.id);
    else ids.set(fold(labelOf(row)), [row.id]);
  }
  return {
    /** The first that is not taken. */
    next(label: string, taken: ReadonlySet<string>): string | undefined {
      const left = ids.get(fold(label)) ?? [];
      while (left.length > 0 && taken.has(left.at(-1) as string)) left.pop();
      return left.at(-1);
    },
  };
}
