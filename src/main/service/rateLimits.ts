import type { Bucket } from './contract';

/** Keeps the program quiet for a while after the service answered "too many requests", each bucket by itself. */
export interface RateLimits {
  rateBlocked(bucket?: Bucket): boolean;
  /** Starts or lengthens a cool-down by what the answer's headers say; it is never shortened. */
  noteRateLimited(headers: Headers, bucket?: Bucket): void;
  /** Notes the path of a request about to be sent, for the warning that a limit writes. */
  trackRequest(path: string): void;
  /** The requests of the last minute by path, the most frequent first. */
  recentBreakdown(): string;
}

const DEFAULT_COOLDOWN_MS = 8_000;
const MAX_COOLDOWN_MS = 60_000;
const REMEMBER_MS = 60_000;

export function createRateLimits(): RateLimits {
  /** On the clock that nobody can set back. */
  const blockedUntil: Record<Bucket, number> = { api: 0, 'constellation-guest': 0 };
  const recent: { path: string; at: number }[] = [];

  function forgetOld(): void {
    while (recent[0] && performance.now() - recent[0].at > REMEMBER_MS) recent.shift();
  }

  function recentBreakdown(): string {
    forgetOld();
    const counts = new Map<string, number>();
    for (const { path } of recent) counts.set(path, (counts.get(path) ?? 0) + 1);
    const rows = [...counts].sort(([, one], [, other]) => other - one).map(([path, count]) => `${count}× ${path}`);
    return rows.join('   ') || '(none tracked)';
  }

  return {
    rateBlocked: (bucket = 'api') => performance.now() < blockedUntil[bucket],
    noteRateLimited(headers, bucket = 'api') {
      const seconds = Number(headers.get('retry-after'));
      const wait = seconds > 0 ? Math.min(seconds * 1_000, MAX_COOLDOWN_MS) : DEFAULT_COOLDOWN_MS;
      blockedUntil[bucket] = Math.max(blockedUntil[bucket], performance.now() + wait);
      const cap = [
        `limit=${headers.get('x-ratelimit-limit') ?? '?'}`,
        `remaining=${headers.get('x-ratelimit-remaining') ?? '?'}`,
        `retryAfter=${seconds > 0 ? seconds : '?'}s`,
      ].join(' ');
      console.warn(
        `[rate-limit] 429 hit (${bucket}) — server cap: ${cap}\nclient requests in the last 60s:\n${recentBreakdown()}`,
      );
    },
    trackRequest(path) {
      recent.push({ path: path.replace(/\?.*/s, '').replace(/\/\d+/g, '/:id'), at: performance.now() });
      forgetOld();
    },
    recentBreakdown,
  };
}
