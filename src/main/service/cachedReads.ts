import { own, record } from '../../shared/read';
import type { OpenDocument } from '../storage/document';
import type { DataScope } from '../storage/scope';
import type { RateLimits } from './rateLimits';

/** Lists whose last answer is kept on the disk, for a start without the service. */
export type KeptRead = 'friends' | 'groups' | 'cheers' | 'notifications';

/**
 * Reads of the service that many screens ask for: one request at a time for each key, remembered for a while, and the last
 * answer in place of none. Keys are words like `friends` or, where there are many, `skies:12`.
 */
export interface CachedReads {
  cachedRead<T>(key: string, ttlMs: number, read: () => Promise<T>, kept?: KeptRead): Promise<T>;
  /**
   * Forgets these reads, and those under way: they answer their callers, and are not remembered. A key that ends with a
   * colon stands for all that begin with it.
   */
  invalidateCache(keys: readonly string[]): void;
  /** At sign-out, while the user's documents are still in use. */
  clearCache(): void;
}

interface Parts {
  open: OpenDocument;
  scope: Pick<DataScope, 'onScopeChange'>;
  rateLimits: Pick<RateLimits, 'rateBlocked'>;
  /** Else the lists of somebody who has just signed in would lie with the documents of the user before. */
  ownsDocuments(): boolean;
}

export function createCachedReads({ open, scope, rateLimits, ownsDocuments }: Parts): CachedReads {
  const document = open({ file: 'social-cache.json', scoped: true, empty: () => ({}), clean: record });
  const fresh = new Map<string, { value: unknown; at: number }>();
  /** A read that is no longer here when it ends was overtaken: by an invalidation, a sign-out or another user. */
  const underWay = new Map<string, Promise<unknown>>();
  let users = 0;

  function forgetAll(): void {
    users += 1;
    fresh.clear();
    underWay.clear();
  }
  scope.onScopeChange(forgetAll);

  const isFresh = (at: number, ttlMs: number): boolean => {
    const age = Date.now() - at;
    return age >= 0 && age < ttlMs;
  };

  /** The last answer, however old. */
  function lastAnswer(key: string, kept?: KeptRead): { value: unknown } | null {
    const stale = fresh.get(key);
    if (stale) return stale;
    const value = kept && ownsDocuments() && own(document.read(), kept);
    return value ? { value } : null;
  }

  function remember(key: string, value: unknown, kept?: KeptRead): void {
    fresh.set(key, { value, at: Date.now() });
    if (kept && ownsDocuments()) document.change((lists) => ({ ...lists, [kept]: value }));
  }

  function start<T>(key: string, read: () => Promise<T>, kept?: KeptRead): Promise<T> {
    const user = users;
    const reading: Promise<T> = read()
      .then(
        (value) => {
          if (underWay.get(key) === reading) remember(key, value, kept);
          return value;
        },
        (error: unknown) => {
          const last = isRefusal(error) || user !== users ? null : lastAnswer(key, kept);
          if (!last) throw error;
          return last.value as T;
        },
      )
      .finally(() => {
        if (underWay.get(key) === reading) underWay.delete(key);
      });
    underWay.set(key, reading);
    return reading;
  }

  return {
    async cachedRead<T>(key: string, ttlMs: number, read: () => Promise<T>, kept?: KeptRead): Promise<T> {
      const known = fresh.get(key);
      if (known && isFresh(known.at, ttlMs)) return known.value as T;
      const reading = underWay.get(key);
      if (reading) return reading as Promise<T>;
      const last = rateLimits.rateBlocked() ? lastAnswer(key, kept) : null;
      return last ? (last.value as T) : start(key, read, kept);
    },
    invalidateCache(keys) {
      const forget = (key: string) => {
        fresh.delete(key);
        underWay.delete(key);
      };
      for (const key of keys) {
        if (!key.endsWith(':')) forget(key);
        else for (const each of [...fresh.keys(), ...underWay.keys()]) if (each.startsWith(key)) forget(each);
      }
    },
    clearCache() {
      forgetAll();
      document.remove();
    },
  };
}

/** An answer of the service, or nobody signed in: neither may be hidden behind an older answer. */
const isRefusal = (error: unknown): boolean =>
  error instanceof Error && /^(HTTP\d{3}::|I18N::error\.signIn)/.test(error.message);
