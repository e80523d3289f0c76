import { isNumber, type Json } from '../../shared/read';
import type { ServiceCall } from './contract';

/**
 * Writes the path of a call to the service. Ids, codes and tokens come from pages and from the service itself: each is
 * encoded and stays one segment, so that none leads to another address. One that can't be a segment fails as the service
 * answers for what it does not know.
 */
export function at({ raw }: TemplateStringsArray, ...named: unknown[]): string {
  return String.raw({ raw }, ...named.map(known));
}

/** The same with its method in front: ``to`POST /api/friends/${id}/accept` ``. */
export function to(strings: TemplateStringsArray, ...named: unknown[]): Pick<ServiceCall, 'path'> & { method: Method } {
  const [method, path] = at(strings, ...named).split(' ');
  return { method: method as Method, path: path ?? '' };
}

type Method = NonNullable<ServiceCall['method']>;

function known(value: unknown): string {
  const segment = segmentOf(value);
  if (segment === null) throw new Error('HTTP404::');
  return segment;
}

/** The value as a segment of a path; null when it can't be one. Dots are not encoded, and `..` would lead away. */
export function segmentOf(value: unknown): string | null {
  if (typeof value !== 'string' && !isNumber(value)) return null;
  try {
    const segment = encodeURIComponent(value);
    return ['', '.', '..'].includes(segment) ? null : segment;
  } catch {
    // Half of a character.
    return null;
  }
}

/** The fields that say something: none that is empty, zero or absent. */
export function queryOf(fields: Json): string {
  const given = Object.entries(fields).filter(([, value]) => Boolean(value));
  const query = new URLSearchParams(given.map(([name, value]) => [name, String(value)])).toString();
  // Not every reader takes a plus for a blank.
  return query.replaceAll('+', '%20');
}
