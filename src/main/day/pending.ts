import {
  EDIT_KINDS,
  type EditEntries,
  type EditKind,
  type EditValues,
  PENDING_KINDS,
  type PendingChange,
  type PendingKind,
  type SentPush,
  type SyncPending,
  VALUE_KINDS,
  type ValueKind,
} from '../../shared/pending';
import { list, own, record, text, texts } from '../../shared/read';

const MAX_PER_KIND = 5000;
const MAX_PUSHES = 50;

/** The ids of a list, each once. */
export const cleanIds = (value: unknown): string[] => [...new Set(texts(value))];

/** The number of an edit; 0 for anything else. */
const cleanSeq = (value: unknown): number => (Number.isSafeInteger(value) && (value as number) > 0 ? Number(value) : 0);

const cleanPushes = (value: unknown): SentPush[] =>
  list(value, (push) => {
    const { id, seq } = record(push);
    return text(id) && cleanSeq(seq) ? { id: text(id), seq: cleanSeq(seq) } : undefined;
  });

/** The edits of one kind while they are changed. Keys come from pages, so they are only ever keys of a `Map`. */
interface Edits {
  numbers: Map<string, number>;
  values: Map<string, unknown>;
}

const isValueKind = (kind: EditKind): kind is ValueKind => VALUE_KINDS.some((known) => known === kind);

const numbersOf = (entries: unknown, kind: EditKind): [string, number][] =>
  Object.entries(record(own(record(entries), kind))).flatMap(([key, value]) => {
    const seq = cleanSeq(value);
    return key && seq ? [[key, seq] as [string, number]] : [];
  });

const valuesOf = (values: unknown, kind: EditKind): Map<string, unknown> =>
  new Map(isValueKind(kind) ? Object.entries(record(own(record(values), kind))) : []);

/** The edits without those that lack a number, and without the oldest above the limit. */
function keep(kinds: ReadonlyMap<EditKind, Edits>): { entries: EditEntries; values?: EditValues } {
  const entries: [EditKind, EditEntries[EditKind]][] = [];
  const kept: [EditKind, Record<string, unknown>][] = [];
  for (const [kind, { numbers, values }] of kinds) {
    const surplus = numbers.size - MAX_PER_KIND;
    if (surplus > 0) {
      const oldestFirst = [...numbers].sort(([, one], [, other]) => one - other);
      for (const [key] of oldestFirst.slice(0, surplus)) numbers.delete(key);
    }
    if (numbers.size > 0) entries.push([kind, Object.fromEntries(numbers)]);
    const known = [...values].filter(([key, value]) => numbers.has(key) && value !== undefined);
    if (known.length > 0) kept.push([kind, Object.fromEntries(known)]);
  }
  const all = { entries: Object.fromEntries(entries) as EditEntries };
  return kept.length > 0 ? { ...all, values: Object.fromEntries(kept) as EditValues } : all;
}

const deletes = (idsOf: (kind: PendingKind) => string[]): Record<PendingKind, string[]> =>
  Object.fromEntries(PENDING_KINDS.map((kind) => [kind, idsOf(kind).slice(-MAX_PER_KIND)])) as Record<
    PendingKind,
    string[]
  >;

/** Makes a sound ledger of whatever the file held. */
export function cleanPending(stored: unknown): SyncPending {
  const { unsentEdit, ...raw } = record(stored);
  const { seq: storedSeq, entries, values, cleared: storedCleared } = record(raw.edits);
  const cleared = cleanSeq(storedCleared);
  let seq = Math.max(cleanSeq(storedSeq), cleared);
  const kinds = new Map<EditKind, Edits>();
  for (const kind of EDIT_KINDS) {
    const numbers = new Map(numbersOf(entries, kind));
    for (const number of numbers.values()) seq = Math.max(seq, number);
    kinds.set(kind, { numbers, values: valuesOf(values, kind) });
  }
  // An earlier version only remembered that there was something to send.
  if (unsentEdit === true && [...kinds.values()].every(({ numbers }) => numbers.size === 0)) {
    seq = Math.max(seq, 1);
    kinds.get('other')?.numbers.set('legacy', seq);
  }
  return {
    ...raw,
    ...deletes((kind) => cleanIds(raw[kind])),
    edits: { seq, ...keep(kinds), ...(cleared > 0 ? { cleared } : {}) },
    pushes: cleanPushes(raw.pushes).slice(-MAX_PUSHES),
  };
}

/** The ledger after a change; unsound parts of the change are left out. */
export function applyPendingChange(current: SyncPending, change: PendingChange): SyncPending {
  const { add, remove, edits, pushes } = change as { [K in keyof PendingChange]: unknown };
  const { set, values, seq: told, clearUpTo: upTo } = record(edits);
  const clearUpTo = cleanSeq(upTo);
  const cleared = Math.max(current.edits.cleared ?? 0, clearUpTo);
  let seq = Math.max(current.edits.seq, cleanSeq(told), clearUpTo);

  const kinds = new Map<EditKind, Edits>();
  for (const kind of EDIT_KINDS) {
    const numbers = new Map(numbersOf(current.edits.entries, kind));
    const kept = valuesOf(current.edits.values, kind);
    const edited = valuesOf(values, kind);
    for (const [key, number] of numbersOf(set, kind)) {
      seq = Math.max(seq, number);
      if (number < (numbers.get(key) ?? 0)) continue;
      numbers.set(key, number);
      kept.set(key, edited.get(key));
    }
    for (const [key, number] of numbers) if (number <= clearUpTo) numbers.delete(key);
    kinds.set(kind, { numbers, values: kept });
  }

  const [push] = cleanPushes([record(pushes).add]);
  const gone = new Set(cleanIds(record(pushes).remove));
  const sent = current.pushes.filter(({ id, seq }) => seq > clearUpTo && id !== push?.id);
  if (push) sent.push(push);

  return {
    ...current,
    ...deletes((kind) => {
      const removed = new Set(cleanIds(record(remove)[kind]));
      return [...new Set([...current[kind], ...cleanIds(record(add)[kind])])].filter((id) => !removed.has(id));
    }),
    edits: { seq, ...keep(kinds), ...(cleared > 0 ? { cleared } : {}) },
    pushes: sent.filter(({ id }) => !gone.has(id)).slice(-MAX_PUSHES),
  };
}
