import { type Day, dayOf } from '../../shared/days';
import { ENERGY_IDLE_PER_MIN } from '../../shared/progression/energy';
import { isNumber } from '../../shared/read';
import type { Settings } from '../settings';
import type { Instant } from './growth';

/**
 * The focus or break that runs now, here and on the user's other devices. Times are milliseconds since the epoch, null
 * while nothing runs.
 */
export interface Presence {
  /** The circumstances of an operation that begins now. */
  instant(): Instant;
  /** Since when a focus or break is open, paused or not. */
  noteSessionRunning(since: number | null): void;
  /** When the focus or break began that runs here, or has ended last. */
  lastSession(): number | null;
  /** Since when a focus is open; answers whether another one has ended with that. */
  noteFocusOpen(since: number | null): boolean;
  /** On which the open focus began; today without one. */
  focusDay(): Day;
  /** Takes the service's news of other devices, and of how fast energy returns. */
  noteServerEnergy(idlePerMin: unknown, busySince: unknown): void;
  /** The service's news was about another user, and so is a period that has ended. */
  forgetUser(): void;
}

export function createPresence({ settings }: { settings: Pick<Settings, 'readTz'> }): Presence {
  let session: number | null = null;
  let last: number | null = null;
  let focus: number | null = null;
  let elsewhere: number | null = null;
  let idlePerMin = ENERGY_IDLE_PER_MIN;
  return {
    instant() {
      const zone = settings.readTz();
      const now = Date.now();
      const today = dayOf(now, zone);
      const busy = [session, elsewhere].filter(isNumber);
      return {
        now,
        today,
        busySince: busy.length > 0 ? Math.min(...busy) : null,
        idlePerMin,
        overnight: focus !== null && dayOf(focus, zone) < today,
      };
    },
    noteSessionRunning(since) {
      session = since;
      last = since ?? last;
    },
    lastSession: () => last,
    noteFocusOpen(since) {
      const ended = focus !== null && focus !== since;
      focus = since;
      return ended;
    },
    focusDay: () => dayOf(focus ?? Date.now(), settings.readTz()),
    noteServerEnergy(rate, busySince) {
      if (isNumber(rate) && rate >= 0) idlePerMin = rate;
      elsewhere = isNumber(busySince) ? busySince : null;
    },
    forgetUser() {
      last = session;
      elsewhere = null;
      idlePerMin = ENERGY_IDLE_PER_MIN;
    },
  };
}
