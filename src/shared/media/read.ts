import { isNumber, isRecord, type Json, list, text } from '../read';

/** The core's answer for something that the service has; `status` is 0 without an answer, 502 for nonsense. */
export type Answered<T> = ({ ok: true } & T) | Failed;

export interface Failed {
  ok: false;
  status: number;
}

/** A catalogue; `cached` tells why it is the one that was kept last. */
export type CatalogueAnswer<T> = Answered<{ data: T; cached?: 'offline' | 'unavailable' }>;

/** As the service names a category. */
export type CategoryId = number | string;

export interface Category {
  id: CategoryId;
  name: string;
  description?: string;
}

export const isFileId = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) > 0;

export const categoryId = (value: unknown): CategoryId | undefined =>
  isNumber(value) || (typeof value === 'string' && value !== '') ? value : undefined;

/** Each record that `read` knows, the first of every id. */
export function records<T extends { id: unknown }>(value: unknown, read: (entry: Json) => T | undefined): T[] {
  const known = new Set<unknown>();
  return list(value, (entry) => {
    const found = isRecord(entry) ? read(entry) : undefined;
    if (!found || known.has(found.id)) return undefined;
    known.add(found.id);
    return found;
  });
}

export const categories = (value: unknown): Category[] =>
  records(value, (entry) => {
    const id = categoryId(entry.id);
    if (id === undefined) return undefined;
    const description = text(entry.description);
    return { id, name: text(entry.name), ...(description && { description }) };
  });

/** An address that a page may load a picture from, also between double quotes in its styles. */
export function pictureAddress(value: unknown): string | undefined {
  const address = text(value);
  const isSafe = /^(https:\/\/|data:image\/)[^"\\<>\s]+$/i.test(address) && URL.canParse(address);
  return isSafe ? address : undefined;
}
