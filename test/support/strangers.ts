/*
 * Builds one page around the real `createPlace`, with its surroundings replaced by objects that a
 * test can read or steer. Calls go to the device, the time is `Date.now`, and what is shown lives
 * in the local `state`. Repeated work is only noted in `asking`: nothing runs until a test takes
 * it from `due` and calls it. A second page that is given the same `kept` and `timer` goes on
 * where the first one stopped.
 */
import { vi } from 'vitest';
import { NO_COMPANY } from '../../src/renderer/src/store/company';
import { createPlace, type Shown } from '../../src/renderer/src/strangers/place';
import type { meetPeople } from './people';

/** The user's own timer, which goes on from one page to the next. */
const aTimer = () => ({ kind: null as 'focus' | null, begun: [] as number[], refused: false, ending: false });

/** A page that holds the place of somebody among strangers, on the clock of the test. */
export function holdPlaceOn(
  device: ReturnType<typeof meetPeople>,
  kept: { text: string | null } = { text: null },
  timer = aTimer(),
) {
  const asking = new Set<{ ms: number; at: number; run(): Promise<unknown> }>();
  let state: Shown = { ...NO_COMPANY, session: null, strangerLeft: null };
  let closed = false;
  /** A page that is gone hears no answer. */
  const unlessClosed = <T>(answer: T) => (closed ? new Promise<never>(() => {}) : answer);
  const call =
    (name: string) =>
    (...args: unknown[]) =>
      device.ask(`stranger.${name}`, ...args).then(unlessClosed, async (error) => {
        // A failure has to wait too: after `close` this await never ends, so the page hears of no
        // error either.
        throw await unlessClosed(error);
      });
  const place = createPlace({
    calls: {
      join: call('join'),
      poll: call('poll'),
      leaveQueue: call('leaveQueue'),
      sync: call('sync'),
      extend: call('extend'),
      replacement: call('replacement'),
      report: call('report'),
    },
    clock: {
      now: Date.now,
      every(ms, run) {
        const entry = { ms, at: Date.now() + ms, run };
        asking.add(entry);
        return () => asking.delete(entry);
      },
      pause: async (ms) => void vi.setSystemTime(Date.now() + ms),
    },
    shown: {
      get: () => state,
      set: (change) => {
        state = { ...state, ...change };
      },
    },
    kept: {
      read: () => kept.text,
      write: (text) => {
        kept.text = text;
      },
    },
    timer: {
      isOpen: () => timer.kind !== null,
      isFocusing: () => timer.kind === 'focus',
      isEnding: () => timer.ending,
      async start(seconds) {
        // A timer that already runs counts as started, even with `refused` set, and adds nothing
        // to `begun`.
        if (timer.kind) return true;
        if (timer.refused) return false;
        timer.kind = 'focus';
        timer.begun.push(seconds);
        return true;
      },
    },
    isGuest: () => device.connection.held.token === null,
  });
  return {
    ...place,
    timer,
    kept,
    get state() {
      return state;
    },
    sitWith(session: NonNullable<Shown['session']>) {
      state = { ...state, session };
    },
    /** The calls that the page makes by itself by now. */
    *due() {
      // A copy, since whoever takes a run may add or end entries before asking for the next.
      for (const entry of [...asking]) {
        if (Date.now() < entry.at) continue;
        // Counted from the planned time, not from now. An entry of 2000 ms planned for 2000 is
        // yielded once at 7000 and is then planned for 4000, so the next `due` yields it again.
        entry.at += entry.ms;
        yield entry.run;
      }
    },
    close() {
      closed = true;
      place.end();
    },
  };
}
