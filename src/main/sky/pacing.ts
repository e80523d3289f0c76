import type { Day } from '../../shared/days';
import type { SkyStatus } from '../../shared/sky/sky';
import type { ShapeAnswer } from './service';

/** Keeps the program from asking for the shape of a day again too soon after the service had none. */
export interface Pacing {
  /** How the last question went, while it is too early for another. */
  waiting(date: Day): SkyStatus | undefined;
  note(date: Day, answer: ShapeAnswer): SkyStatus;
  /** For another user all begins anew. */
  clear(): void;
}

const RETRY_BASE_MS = 30_000;
const RETRY_MAX_MS = 600_000;
const UNAVAILABLE_RETRY_MS = 30 * 60_000;

interface Pause {
  at: number;
  /** Without an end where only a sign-in helps. */
  ms: number;
  /** Failures in a row that may pass by themselves. */
  fails: number;
  status: SkyStatus;
}

export function createPacing(): Pacing {
  const pauses = new Map<Day, Pause>();
  return {
    waiting(date) {
      const pause = pauses.get(date);
      if (!pause) return undefined;
      // A clock that was set back must not make it longer.
      const passed = Date.now() - pause.at;
      return passed >= 0 && passed < pause.ms ? pause.status : undefined;
    },
    note(date, { kind, reason, held }) {
      const waiting = held && this.waiting(date);
      if (waiting) return waiting;
      if (kind === 'ok') {
        pauses.delete(date);
        return { kind };
      }
      const lasting = kind === 'auth' || kind === 'unavailable';
      const fails = lasting ? 0 : (pauses.get(date)?.fails ?? 0) + 1;
      const passing = Math.min(RETRY_BASE_MS * 2 ** (fails - 1), RETRY_MAX_MS);
      const ms = kind === 'auth' ? Number.POSITIVE_INFINITY : lasting ? UNAVAILABLE_RETRY_MS : passing;
      const at = Date.now();
      const status = { kind, ...(reason && { reason }), ...(kind !== 'auth' && { retryAt: at + ms }) };
      pauses.set(date, { at, ms, fails, status });
      return status;
    },
    clear: () => pauses.clear(),
  };
}
