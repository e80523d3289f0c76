import { today } from '../../../shared/days';
import type { Slice } from './slice';
import { expectsSync } from './sync';

/** Until the page has today's list, it says so instead of showing yesterday's, or none. */
export interface TodayGate {
  todayLoading: boolean;
  /**
   * Begins to wait for today's list: for its day and, when the account is synced, for what its other devices have of it. The
   * function that it answers ends the second; call it when the service has been asked, whatever came of it.
   */
  beginTodayLoad(): () => void;
  /** The same function for the waiting that goes on, if any does. */
  joinTodayLoad(): () => void;
  /** Ends the waiting if today's list is there. */
  markTodayLoaded(): void;
}

/** Then the list is shown as it is. */
const PATIENCE_MS = 20_000;

export const todayGate: Slice<TodayGate> = (set, get) => {
  let load = { isPulled: false };
  const endOf = (own: typeof load) => () => {
    own.isPulled = true;
    get().markTodayLoaded();
  };
  let patience: ReturnType<typeof setTimeout> | undefined;

  function isReady(): boolean {
    const { currentDay, tz } = get();
    return currentDay !== null && currentDay >= today(tz) && (load.isPulled || !expectsSync(get()));
  }

  return {
    todayLoading: true,
    beginTodayLoad() {
      const own = { isPulled: false };
      load = own;
      set({ todayLoading: true });
      clearTimeout(patience);
      patience = setTimeout(async () => {
        const { currentDay, tz, checkDayRollover } = get();
        if (currentDay === null || currentDay < today(tz)) await checkDayRollover().catch(() => undefined);
        if (load === own) set({ todayLoading: false });
      }, PATIENCE_MS);
      return endOf(own);
    },
    joinTodayLoad: () => endOf(load),
    markTodayLoaded() {
      if (!get().todayLoading || !isReady()) return;
      clearTimeout(patience);
      set({ todayLoading: false });
    },
  };
};
