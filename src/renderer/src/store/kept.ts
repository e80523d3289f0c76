import { type Json, record } from '../../../shared/read';

/**
 * Small things that a page leaves for the next one on this device; windows share them. Where the browser keeps nothing, they
 * live as long as the page.
 *
 * The browser writes its storage to the disk up to a minute late: after a power cut, or when the program was killed, it is
 * old. So the settings file has a copy, and a page that opens goes by the one that was changed last.
 */

const CHANGED_AT = 'tovrin.keptAt';
/** Values that change quickly are copied once. */
const COPY_MS = 250;

/** Texts that could not be written; null for one that could not be removed. */
const unwritten = new Map<string, string | null>();

function read(key: string): string | null {
  const own = unwritten.get(key);
  if (own !== undefined) return own;
  try {
    return localStorage.getItem(key) || null;
  } catch {
    return null;
  }
}

/** Keeps in the browser alone a text that can be had again: a large one, or a copy. Null for nothing. */
export function cache(key: string, text: string | null): void {
  try {
    if (text === null) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
    unwritten.delete(key);
  } catch {
    unwritten.set(key, text);
  }
}

/** The names of all that the browser has. */
export function cachedKeys(): string[] {
  try {
    return Object.keys(localStorage);
  } catch {
    return [];
  }
}

const changedAt = (): number => Number(read(CHANGED_AT));

let uncopied: Record<string, string | null> = {};
let isWaiting = false;
function copy(key: string, text: string | null): void {
  uncopied[key] = text;
  if (isWaiting) return;
  isWaiting = true;
  setTimeout(() => {
    isWaiting = false;
    copyNow();
  }, COPY_MS);
}

/** For what must hold even if the program is killed the next moment. */
export function copyNow(): void {
  const changed = uncopied;
  uncopied = {};
  // A page may outlive the core, and then has the browser.
  if (typeof window !== 'undefined') window.api?.kept.write(changed, changedAt());
}

let isCompared = false;
/** Goes before the first thing that the page reads or changes. */
function compare(): void {
  if (isCompared) return;
  isCompared = true;
  try {
    // Most pages find both alike, and ask for nothing.
    if (window.startup.keptAt === changedAt()) return;
    const { at, texts } = window.api.kept.read();
    const isOld = at > changedAt();
    for (const [key, text] of Object.entries(texts)) {
      const own = read(key);
      if (own === text) continue;
      if (isOld) cache(key, text);
      else copy(key, own);
    }
    if (isOld) cache(CHANGED_AT, String(at));
  } catch {
    // Without the core there is only the browser.
  }
}

export function readKept(key: string): string | null {
  compare();
  return read(key);
}

/** Null for nothing. */
export function keep(key: string, text: string | null): void {
  const next = text || null;
  if (readKept(key) === next) return;
  cache(key, next);
  cache(CHANGED_AT, String(Math.max(Date.now(), changedAt() + 1)));
  copy(key, next);
}

/** Reads a record that was kept as JSON; empty for anything else. */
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
