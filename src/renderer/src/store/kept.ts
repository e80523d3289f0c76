/**
 * Small things that a page leaves for the next one on this device; windows share them. Where the browser keeps nothing, they
 * live as long as the page.
 */

export function readKept(key: string): string | null {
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
  } catch {
    // The next page does without.
  }
}
