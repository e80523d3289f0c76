import { inject, vi } from 'vitest';

declare module 'vitest' {
  interface ProvidedContext {
    /** How long a test waits for what must happen, in milliseconds; `vitest.config.ts` says it. */
    patience: number;
  }
}

/** Vitest has no setting for these two: by themselves they give up after a second, which a busy machine needs. */
const { waitFor, waitUntil } = vi;
const patiently = (options: Parameters<typeof waitFor>[1]) =>
  typeof options === 'number' ? options : { timeout: inject('patience'), ...options };
vi.waitFor = (callback, options) => waitFor(callback, patiently(options));
vi.waitUntil = (callback, options) => waitUntil(callback, patiently(options));
