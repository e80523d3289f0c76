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

export const isNumber = (value: unknown): value is number => Number.isFinite(value);

export const finite = <D = number>(value: unknown, otherwise: D): number | D => (isNumber(value) ? value : otherwise);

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
export const texts = (value: unknown): string[] => list(value, (entry) => text(entry) || undefined);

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
