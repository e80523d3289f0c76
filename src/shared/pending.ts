import type { Day } from './days';

/**
 * The changes of this device that the service may not have yet. They outlive the program, so that a merge with another
 * device neither brings deleted records back nor loses an edit.
 */

/** Records whose deletion is remembered. */
export const PENDING_KINDS = ['tasks', 'chunks', 'tags', 'projects', 'templates'] as const;
export type PendingKind = (typeof PENDING_KINDS)[number];

export const EDIT_KINDS = ['tasks', 'templates', 'tags', 'projects', 'gallery', 'settings', 'ai', 'other'] as const;
export type EditKind = (typeof EDIT_KINDS)[number];

/** Kinds of which the edited value is kept too: it lies in no document of its own. */
export const VALUE_KINDS = ['settings', 'ai'] as const;
export type ValueKind = (typeof VALUE_KINDS)[number];

/** By record, day or setting, the number of its last edit. */
export type EditNumbers = Readonly<Record<string, number>>;
export type EditEntries = Readonly<Partial<Record<EditKind, EditNumbers>>>;
export type EditValues = Readonly<Partial<Record<ValueKind, Readonly<Record<string, unknown>>>>>;

/** The records, days or settings that one change has edited, by kind. */
export type EditMark = Readonly<Partial<Record<EditKind, readonly string[]>>>;

/**
 * An edit of a past task, or of one of its steps. Those of early versions have no id: then it holds for their whole day, as
 * every edit of the past did before.
 */
export const pastEdit = (day: Day, id: string | undefined): EditMark => (id ? { tasks: [id] } : { other: [day] });

/** A push that was sent, and the last edit that it covers. */
export interface SentPush {
  readonly id: string;
  readonly seq: number;
}

export interface SyncPending extends Readonly<Record<PendingKind, readonly string[]>> {
  readonly edits: {
    /** The highest number given to an edit. */
    readonly seq: number;
    readonly entries: EditEntries;
    readonly values?: EditValues;
    /** Edits up to this number have reached the service. */
    readonly cleared?: number;
  };
  /** Those of which it is not known whether they arrived, the newest last. */
  readonly pushes: readonly SentPush[];
}

export interface PendingChange {
  add?: Partial<Record<PendingKind, readonly string[]>>;
  remove?: Partial<Record<PendingKind, readonly string[]>>;
  edits?: { set?: EditEntries; values?: EditValues; seq?: number; clearUpTo?: number };
  pushes?: { add?: SentPush; remove?: readonly string[] };
}
