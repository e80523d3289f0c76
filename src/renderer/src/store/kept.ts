import { type Json, record } from '../../../shared/read';

/**
 * Small things that a page leaves for the next one on this device; windows share them. Where the browser keeps nothing, they
 * live as long as the page.
 */

/** What could not be written, or removed: null. */
const unwritten = new Map<string, string | null>();

export function readKept(key: string): string | null {
  const own = unwritten.get(key);
  if (own !== undefined) return own;
  try {
    return localStorage.getItem(key) || null;
  } catch {
    return null;
  }
}

/** Null for nothing. */
export function keep(key: string, text: string | null): void {
  try {
    if (text === null) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
    unwritten.delete(key);
  } catch {
    unwritten.set(key, text);
  }
}

/** What was kept as JSON; empty for anything but a record. */
export function readKeptRecord(key: string): Json {
  try {
    return record(JSON.parse(readKept(key) ?? ''));
  } catch {
    return {};
  }
}

/** Whether what earlier pages have kept can be read. Where it cannot, nobody knows what the user was asked before. */
export function canReadKept(): boolean {
  try {
    localStorage.getItem('');
    return true;
  } catch {
    return false;
  }
}
