import {
  EDIT_KINDS,
  type EditEntries,
  type EditKind,
  type EditMark,
  type EditValues,
  type SyncPending,
  VALUE_KINDS,
  type ValueKind,
} from '../../../shared/pending';
import { own } from '../../../shared/read';

/** The edits that the core's ledger is told of. */
export interface WrittenEdits {
  set: EditEntries;
  values: EditValues;
}

/** Stands among the records of a list for their order. */
export const ORDER_KEY = '@order';
/** Says only that something is to be sent. */
export const PUSH_KEY = 'push';

const isValueKind = (kind: EditKind): kind is ValueKind => (VALUE_KINDS as readonly EditKind[]).includes(kind);

export const markIsEmpty = (mark: EditMark): boolean => EDIT_KINDS.every((kind) => !mark[kind]?.length);

interface Entry {
  seq: number;
  /** The value of a setting, where that is known. */
  value?: unknown;
}

/**
 * The edits that the service may not have yet, as the page knows them; the core's ledger keeps the same for the next start.
 * Every change takes a number, so that it can be said which of them a push has covered.
 */
export class EditLedger {
  #seq = 0;
  #absorbed = false;
  #kinds = new Map<EditKind, Map<string, Entry>>();

  /** The number of the last edit. */
  get seq(): number {
    return this.#seq;
  }
  /** Whether the edits of earlier runs are in it. */
  get absorbed(): boolean {
    return this.#absorbed;
  }

  #of(kind: EditKind): Map<string, Entry> {
    const known = this.#kinds.get(kind) ?? new Map<string, Entry>();
    this.#kinds.set(kind, known);
    return known;
  }

  /** Null when nothing was edited. */
  record(mark: EditMark, values: EditValues = {}): WrittenEdits | null {
    if (markIsEmpty(mark)) return null;
    this.#seq += 1;
    const recorded: [EditKind, string][] = [];
    for (const kind of EDIT_KINDS) {
      for (const key of mark[kind] ?? []) {
        // Without its value, a merge takes the service's, and never an older one from here.
        const value = isValueKind(kind) ? own(own(values, kind) ?? {}, key) : undefined;
        this.#of(kind).set(key, { seq: this.#seq, value });
        recorded.push([kind, key]);
      }
    }
    return this.#written(recorded);
  }

  #written(keys: readonly [EditKind, string][]): WrittenEdits | null {
    if (keys.length === 0) return null;
    const set: Partial<Record<EditKind, Record<string, number>>> = {};
    const values: Partial<Record<ValueKind, Record<string, unknown>>> = {};
    for (const [kind, key] of keys) {
      const entry = this.#kinds.get(kind)?.get(key);
      if (!entry) continue;
      set[kind] = { ...set[kind], [key]: entry.seq };
      if (isValueKind(kind) && entry.value !== undefined) values[kind] = { ...values[kind], [key]: entry.value };
    }
    return { set, values };
  }

  /** 0 for what has not been edited. */
  seqOf(kind: EditKind, key: string): number {
    return this.#kinds.get(kind)?.get(key)?.seq ?? 0;
  }
  has(kind: EditKind, key: string): boolean {
    return this.seqOf(kind, key) > 0;
  }
  /** The value of the last edit, in a box: it may be anything. */
  valueOf(kind: ValueKind, key: string): { value: unknown } | undefined {
    const value = this.#kinds.get(kind)?.get(key)?.value;
    return value === undefined ? undefined : { value };
  }
  isEmpty(): boolean {
    return [...this.#kinds.values()].every((entries) => entries.size === 0);
  }

  /** False when there was nothing to clear. */
  clearUpTo(seq: number): boolean {
    let cleared = false;
    for (const entries of this.#kinds.values()) {
      for (const [key, entry] of entries) if (entry.seq <= seq) cleared = entries.delete(key);
    }
    return cleared;
  }

  /** Takes in what earlier runs have left, and answers what the core does not know of the result. */
  absorb(saved: SyncPending['edits']): WrittenEdits | null {
    const moved: [EditKind, string][] = [];
    const stored = EDIT_KINDS.flatMap((kind) =>
      Object.entries(own(saved.entries, kind) ?? {}).map(([key, seq]) => ({ kind, key, seq })),
    );
    const top = Math.max(saved.seq, ...stored.map(({ seq }) => seq));
    if (!this.#absorbed) {
      // The edits of this run are newer than any on the disk: an answer to an old push must not clear them.
      this.#seq += top;
      for (const [kind, entries] of this.#kinds) {
        for (const [key, entry] of entries) {
          entry.seq += top;
          moved.push([kind, key]);
        }
      }
    }
    this.#absorbed = true;
    this.#seq = Math.max(this.#seq, top);
    for (const { kind, key, seq } of stored) {
      if (seq <= this.seqOf(kind, key)) continue;
      const value = isValueKind(kind) ? own(saved.values?.[kind] ?? {}, key) : undefined;
      this.#of(kind).set(key, { seq, value });
    }
    return this.#written(moved);
  }

  reset(): void {
    this.#seq = 0;
    this.#absorbed = false;
    this.#kinds.clear();
  }
}

/** The part that a merge needs: whether a record or a setting has an edit that the service lacks. */
export type Unsent = Pick<EditLedger, 'has' | 'valueOf'>;
