/*
 * Connects the logic of a place among strangers to the running page: its store, its clock and the
 * calls of `window.api`. The place reads and writes the store through small functions, and adding
 * time is built on the place's own `extend`, so both work on the same seat.
 */
import type { StoreApi } from 'zustand';
import type { Tovrin } from '../store/index';
import { keep, readKept } from '../store/kept';
import { isFocusEnding } from '../store/withWhom';
import { createAddTime } from './addTime';
import { createPlace } from './place';

interface Page {
  get: StoreApi<Tovrin>['getState'];
  set: StoreApi<Tovrin>['setState'];
  /** Under which the next page finds it. */
  key: string;
}

/** The place among strangers of the page with this store. */
export type HeldPlace = ReturnType<typeof holdPlace>;

export function holdPlace({ get, set, key }: Page) {
  const place = createPlace({
    calls: window.api.stranger,
    clock: {
      now: Date.now,
      every(ms, run) {
        const timer = setInterval(() => void run(), ms);
        return () => clearInterval(timer);
      },
      pause: (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
    },
    shown: {
      get: () => ({ ...get(), session: get().cofocus.session }),
      // The place sees the session flat, the store has it inside `cofocus`. Undefined leaves it
      // alone, while null clears it.
      set: ({ session, ...change }) =>
        set(({ cofocus }) => (session === undefined ? change : { ...change, cofocus: { ...cofocus, session } })),
    },
    kept: { read: () => readKept(key), write: (text) => keep(key, text) },
    timer: {
      isOpen: () => Boolean(get().timer?.kind),
      isFocusing: () => get().timer?.kind === 'focus' && get().timer?.isRunning === true,
      isEnding: () => isFocusEnding(get()),
      // Who had paused theirs when they sat down goes on once both sit.
      start: async (seconds, staysPaused) =>
        (await get().startSessionFocus(seconds)) && (staysPaused || (await window.api.timer.resume()).isRunning),
    },
    isGuest: () => !get().account?.signedIn,
  });
  // Made once per page, since it remembers the requests of the last minute itself.
  const addTime = createAddTime({
    now: Date.now,
    moveBlock: window.api.timer.extendFocus,
    extendSeat: place.extend,
  });
  return { ...place, addTime };
}
