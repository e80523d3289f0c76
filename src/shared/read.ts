/**
 * Readers for values that come from pages, files and the service. Each answers something of the wanted kind, whatever
 * it is given, and looks only at a record's own keys.
 */

export type Json = Record<string, unknown>;

export const isRecord = (value: unknown): value is Json =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const record = (value: unknown): Json => (isRecord(value) ? value : {});

export const own = <T>(map: Readonly<Record<string, T>>, key: string): T | undefined =>
  Object.hasOwn(map, key) ? map[key] : undefined;

export const text = (value: unknown, otherwise = ''): string => (typeof value === 'string' ? value : otherwise);

export const string = (value: unknown): string | undefined => (typeof value === 'string' ? value : undefined);

/** No longer than this, and never with half of a character: nobody reads JSON that holds one. */
export const cut = (whole: string, max: number): string => whole.slice(0, max).replace(/\p{Surrogate}/gu, '');

/** A text that says something. */
export const word = (value: unknown): string | undefined => text(value) || undefined;

export const flag = (value: unknown): boolean | undefined => (typeof value === 'boolean' ? value : undefined);

export const isNumber = (value: unknown): value is number => Number.isFinite(value);

export const finite = <D = number>(value: unknown, otherwise: D): number | D => (isNumber(value) ? value : otherwise);

export const number = (value: unknown): number | undefined => finite(value, undefined);

/** Names a record of the service, as it came from there. */
export type Id = number | string;

export const readId = (value: unknown): Id | undefined => word(value) ?? number(value);

export const positive = (value: unknown): number | undefined => (isNumber(value) && value > 0 ? value : undefined);

/** Of people, minutes or days: 0 where none is told. */
export const count = (value: unknown): number => Math.max(0, finite(value, 0));

/** A number, or the one that a text spells; NaN for anything else. */
export const numeric = (value: unknown): number =>
  typeof value === 'number' || typeof value === 'string' ? Number(value) : Number.NaN;

export const clamp = (value: number, low: number, high: number): number => Math.min(high, Math.max(low, value));

/** Rounded to a whole number and held between the bounds; `otherwise` when it is no finite number. */
export const whole = (value: unknown, low: number, high: number, otherwise: number): number =>
  isNumber(value) ? clamp(Math.round(value), low, high) : otherwise;

/** Each entry as `clean` answers it, without those that it answers `undefined` for. */
export function list<T>(value: unknown, clean: (entry: unknown) => T | undefined): T[] {
  if (!Array.isArray(value)) return [];
  return value.map(clean).filter((entry): entry is Awaited<T> & T => entry !== undefined);
}

/** The texts of a list that say something. */
export const texts = (value: unknown): string[] => list(value, word);

/** How each field of a record is read. */
export type Fields<T> = { [Name in keyof T]-?: (value: unknown) => T[Name] };

/** Asks for each field of a record, also for one that may be undefined: who adds a field is told of every copy. */
export type Each<T> = { [Name in keyof Required<T>]: T[Name] };

/** The record itself while it is sound: lists are long, and nearly always sound. */
export function mend<T>(stored: Json, fields: Fields<T>): T {
  let sound = stored;
  for (const name in fields) {
    const value = fields[name](stored[name]);
    if (value === stored[name]) continue;
    if (sound === stored) sound = { ...stored };
    if (value === undefined) delete sound[name];
    else sound[name] = value;
  }
  return sound as T;
}

/** A list whose entries read so; the list itself while it is sound. */
export const listOf =
  <T>(read: (entry: unknown) => T | undefined) =>
  (value: unknown): T[] => {
    const entries = list(value, read);
    const isSound =
      Array.isArray(value) && value.length === entries.length && value.every((e, at) => e === entries[at]);
    return isSound ? value : entries;
  };

/** A map whose keys may be anything, `__proto__` too: they are only ever keys. */
export function map<T>(value: unknown, clean: (entry: unknown, key: string) => T | undefined): Record<string, T> {
  // In a copy every key is the record's own already, so that none that is set can reach a prototype.
  const cleaned: Record<string, unknown> = { ...record(value) };
  for (const key of Object.keys(cleaned)) {
    const entry = clean(cleaned[key], key);
    if (entry === undefined) delete cleaned[key];
    else cleaned[key] = entry;
  }
  return cleaned as Record<string, T>;
}
