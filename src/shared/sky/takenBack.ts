import { text } from '../read';

/**
 * Moments that were taken back, so that no other device brings them again. Each is told as its id, "@" and the time in
 * milliseconds: a moment that is logged under that id later counts anew.
 */
export type TakenBack = ReadonlyMap<string, number>;

export const takenBackEntry = (id: string, at: number): string => `${id}@${Math.ceil(at)}`;

function read(entry: unknown): { id: string; at: number } | undefined {
  const [, id, digits] = /^(.+)@(\d+)$/s.exec(text(entry)) ?? [];
  const at = Number(digits);
  return id !== undefined && Number.isSafeInteger(at) ? { id, at } : undefined;
}

export const isTakenBackEntry = (entry: unknown): entry is string => read(entry) !== undefined;

export function readTakenBack(entries: readonly unknown[]): TakenBack {
  const latest = new Map<string, number>();
  for (const entry of entries) {
    const { id, at } = read(entry) ?? { id: '', at: -1 };
    if (at > (latest.get(id) ?? -1)) latest.set(id, at);
  }
  return latest;
}

export const isTakenBack = (takenBack: TakenBack, { id, ts }: { readonly id: string; readonly ts: number }): boolean =>
  ts <= (takenBack.get(id) ?? Number.NEGATIVE_INFINITY);

const MOST_REMEMBERED = 5000;

/**
 * Those that devices remember, in their order. The service gathers more: which are left out follows from the entries alone,
 * so that all devices agree.
 */
export function remembered(entries: readonly string[]): readonly string[] {
  if (entries.length <= MOST_REMEMBERED) return entries;
  const dated = entries.map((entry) => ({ entry, at: read(entry)?.at ?? -1 }));
  dated.sort((one, other) => one.at - other.at || (one.entry < other.entry ? -1 : 1));
  const newest = new Set(dated.slice(-MOST_REMEMBERED).map(({ entry }) => entry));
  return entries.filter((entry) => newest.has(entry));
}
